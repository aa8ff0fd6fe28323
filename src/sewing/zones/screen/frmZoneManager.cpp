/*
 * Runs the modal screen on which a zone of the shared zone quilt is selected, zones are resized or
 * cut anew, and sewing preferences are switched. Taps on the drawing, the arrows and the number
 * field all end in select(), which clamps the address and then refreshes the panel and the
 * outlined zone. Changes to the zoning go through the rezoning functions and, only if those
 * succeed, on to zoningChanged(), which flags the project as changed and returns to the default
 * zone. The selection reaches currentZone only in onUnload(), so until then the current zone is
 * still the one from before the form was opened.
 */
#include "sewing/zones/screen/frmZoneManager.h"

#include "carriage/control/runState.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/program/developerSettings.h"
#include "core/text/numbers.h"
#include "help/panel/HelpPanel.h"
#include "machines/quiltingFrame.h"
#include "online/analytics/Analytics.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotDisplay.h"
#include "sewing/zones/screen/RezonePanel.h"
#include "sewing/zones/screen/ZoneSizePanel.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/MyColors.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/PanelPages.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "ui/zoom/ZoomView.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/currentZone.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <QBoxLayout>

#include <algorithm>

using TsUtilities::tsMessageBox;
using zonePreferences::Preference;

namespace {

// One line of the preferences page. An empty helpFile means that the line gets no help button, and
// helpTitle then goes unused.
struct Choice {
    Preference preference;
    std::string_view caption, helpTitle, helpFile;
};
// The position in this array is also the index into btnPreference, so both must keep the same
// length and order. The entries live as long as the program, which lets the click handlers hold
// references to them.
constexpr std::array<Choice, 4> choices{
    {{Preference::flow, "Sewing Flow", "Sewing Flow", "endPointAdjust.txt"},
     {Preference::startPosition, "Zone Start Position", "Zone Start Position", "sewingDirection.txt"},
     {Preference::placement, "Zone Placement", "Zone Placement", "zonePlacement.txt"},
     {Preference::endPointPrompt, "Adjust End Point", "", ""}}};

void showHelp(std::string_view title, std::string_view file) {
    Utils::showHelp(title, Defines::installed(std::string(R"(Plugins\Zone Management\)").append(file)), "");
}

void showReport() {
    Utils::showTextWindow(QuiltInterfaceHolder::shared().toString());
}

// The number of the last zone in the last row serves as the total, which holds as long as
// numbering starts at 1 and ends there. An empty quilt gives 0. A row without zones must not
// occur, since back() is called on its zones unchecked.
int zoneCount() {
    const auto rows = zoneQuilt::shared().rows();
    return rows.empty() ? 0 : rows.back().zones.back().zoneNumber;
}

}  // namespace

// The answer is read from the form after it has closed, because onUnload() may still turn
// isConfirmed on. Someone who resets the zoning and then leaves without OK therefore gets "OK*",
// not "CANCEL".
std::string frmZoneManager::manage(MyPoint offset) {
    frmZoneManager form(offset);
    form.showModal();
    if (!form.isConfirmed) return "CANCEL";
    return form.haveSettingsChanged ? "OK*" : "OK";
}

frmZoneManager::frmZoneManager(MyPoint patternOffset)
    : Form("frmZoneManager", "Zone Manager"),
      offset(patternOffset),
      frame(new DesignFrame(*this, "Zone Manager")),
      view(new ZoomView) {
    // A project goes on as it was begun.
    if (activeJob::state.activeJobType != activeJob::zoneProject) zonePreferences::refreshPreferences();
    frame->onAnswer([this] {
        isConfirmed = true;
        unload();
    });
    frame->on(DesignFrame::help, [] { showHelp("Zone Manager Help", "help.txt"); });
    if (developerSettings::state.developmentMode) frame->addAction("Report", "zonePic", showReport);
    // Hoop frames get no Rezone button, so the rezone page is built for them but this action never
    // leads to it.
    if (Utils::getFrameType() != "HOOP")
        frame->addAction("Rezone", R"(zone\rezone)", [this] { openRezonePanel(); });
    btnZoneReset = frame->addAction("Reset", R"(zone\resetZones)", [this] { restoreInitialZoning(); });
    makeZonesPage();
    makePreferencesPage();
    makeRezonePage();

    frame->setDrawing(view);
    connect(view, &ZoomView::viewChanged, this, &frmZoneManager::drawDesign);
    // While the rezone page is open, taps must not move the selection, since applyRezone() derives
    // the next row from it.
    connect(view, &ZoomView::tapped, this, [this](const PictureBox::Pointer& tap) {
        if (!isRezoning) select(zoneQuilt::shared().getClosestZone({tap.x, tap.y}));
    });
    // The view is given 0.1 more than the quilt, so that the outermost outlines do not lie on its
    // very edge.
    const DesignBox quilt = zoneQuilt::shared().getDims().grown(0.1F);
    view->loadDims(quilt.lft, quilt.top, quilt.wid(), quilt.hgt());
    // This comes last because select() writes to the number field, the reset button and the
    // preference buttons, and draws into the view. All of them must exist by then.
    select(currentZone::state.zone);
}

void frmZoneManager::makeZonesPage() {
    zonesPage = frame->addPage("Zones", "show-zones");
    Panel* const selection = zonesPage->addGroup("Zone Selection");
    numZone = selection->add(new NumberField("Zone", {.lower = 1, .step = 1, .decimals = 0}));
    numZone->onTouch = [this] {
        const std::string number = Utils::showKeypadInput(
            "Enter Zone Number", "", "integer", numbers::toText(zoneCount()), "1", "Enter the zone number.");
        // An empty answer leaves the selection alone. Any other text is turned into a number and
        // goes the same way as a change in the field itself.
        if (!number.empty()) selectNumber(numbers::toInt(number));
    };
    connect(numZone, &NumberField::changed, this,
            [this](double number) { selectNumber(numbers::toInt32(number)); });
    auto* arrows = selection->add(new ButtonGrid(4));
    const auto arrow = [&](std::string_view picture, int rows, int columns) {
        // The steps are copied into the handler because the parameters are gone by the time of a
        // click, whereas selected is read at the click. No edge check is needed here: a step left
        // from column 0 asks for column -1, and select() brings that back to 0.
        arrows->add({}, picture, [=, this] { select({selected.row + rows, selected.col + columns}); });
    };
    arrow("ed-moveL", 0, -1);
    arrow("ed-moveU", -1, 0);
    arrow("ed-moveD", 1, 0);
    arrow("ed-moveR", 0, 1);
    chkShowZones = selection->add(new Switch("Show Zones"));
    connect(chkShowZones, &Switch::clicked, this, &frmZoneManager::drawSelectedZone);

    zonesPage->add(new ZoneSizePanel("Zone Sizing", ZoneSizePanel::Rules::byFrame,
                                     [this](MyPoint fractions) { changeZoneSize(fractions); }));
}

void frmZoneManager::makePreferencesPage() {
    preferencesPage = frame->addPage("Preferences", R"(zone\FlowBackAndForth)");
    for (std::size_t i = 0; i < choices.size(); ++i) {
        // This refers to the array entry, not to a copy, so the handlers below may capture it by
        // reference although the loop variable itself ends with each turn.
        const Choice& choice = choices.at(i);
        auto* line = new QWidget;
        auto* row = new QHBoxLayout(line);
        row->setContentsMargins({});
        row->setSpacing(8);
        PictureButton* const button = btnPreference.at(i) = new PictureButton;
        button->setObjectName(displayText(choice.caption));
        button->setFixedHeight(56);
        setLook(button, "tile");
        button->isListed = true;
        row->addWidget(button, 1);
        connect(button, &PictureButton::clicked, this, [this, &choice] {
            zonePreferences::change(choice.preference);
            // Switching the end point prompt does not count as a change to the project. If nothing
            // else was changed, manage() answers "OK" rather than "OK*".
            haveSettingsChanged |= choice.preference != Preference::endPointPrompt;
            showState();
        });
        if (!choice.helpFile.empty()) {
            auto* btnHelp = new PictureButton;
            btnHelp->setObjectName(displayText(choice.helpTitle) + QStringLiteral(" Help"));
            ImageLoader::loadPic(*btnHelp, R"(borders\help)");
            setLook(btnHelp, "tile");
            btnHelp->setFixedSize(56, 56);
            row->addWidget(btnHelp);
            connect(btnHelp, &PictureButton::clicked, this,
                    [&choice] { showHelp(choice.helpTitle, choice.helpFile); });
        }
        preferencesPage->addGroup(choice.caption)->add(line);
    }
    preferencesPage->addNote("Touch a setting to change it. Pale ones are fixed for this design.");
}

void frmZoneManager::makeRezonePage() {
    rezonePage = frame->addPage({});
    fraRezone = rezonePage->add(new RezonePanel);
    connect(fraRezone, &RezonePanel::startChanged, this, &frmZoneManager::drawSelectedZone);
    connect(fraRezone, &RezonePanel::confirmed, this, &frmZoneManager::applyRezone);
    // Cancelling only closes the page. The zones have not been touched yet, as the cutting happens
    // in applyRezone().
    connect(fraRezone, &RezonePanel::cancelled, this, [this] { showRezonePanel(false); });
}

void frmZoneManager::onLoad() {
    if (HelpPanel::manager) (new HelpPanel(this, "ZONEMANAGER"))->init();
}

void frmZoneManager::onUnload() {
    // Once the zoning has changed, the old current zone may no longer exist, so leaving without OK
    // still takes over the selection. With the zoning untouched, such an exit keeps currentZone as
    // it was.
    isConfirmed |= hasZoningChanged;
    if (isConfirmed) currentZone::state.zone = selected;
}

// Accepts addresses outside the quilt and takes the nearest row, then the nearest column in that
// row. The row has to be settled first because rows may hold different numbers of zones: going
// down from column 5 into a row of four zones lands on column 3. The outer max gives 0 even when a
// count is 0.
void frmZoneManager::select(ZoneAddress at) {
    const zoneQuilt& zones = zoneQuilt::shared();
    selected.row = std::max(0, std::min(at.row, zones.getZoneRowCount() - 1));
    selected.col = std::max(0, std::min(at.col, zones.getZoneCount(selected.row) - 1));
    showState();
    drawSelectedZone();
}

// Turns a zone number into an address by its distance from the first zone of its row. If a row
// starts with number 5, zone 7 is column 2. This counts on numbers rising by one along the
// columns.
void frmZoneManager::selectNumber(int number) {
    const zoneQuilt& zones = zoneQuilt::shared();
    const int row = zones.getZoneNumRow(number);
    select({row, number - zones.getZoneNumber({row, 0})});
}

void frmZoneManager::changeZoneSize(MyPoint fractions) {
    // Unchanged fractions must not get through, since even an identical zoning would reset the
    // selection and mark the project as changed.
    if (fractions == ZoneMargins::state.current) return;
    if (!rezoning::changeZoneSize(fractions, offset)) {
        tsMessageBox(
            "", "The new Zone Scale% setting(s) do not fit the design\r\nand will revert to the old.", "OK");
        return;
    }
    zoningChanged();
}

void frmZoneManager::openRezonePanel() {
    Analytics::add("ZONEMANAGER:rezone");
    if (ZoningParms::state.rezoneFlag) {
        const std::string answer = tsMessageBox("",
                                                "Designs can only be rezoned once.\r\nYou may rezone the "
                                                "original design\r\nby clicking 'Continue'.",
                                                "Continue,Cancel");
        // Restoring is tried only after "Continue". If it fails, it has shown its own message, and
        // the panel stays closed.
        if (answer != "Continue" || !restoreInitialZoning()) return;
    }
    // The panel needs its starting values before it is shown, because showRezonePanel() draws the
    // band that the panel supplies.
    fraRezone->begin();
    showRezonePanel(true);
}

// Cuts the quilt anew from the start chosen in the panel. On failure the panel stays open, so
// another start or height can be tried.
void frmZoneManager::applyRezone() {
    // Until "Next Zone" the current zone is the one that has just been sewn.
    const bool isSewn = selected == currentZone::state.zone && !hasZoningChanged &&
                        sewingRun::state.runState == sewingRun::RunState::finished;
    // A row whose selected zone has just been sewn is left behind: with row 2 selected and sewn
    // the next row is 3, otherwise it is 2. After a change of zoning the same address may mean
    // another zone, hence the test of hasZoningChanged.
    const int nextRow = selected.row + (isSewn ? 1 : 0);
    if (!rezoning::applyRezone(fraRezone->start(), fraRezone->remainingHeight(), offset, nextRow)) {
        tsMessageBox(
            "", "The rest of the design does not fit the remaining space.\r\nThe zones stay as they were.",
            "OK");
        return;
    }
    // Closing the page first clears isRezoning, so the select() inside zoningChanged() outlines a
    // zone instead of the rezone band.
    showRezonePanel(false);
    zoningChanged();
}

// Returns false, with a message, when the design does not fit. openRezonePanel() relies on that
// answer, while the Reset button ignores it.
bool frmZoneManager::restoreInitialZoning() {
    if (!rezoning::restoreInitialZoning(offset)) {
        tsMessageBox("", "The whole design does not fit zones of this size.\r\nMake them larger first.",
                     "OK");
        return false;
    }
    fraRezone->forgetHeight();
    zoningChanged();
    return true;
}

void frmZoneManager::zoningChanged() {
    // The project that was saved has other zones now, against which no mark will be stitched.
    hasZoningChanged = haveSettingsChanged = true;
    // Which preferences are forced can depend on the zoning, so they are refreshed before select()
    // shows their state.
    zonePreferences::refreshPreferences();
    select({});
}

// Switches between the rezone page and the two normal ones. The flag is set first because
// showState() picks the hint by it and drawSelectedZone() picks what to outline.
void frmZoneManager::showRezonePanel(bool isOpen) {
    isRezoning = isOpen;
    PanelPages& pages = frame->pages();
    pages.setOffered(zonesPage, !isOpen);
    pages.setOffered(preferencesPage, !isOpen);
    pages.showPage(isOpen ? rezonePage : zonesPage);
    // With the sew button hidden, the rezoning has to be applied or cancelled before the form can
    // be confirmed by that button.
    frame->button(DesignFrame::sew)->setVisible(!isOpen);
    showState();
    drawSelectedZone();
}

// Brings every readout in line with the selection and the zoning. The range of the number field is
// set each time, since a new zoning can change the number of zones.
void frmZoneManager::showState() {
    const int number = zoneQuilt::shared().getZoneNumber(selected);
    numZone->setLimits(1, zoneCount());
    numZone->setValue(number);
    frame->setReadout("Zone " + numbers::toText(number) + " of " + numbers::toText(zoneCount()));
    frame->setHint(isRezoning ? "The quilt is cut anew from the outlined row on."
                   : zoneQuilt::shared().isSingleColumn()
                       ? "Touch the zone to sew next, then OK."
                       : "Touch the zone to sew next, then OK. Every second row is sewn from the right.");
    btnZoneReset->setVisible(ZoningParms::state.rezoneFlag);
    for (std::size_t i = 0; i < choices.size(); ++i) {
        // The look supplies caption, picture and whether the setting is forced. A forced one stays
        // visible but cannot be clicked.
        const zonePreferences::Look look = zonePreferences::lookOf(choices.at(i).preference);
        btnPreference.at(i)->setText(displayText(look.caption));
        btnPreference.at(i)->setEnabled(!look.isForced);
        ImageLoader::loadPic(*btnPreference.at(i), look.picture);
    }
}

// The design is the kept picture, so that another selection costs one zone only.
void frmZoneManager::drawDesign() {
    platform::Picture& picture = view->picture();
    picture.isSmooth = true;
    QuiltInterfaceHolder::shared().plotAll(picture, MyColors::plotGray(), offset);
    // The picture is kept before the selection is drawn. Otherwise the outline of the first zone
    // would become part of the background and remain when another is chosen.
    picture.keep();
    drawSelectedZone();
}

void frmZoneManager::drawSelectedZone() {
    platform::Picture& picture = view->picture();
    // This goes back to the kept design and so removes the previous outline.
    picture.cls();
    if (!isRezoning)
        return QuiltInterfaceHolder::shared().drawZone(picture, selected, offset, chkShowZones->isChecked());
    const DesignBox band = fraRezone->start().band();
    if (band.isEmpty()) return;
    // The outline is green when the start was chosen by zone and blue otherwise. An empty band
    // leaves the plain design.
    const bool byZone = fraRezone->start().by == rezoning::Start::zone;
    picture.drawWidth = 3;
    picture.drawBox(band.lft, band.top, band.rgt, band.btm, byZone ? plotColours::green : plotColours::blue);
    picture.drawWidth = 1;
}
