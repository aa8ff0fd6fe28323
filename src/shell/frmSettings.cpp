/*
 * Shows four settings as cards, opens the dialog that changes each, and records what has become
 * different. A Setting is also the index into the buttons, labels, help files and event names, so
 * their orders must agree. After each change the cards are filled anew and collectChanges compares
 * the current values with the remembered ones. It leaves its result in settingsAction and
 * programEnd, where code outside this form, such as frmMaster::restartME, picks it up. The text
 * box below the cards holds either the warnings or the help for one setting.
 */
#include "shell/frmSettings.h"

#include "carriage/control/safeArea.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/programEnd.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "machines/SewModelHolder.h"
#include "online/analytics/Analytics.h"
#include "platform/files.h"
#include "shell/frameChoice.h"
#include "shell/frmSewingMachineInfo.h"
#include "ui/dialogLayout.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/messages/frmFileList.h"
#include "ui/touchStyle.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoneSettings.h"

#include <QGridLayout>
#include <QLabel>
#include <QTextEdit>
#include <QVBoxLayout>

#include <algorithm>
#include <optional>
#include <vector>

namespace {

void skin(PictureButton& button, std::string_view picture) {
    ImageLoader::loadPic(button, R"(MsgBoxImages\)" + std::string(picture));
    button.setFixedHeight(flatButton);
}

// Goes by the screen from which the settings were opened. The edgeToEdgeMode flag is a separate
// matter: it decides whether the zone card shows, and either can hold without the other.
bool isEdgeToEdge() {
    return settingsAction::state.currentScreenName == "E2E";
}

void tell(const std::string& message) {
    TsUtilities::tsMessageBox("", message, "OK");
}

// Whole percents without the sign: 0.8 gives "80". The keypad starts with this text, and
// readValues compares it.
std::string percentOf(float fraction) {
    return numbers::toText(numbers::toInt32(fraction * 100));
}

/// "Width: 80 %  (8.4 in. free)": how much of the safe area a zone takes, and how much that leaves.
std::string describeZone(std::string_view name, float fraction, float side) {
    // With a fraction of 0.8 and a side of 42 inches, 0.2 * 42 leaves 8.4 inches free.
    const float buffer = numbers::roundTo((1 - fraction) * side, 2);
    return std::string(name) + ": " + percentOf(fraction) + " %  (" + numbers::toText(buffer) + " in. free)";
}

/// The part of the safe area that the user enters; nothing when the keypad was closed.
std::optional<float> askForFraction(std::string_view side, float fraction) {
    const std::string word(side);
    const auto answer = Utils::askOnKeypad("Zone Scale " + word, percentOf(fraction), "integer", "100", "50",
                                           "Set as a % of the Safe Area " + word + ".");
    // Closing the keypad must stay distinct from entering a number, so that the caller can leave
    // the old value alone.
    if (!answer) return {};
    // The entry is a percentage: 80 becomes 0.8. Whatever is above 100 is cut to 1, as a zone
    // cannot be larger than the safe area.
    return std::min(numbers::toFloat(*answer) / 100, 1.0F);
}

}  // namespace

frmSettings::frmSettings() : Form("frmSettings", "Settings"), txtWarning(new QTextEdit) {
    // A list left from an earlier visit would otherwise still be there if the user closes the form
    // without a change.
    settingsAction::state.changedSettings.clear();
    txtWarning->setReadOnly(true);
    txtWarning->setMinimumSize(840, 184);
    setLook(btnOK, "primary");

    auto* cards = new QGridLayout;
    cards->setSpacing(16);
    cards->addWidget(makeCard(frameStyle, "Quilting Frame"), 0, 0);
    cards->addWidget(makeCard(sewingMachine, "Sewing Machine Model"), 0, 1);
    cards->addWidget(makeCard(safeArea, "Safe Area"), 1, 0);
    QWidget* const zones = makeCard(zoneScale, "Zone Scale");
    zones->setVisible(!settingsAction::state.edgeToEdgeMode);
    cards->addWidget(zones, 1, 1);
    auto* buttons = new QHBoxLayout;
    buttons->addWidget(btnResetDoNotShows);
    buttons->addWidget(btnWarnings);
    buttons->addLayout(answerRow({btnOK}), 1);
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(cards);
    page->addWidget(txtWarning, 1);
    page->addLayout(buttons);

    skin(*btnWarnings, "showWarnings");
    skin(*btnResetDoNotShows, "ResetDoNotShows");

    showSettings();
    showWarnings();
    // One handler serves all four cards: the position of the button in its array is the Setting.
    btnChange.on(&PictureButton::clicked, [this](int index) { change(static_cast<Setting>(index)); });
    btnHelp.on(&PictureButton::clicked, [this](int index) { showHelp(static_cast<Setting>(index)); });
    connect(btnWarnings, &PictureButton::clicked, this, &frmSettings::showWarnings);
    connect(btnResetDoNotShows, &PictureButton::clicked, this, [] {
        Analytics::add("SETTINGS:resetDoNotShows");
        frmFileList().showModal();
    });
    connect(btnOK, &PictureButton::clicked, this, &frmSettings::unload);
}

// The layout makes the label and both buttons children of the card, so hiding the card hides them
// with it. They are taken from the arrays by the setting, which ties each card to its handlers.
QWidget* frmSettings::makeCard(Setting setting, std::string_view heading) {
    auto* card = new QFrame;
    setLook(card, "card");
    auto* title = new QLabel(displayText(heading));
    setLook(title, "heading");
    ImageLoader::loadPic(*btnHelp[setting], R"(borders\help)");
    btnHelp[setting]->setFixedSize(flatButton, flatButton);
    skin(*btnChange[setting], "change");
    auto* grid = new QGridLayout(card);
    grid->addWidget(title, 0, 0);
    grid->addWidget(btnHelp[setting], 0, 1, Qt::AlignRight);
    grid->addWidget(lblValue[setting], 1, 0);
    grid->addWidget(btnChange[setting], 1, 1, Qt::AlignBottom);
    grid->setColumnStretch(0, 1);
    return card;
}

// Showing

void frmSettings::showSettings() {
    const auto& area = sewingValues::state;
    const std::string style = Utils::getFrameTypeName();
    const std::string name = Utils::frameNames("GETNAME");
    // A frame without a name of its own is called by its type.
    const bool isNamed = name != style && name != Utils::getFrameType();
    const SewModel& machine = SewModelHolder::model();
    // The entries stand in the order of Setting, and the loop below takes one for each label: a
    // new setting needs its text here. A frame of style "Rolling-Rail" without a name of its own
    // gets the note "(Fabric Scrolling Frame)" in place of a name.
    const std::string values[] = {
        "Style: " + style +
            (isNamed                   ? "\nName: " + name
             : style == "Rolling-Rail" ? "\n(Fabric Scrolling Frame)"
                                       : ""),
        "Name: " + machine.machineName + "\nSettings folder: " + machine.folderExtension(),
        "Width: " + numbers::toText(area.safeAreaWidth) +
            " in.\nDepth: " + numbers::toText(area.safeAreaHeight) + " in.",
        describeZone("Width", ZoneMargins::zCurrentH(), area.safeAreaWidth) + "\n" +
            describeZone("Height", ZoneMargins::zCurrentV(), area.safeAreaHeight),
    };
    for (int i = 0; i < lblValue.size(); ++i)
        lblValue[i]->setText(displayText(values[i]));
}

void frmSettings::showWarnings() {
    const auto& action = settingsAction::state;
    // The lines are views, so each has to point to text that lasts until the join, as literals do.
    std::vector<std::string_view> lines = {"Changing the Quilting Frame Style will close the program."};
    lines.emplace_back(
        isEdgeToEdge() || action.currentScreenName == "HOME"
            ? "Changing the Sewing Machine Model will close the program."
            : "Changing the Sewing Machine Model in the Quilting Interface will close the Interface.");
    lines.emplace_back(isEdgeToEdge()
                           ? "Changing the Safe Area will return control to the home screen."
                           : "Changing the Safe Area will return Rindle (Pantograph), Brevant (Pattern "
                             "Placement), Borders & Corners and the Quilting Interface to the Home Screen.");
    if (isEdgeToEdge()) lines.emplace_back("In Edge-to-Edge it is set when you start a project.");
    // With the flag set there is no zone card, hence no warning about it. The text has four lines
    // in Edge-to-Edge, four elsewhere without the flag, and three elsewhere with it.
    if (!isEdgeToEdge() && !action.edgeToEdgeMode)
        lines.emplace_back(
            "Changing the Zone Scale Numbers in the Quilting Interface will close the Interface.");
    txtWarning->setPlainText(displayText(text::join(lines, "\n")));
    // The button leads back to the warnings, so it is needed only while a help text has taken
    // their place. showHelp brings it out again.
    btnWarnings->hide();
}

// The file names are picked by the setting's number and must keep the order of Setting.
void frmSettings::showHelp(Setting setting) {
    constexpr std::string_view files[] = {"frameStyle.txt", "sewingMachineModel.txt", "safeArea.txt",
                                          "zoneBuffer.txt"};
    const std::string folder = Defines::installed(R"(supt\resources\embeddedtext\help\)");
    txtWarning->setPlainText(displayText(fileManager::readTextFile(folder + std::string(files[setting]))));
    btnWarnings->show();
}

// Changing

void frmSettings::change(Setting setting) {
    // In the wizard the safe area is only explained.
    const bool isChange = setting != safeArea || !isEdgeToEdge();
    // Also in the order of Setting. The event is recorded before the dialog opens, so it counts
    // attempts, including those that the user gives up.
    constexpr const char* events[] = {"changeFrame", "changeSewingMachine", "setSafeArea", "setZoneSizing"};
    if (isChange) Analytics::add(std::string("SETTINGS:") + events[setting]);
    switch (setting) {
        case frameStyle:
            changeFrameStyle();
            break;
        case sewingMachine:
            frmSewingMachineInfo().showModal();
            break;
        case safeArea:
            changeSafeArea();
            break;
        case zoneScale:
            changeZoneScale();
            break;
    }
    // Both calls read the current values afresh, so no branch has to report whether it changed
    // anything.
    showSettings();
    collectChanges();
}

void frmSettings::changeFrameStyle() {
    // The styles come as a list with commas. Without a comma there is at most one, and nothing to
    // choose.
    if (EnableHandler::getFrameStyle().find(',') == std::string::npos)
        return tell("This is the only frame style available for your brand.");
    const std::string answer = TsUtilities::tsMessageBox("",
                                                         "When you change the frame style, \r\n"
                                                         "the software will be re-started.\r\n"
                                                         "\r\n"
                                                         "Do you wish to continue?",
                                                         "Yes,No");
    // Any answer but Yes leaves the frame as it is.
    if (answer != "Yes") return;
    // The type has to be read before the dialog, as selectFrame stores the new one. Choosing the
    // same type again then ends below, before the zone settings and margins are replaced by the
    // defaults of a frame. The restart is not requested here: collectChanges does that when it
    // sees a different type.
    const std::string before = Utils::getFrameType();
    Utils::selectFrame();
    Utils::frameNames("UPDATEFILES");
    const std::string type = Utils::getFrameType();
    if (type == before) return;
    ZoneSettings::setFrameDefaults(type);
    ZoneMargins::setDefaultsForFrameChange(type);
}

void frmSettings::changeSafeArea() {
    if (isEdgeToEdge()) {
        tell(
            "You may reset the safe area by restarting a project.\r\n(Tap \"Welcome\" in the toolbar, then "
            "\"Next\".)");
    } else {
        TsUtilities::startSafeAreaSetup();
    }
}

void frmSettings::changeZoneScale() {
    const bool isOnRails = Utils::getFrameType() == "SCROLL";
    if (isOnRails) tell("For this frame, the zone width defaults to 100% of the Safe Area.");
    // On a scrolling frame the width is fixed at 1, the whole side, and only the height is asked
    // for.
    const auto width = isOnRails ? 1 : askForFraction("WIDTH", ZoneMargins::zCurrentH());
    if (!width) return;
    const auto height = askForFraction("HEIGHT", ZoneMargins::zCurrentV());
    // On rails the height was the only question, so closing its keypad drops the whole change. On
    // another frame the width just entered still counts: 80 and then a closed keypad store 0.8
    // with the present height.
    if (!height && isOnRails) return;
    if (!ZoneMargins::setMyDefault(*width, height.value_or(ZoneMargins::zCurrentV())))
        tell("The zone scale could not be stored:\r\n" + platform::fileError());
}

// Everything is turned into text so that it can be compared simply. A safe area that was not set
// is empty, so setting it counts as a change whatever its size. Zones are compared in whole
// percents, and a difference too small to alter those does not count.
frmSettings::Values frmSettings::readValues() {
    const auto& area = sewingValues::state;
    return {Utils::getFrameType(), SewModelHolder::machineName(),
            TsUtilities::isSafeAreaSet()
                ? numbers::toText(area.safeAreaWidth) + "," + numbers::toText(area.safeAreaHeight)
                : "",
            percentOf(ZoneMargins::zCurrentH()) + "," + percentOf(ZoneMargins::zCurrentV())};
}

/// A setting that was changed back is none of them.
void frmSettings::collectChanges() {
    // The comparison is with the same remembered values each time, not with the last call, so the
    // list is rebuilt in full. If frame and zones differ, it reads "FRAME,ZONEBUFFER".
    const Values now = readValues();
    std::vector<std::string_view> changed;
    if (now.frame != remembered.frame) changed.emplace_back("FRAME");
    if (now.machine != remembered.machine) changed.emplace_back("SEWINGMACHINE");
    if (now.area != remembered.area) changed.emplace_back("SAFEAREA");
    if (now.zones != remembered.zones) changed.emplace_back("ZONEBUFFER");
    settingsAction::state.changedSettings = text::join(changed, ",");
    // Only another frame asks for a restart here. Going back to the remembered frame puts
    // earlierRequest in place of "RESTART", so the request does not outlast its reason.
    programEnd::state.restartRequest = now.frame != remembered.frame ? "RESTART" : earlierRequest;
}
