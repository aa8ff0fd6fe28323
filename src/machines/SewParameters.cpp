/*
 * Keeps the sewing settings and turns them into tagged text and back, with one list of names and
 * fields serving both directions. The shared instance also passes stitches per inch and the
 * sew-thru switch down to sewingValues when they are set or read. For the wizard, the quilter's
 * settings are put aside in a second file, from which end() brings back the three values that the
 * wizard replaces.
 */
#include "machines/SewParameters.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/MachineUniqueHandler.h"
#include "platform/files.h"
#include "platform/paths.h"

namespace {

// Written to the file, but on reading it is set again whatever the file says.
constexpr int usualAngle = 120;
constexpr const char* ownSettings = "rvOwnPreferences";  // the quilter's, while the wizard has its own

std::string pathOf(const std::string& name) {
    const auto folder = platform::installFolder() + R"(supt\Preferences)";
    fileManager::createFolder(folder);
    return fileManager::addBackslash(folder) + name;
}

// Goes through the settings in the order of the file, up to the two that share its last line.
template <typename Settings, typename Use>
void forEachSetting(Settings& settings, Use use) {
    // A template, so that the same list takes constant settings for writing and changeable ones
    // for reading. The names are the tags in stored files: after renaming one, its old value is no
    // longer found.
    use("TIEOFFS", settings.tieOffs);
    use("TRIMPAUSE", settings.TrimPause);
    use("PLACEMETHOD", settings.placementMethod);
    use("FILLMETHOD", settings.fillMethod);
    use("PATTERNMARGINHEIGHT", settings.patternMarginHeight);
    use("PATTERNMARGINWIDTH", settings.patternMarginWidth);
    use("DITCHMARGINHEIGHT", settings.ditchMarginHeight);
    use("DITCHMARGINWIDTH", settings.ditchMarginWidth);
    use("TENSION", settings.tension);
    use("AUTOCUT", settings.autoCut);
    use("SEWSPEED", settings.speedSelect);
    use("AUTOMATEDBOBBINPULL", settings.automatedBobbinPull);
    use("REGVAL", settings.regVal);
    use("ARMLENGTH", settings.armLength);
    use("POLYSIDES", settings.polySides);
    use("TIEOFFMODE", settings.tieOffMode);
}

std::string toText(const std::string& value) {
    return value;
}
template <typename Number>
std::string toText(Number value) {
    return numbers::toText(value);
}

void read(std::string_view text, std::string& value) {
    value = text;
}
void read(std::string_view text, float& value) {
    value = numbers::toFloat(text);
}
void read(std::string_view text, int& value) {
    value = numbers::toInt16(numbers::toDouble(text));
}

// A missing tag counts as switched on; only another stored value switches it off.
std::string orTrue(const std::string& value) {
    return value.empty() ? "TRUE" : value;
}

}  // namespace

SewParameters& SewParameters::shared() {
    static SewParameters settings;
    return settings;
}

int SewParameters::stitchesPerInch() {
    // toObject takes the number from the file unchecked, so it is put right here: 0 or 5 becomes
    // 8, while 6 stays.
    if (perInch < 6) perInch = 8;
    return perInch;
}
void SewParameters::stitchesPerInch(int count) {
    perInch = count < 6 ? 8 : count;
    tellLowerFloors();
}

void SewParameters::sewThru(const std::string& value) {
    sewThruSwitch = value;
    tellLowerFloors();
}

void SewParameters::tellLowerFloors() const {
    // Other instances, such as the one that end() reads into, must not change what is being sewn
    // with.
    if (this != &shared()) return;
    sewingValues::state.setStitchesPerInch(perInch);
    sewingValues::state.sewThru = sewThruSwitch == "TRUE";
}

std::string SewParameters::toString() const {
    std::string text;
    const auto addLine = [&](std::string_view name, const auto& value) {
        text.append(xmiUtils::makeTag(toText(value), name)).append(text::lineEnd);
    };
    addLine("STITCHESPERINCH", perInch);
    addLine("PRESERVEANGLE", usualAngle);
    forEachSetting(*this, addLine);
    return text + xmiUtils::makeTag(sewThruSwitch, "SEWTHRU") + xmiUtils::makeTag(bobbinSteps, "BOBBINSTEPS");
}

void SewParameters::toObject(std::string_view text) {
    read(xmiUtils::viewTag(text, "STITCHESPERINCH"), perInch);
    PreserveAngle = usualAngle;
    forEachSetting(*this,
                   [&](std::string_view name, auto& value) { read(xmiUtils::viewTag(text, name), value); });
    // Only a missing tag gives 6; a stored 0 stays 0.
    if (xmiUtils::viewTag(text, "ARMLENGTH").empty()) armLength = 6;
    // Has to follow the reading of the settings, which would otherwise bring a stored 1 back. A
    // machine without this script answers with an empty text and so has no automatic cut.
    if (MachineUniqueHandler::runScript("AUTOCUT?") != "TRUE") autoCut = 0;
    sewThruSwitch = orTrue(xmiUtils::getTag(text, "SEWTHRU"));
    bobbinSteps = orTrue(xmiUtils::getTag(text, "BOBBINSTEPS"));
    tellLowerFloors();
}

void SewParameters::saveRvPreferences(const std::string& name) {
    const auto text = toString();
    const bool isSaved = fileManager::writeTextFile(pathOf(name), text);
    // NOLINTNEXTLINE(performance-unnecessary-copy-initialization): the next use of a file changes it
    const auto reason = platform::fileError();
    // Reads its own text back, so that the object holds what a later reading of that text would
    // give, with the defaults filled in.
    toObject(text);
    if (!isSaved && !isFailureTold)
        TsUtilities::tsMessageBox("", "The sewing settings could not be saved.\r\n" + reason, "OK");
    isFailureTold = !isSaved;
}

void SewParameters::readRvPreferences(const std::string& name) {
    toObject(fileManager::readTextFile(pathOf(name)));
}

void Utils::applyWizardSewSettings() {
    SewParameters& settings = SewParameters::shared();
    settings.speedSelect = "Slow";
    settings.TrimPause = 1;
    settings.tieOffMode = "MICRO";
    settings.saveRvPreferences("rvPreferences");
}

WizardSewSettings::WizardSewSettings() {
    // The quilter's settings must be stored before the next line overwrites three of them.
    SewParameters::shared().saveRvPreferences(ownSettings);
    Utils::applyWizardSewSettings();
}

void WizardSewSettings::end() {
    const std::string file = pathOf(ownSettings);
    // No file means that nothing was put aside, so a second call, as by the destructor after an
    // explicit end(), changes nothing.
    if (!fileManager::fileExists(file)) return;
    // Read into an instance of its own, and only three values are taken over: other settings
    // changed during the wizard remain.
    SewParameters own;
    own.readRvPreferences(ownSettings);
    SewParameters& settings = SewParameters::shared();
    settings.speedSelect = own.speedSelect;
    settings.TrimPause = own.TrimPause;
    settings.tieOffMode = own.tieOffMode;
    settings.saveRvPreferences("rvPreferences");
    // Deleted last: if the program breaks off before this, the file is still there and the next
    // call restores from it again.
    fileManager::deleteFile(file, true);
}
