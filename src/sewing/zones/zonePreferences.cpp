/*
 * Settles the four choices of the zone manager and tells how each is to be shown. isForced holds
 * the rules for when a choice is taken away; settleOrder and refreshPreferences write the required
 * values into the shared zone settings, and lookOf turns those values into a picture and a
 * caption. The looks of some forced choices depend on the values being settled first. change moves
 * a setting on and saves it, while the forced values are set here without a call to save them.
 */
#include "sewing/zones/zonePreferences.h"

#include "pattern/activeJob.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"

namespace zonePreferences {

namespace {

// A reference, not a copy: what is assigned through it is seen by all users of the zone settings.
auto& settings = ZoneSettings::state;

bool hasColumns() {
    return !zoneQuilt::shared().isSingleColumn();
}

bool isLayout() {
    return activeJob::state.activeJobType == activeJob::quiltLayout;
}

bool isProject() {
    return activeJob::state.activeJobType == activeJob::zoneProject;
}

// The cases differ on purpose. A border job fixes flow and placement but leaves the start position
// open, and a quilt layout fixes flow and start position but leaves the placement open.
bool isForced(Preference preference) {
    switch (preference) {
        case Preference::flow:
            return hasColumns() || isLayout() || TsUtilities::isBorderZoneJob();
        case Preference::startPosition:
            return hasColumns() || isLayout();
        case Preference::placement:
            return hasColumns() || TsUtilities::isBorderZoneJob();
        case Preference::endPointPrompt:
            // Several columns are always sewn from left to right.
            return zoneQuilt::shared().vlPats().empty() && !hasColumns();
    }
    return false;
}

// A border zone job is forced too but has no look of its own here. Once settleOrder has set its
// mode to LEFTTORIGHT it falls through to "(Uniform)".
Look flowLook() {
    if (hasColumns() || isLayout()) return {R"(zone\FlowDisabled)", "(Left to Right)"};
    if (settings.sewMode == "CONTINUOUS") return {R"(zone\FlowContinuous)", "(Continuous)"};
    if (settings.sewMode == "BACKANDFORTH") return {R"(zone\FlowBackAndForth)", "(Back and Forth)"};
    return {R"(zone\FlowLeft)", "(Uniform)"};
}

// The value chooses the caption, and whether it is fixed chooses between the plain and the
// disabled picture. A project with several columns can therefore show either value as disabled,
// because settleOrder leaves its start position alone.
Look startLook() {
    const bool isFixed = isForced(Preference::startPosition);
    if (ZoneSettings::startPosition() == "ALTERNATE")
        return {isFixed ? R"(zone\ZoneStartPositionDisabledAlt)" : R"(zone\ZoneStartPositionAlternate)",
                "(Alternate)"};
    return {isFixed ? R"(zone\ZoneStartPositionDisabled)" : R"(zone\ZoneStartPositionFromLeft)",
            "(Sew from Left)"};
}

Look placementLook() {
    if (hasColumns()) return {R"(zone\ZoneDisabledPlacement)", "(4 Point)"};
    if (settings.placementMode == "CENTER") return {R"(zone\zonecenterplacement)", "(Center)"};
    return {R"(zone\zone4pointplacement)", "(4 Point)"};
}

// On is tested first, so the disabled picture appears only with the prompt off. refreshPreferences
// brings a forced prompt to that state by setting it to FALSE.
Look promptLook() {
    if (settings.endPointAutoPrompt == "TRUE") return {R"(zone\AdjustEndPointChecked)", "(On)"};
    if (isForced(Preference::endPointPrompt)) return {R"(zone\AdjustEndPointDisabled)", "(Off)"};
    return {R"(zone\AdjustEndPointUNchecked)", "(Off)"};
}

}  // namespace

// An empty sewing mode gets the same default as a forced one. For the start position the layout is
// asked first: a layout with several columns starts FROMLEFT, other jobs with several columns get
// ALTERNATE.
void settleOrder() {
    if (isForced(Preference::flow) || settings.sewMode.empty()) settings.sewMode = "LEFTTORIGHT";
    if (isForced(Preference::startPosition) && !isProject())
        settings.startRow = isLayout() ? "FROMLEFT" : "ALTERNATE";
}

// The order is settled first, then the two choices that do not affect it. A setting that is not
// forced keeps its value, apart from an empty sewing mode.
void refreshPreferences() {
    settleOrder();
    if (isForced(Preference::placement)) settings.placementMode = "4POINT";
    if (isForced(Preference::endPointPrompt)) settings.endPointAutoPrompt = "FALSE";
}

// Does not ask isForced itself, so a caller has to leave forced choices alone; the next
// refreshPreferences would set them back, though the changed value has been saved.
void change(Preference preference) {
    using State = ZoneSettings::State;
    // The pointer to member names the field for both the assignment and the saving, so the two
    // cannot drift apart.
    const auto choose = [](std::string State::*setting, const char* value) {
        settings.*setting = value;
        ZoneSettings::saveSetting(setting);
    };
    switch (preference) {
        case Preference::flow:
            // The round is LEFTTORIGHT, BACKANDFORTH, CONTINUOUS and back again. An unknown or
            // empty mode enters it at LEFTTORIGHT.
            return choose(&State::sewMode, settings.sewMode == "LEFTTORIGHT"    ? "BACKANDFORTH"
                                           : settings.sewMode == "BACKANDFORTH" ? "CONTINUOUS"
                                                                                : "LEFTTORIGHT");
        case Preference::startPosition:
            // The present value comes from startPosition(), as in startLook, so that the change
            // starts from what the quilter sees.
            return choose(&State::startRow,
                          ZoneSettings::startPosition() == "FROMLEFT" ? "ALTERNATE" : "FROMLEFT");
        case Preference::placement:
            return choose(&State::placementMode, settings.placementMode == "4POINT" ? "CENTER" : "4POINT");
        case Preference::endPointPrompt:
            return choose(&State::endPointAutoPrompt,
                          settings.endPointAutoPrompt == "TRUE" ? "FALSE" : "TRUE");
    }
}

// The helpers leave isForced at its default; it is filled in here, in one place for all four.
Look lookOf(Preference preference) {
    Look look = preference == Preference::flow            ? flowLook()
                : preference == Preference::startPosition ? startLook()
                : preference == Preference::placement     ? placementLook()
                                                          : promptLook();
    look.isForced = isForced(preference);
    return look;
}

}  // namespace zonePreferences
