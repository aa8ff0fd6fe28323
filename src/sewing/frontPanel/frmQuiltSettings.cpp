/*
 * Builds a settings window from up to three columns, chosen by the layout mode, and ties each
 * control to the shared SewParameters object. Every control leaves a function in showers that
 * copies its setting back to the screen. A change is written to the settings, then saveAndShow
 * stores them and runs all showers, so that controls which depend on one another stay in step. The
 * placement and fill buttons take their own path through choosePlacement and chooseFill.
 */
#include "sewing/frontPanel/frmQuiltSettings.h"

#include "carriage/link/ControllerReply.h"
#include "carriage/link/Videdid8X0.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "placement/box/methodButtons.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/placing/ditchBorder.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QLabel>
#include <QVBoxLayout>

#include <algorithm>

namespace {

constexpr QSize methodButton(120, 92);
constexpr int columnWidth = 336;
// The stored names, in the order of the buttons in makeSewing: index 1 is stored as "Med" and
// captioned "Medium". The two lists must be changed together.
constexpr std::array speeds = {"Slow", "Med", "Fast"};

SewParameters& settings() {
    return SewParameters::shared();
}

// Only the exact answer TRUE counts as yes, so a script that answers nothing hides the control
// that depends on it.
bool machineSays(std::string_view question) {
    return MachineUniqueHandler::runScript(question) == "TRUE";
}

bool keepsSize() {
    return methodButtons::state.sizePreservingOnly;
}

// When the size must be kept, only flagged fills count; otherwise one fill of any kind is enough.
// A method with an empty list gives false in both cases.
bool hasFillOnOffer(std::string_view method) {
    return std::ranges::any_of(methodButtons::fillMethods(method),
                               [](const auto& fill) { return fill.isFlagged || !keepsSize(); });
}

// The names must match the tags of the fill buttons to the letter. An unknown fill gives an empty
// text, which blanks the note.
std::string_view explanationOf(std::string_view fill) {
    constexpr std::pair<std::string_view, std::string_view> explanations[] = {
        {"Stretch", "The pattern is stretched to fill what you mark."},
        {"Fit", "The pattern grows as far as it fits, in its own shape."},
        {"Center", "The pattern keeps its size and lies in the middle."},
        {"Start Point", "The pattern begins at your point."},
        {"End Point", "The pattern ends at your point."},
        {"Block Corner", "The pattern lies as in the block it was drawn for."},
        {"Border Only", "Only the outline that you mark is sewn."}};
    for (const auto& [name, words] : explanations)
        if (name == fill) return words;
    return {};
}

}  // namespace

// Any mode other than "SETTINGS" and "ALL" takes the title "Placement", and shows the margins only
// if it is "PLACEMENTALL".
frmQuiltSettings::frmQuiltSettings(std::string_view settingsLayoutMode)
    : Form("frmQuiltSettings", settingsLayoutMode == "SETTINGS" ? "Sewing Settings"
                               : settingsLayoutMode == "ALL"    ? "Quilting Settings"
                                                                : "Placement") {
    const bool showsSewing = settingsLayoutMode == "SETTINGS" || settingsLayoutMode == "ALL";
    auto* columns = new QHBoxLayout;
    columns->setSpacing(16);
    if (settingsLayoutMode == "SETTINGS") {
        // Both frames are created with the form in every mode, as its direct children. Here no
        // column takes them in, so they would otherwise lie loose on the window.
        fraPlacement->hide();
        fraFill->hide();
    } else {
        columns->addWidget(makeMethods());
    }
    if (settingsLayoutMode == "PLACEMENTALL" || settingsLayoutMode == "ALL")
        columns->addWidget(makeMargins());
    if (showsSewing) columns->addWidget(makeSewing());

    auto* btnOK = new PictureButton("OK", this);
    setLook(btnOK, "primary");
    // Closing is enough, since each change was saved when it was made.
    connect(btnOK, &PictureButton::clicked, this, &frmQuiltSettings::unload);
    QVBoxLayout* const page = dialogPage(*this, 8);
    page->addLayout(columns);
    if (showsSewing) {
        auto* btnReset = new PictureButton("Defaults", this);
        connect(btnReset, &PictureButton::clicked, this, &frmQuiltSettings::resetSewing);
        // A text, since the help panel is wider than this window.
        auto* btnHelp = new PictureButton("Help", this);
        connect(btnHelp, &PictureButton::clicked, this, [] { Utils::showHelp("Sewing Settings", {}, {}); });
        page->addLayout(answerRow({btnHelp, btnReset, btnOK}));
    } else {
        page->addLayout(answerRow({btnOK}));
    }
    // The first filling of the controls. It has to follow the building of all columns, because
    // that is when the showers are registered.
    for (const auto& show : showers)
        show();
}

QWidget* frmQuiltSettings::makeMethods() {
    // "Fit" is the word that explanationOf knows. The map is replaced before the buttons are laid
    // out and the fills are looked up.
    methodButtons::state.map = text::replaceAll(Utils::readImplementsMap(), "Grow", "Fit");
    auto* column = new Panel;
    column->addGroup("What you mark on the quilt")->add(fraPlacement);
    Panel* const fills = column->addGroup("How the pattern fills it");
    lblMethod = fills->addNote("");
    fills->add(fraFill);

    for (const auto& buttons : {optPlacement, optFill}) {
        for (PictureButton* button : buttons) {
            button->setFixedSize(methodButton);
            button->hide();
        }
    }
    // The tag is read at the click and not now, because the fill buttons are laid out anew for
    // each placement method.
    optPlacement.on(&PictureButton::clicked, [this](int i) { choosePlacement(optPlacement[i]->tag); });
    optFill.on(&PictureButton::clicked, [this](int i) { chooseFill(optFill[i]->tag); });
    // Room for two rows, so that nothing moves under the finger from one method to the next.
    fraFill->setFixedHeight(2 * methodButton.height() + 8);
    Utils::layoutPlacementButtons(*fraPlacement, optPlacement);
    // A method that has no fill to offer keeps its place among the buttons but cannot be pressed.
    for (PictureButton* button : optPlacement)
        button->setEnabled(hasFillOnOffer(button->tag));
    // The saved method is selected last, when the handlers are connected and lblMethod, which
    // chooseFill writes to, exists.
    Utils::selectByTag(settings().placementMethod, optPlacement);
    return column;
}

QWidget* frmQuiltSettings::makeMargins() {
    auto* column = new Panel;
    column->setFixedWidth(columnWidth);
    // The member pointer tells which of the four margins the field edits. Multiples of 0.125 up to
    // 10 are exact in a float, so the cast loses nothing from a step.
    const auto addMargin = [this](Panel* group, const char* caption, float SewParameters::*margin) {
        auto* field =
            group->add(new NumberField(caption, {.lower = 0, .upper = 10, .step = 0.125, .unit = "in"}));
        bind(
            field, [margin] { return settings().*margin; },
            [margin](double inches) { settings().*margin = static_cast<float>(inches); });
        return field;
    };
    Panel* const pattern = column->addGroup("Pattern margins");
    pattern->addNote("Kept free between the pattern and what you mark.");
    NumberField* const patternWidth = addMargin(pattern, "Width", &SewParameters::patternMarginWidth);
    addMargin(pattern, "Height", &SewParameters::patternMarginHeight);
    Panel* const ditch = column->addGroup("Ditch margins");
    ditch->addNote("How far inside the seam the outline is sewn.");
    NumberField* const ditchWidth = addMargin(ditch, "Width", &SewParameters::ditchMarginWidth);
    addMargin(ditch, "Height", &SewParameters::ditchMarginHeight);
    // Runs again after each change, because a method chosen in the other column decides which
    // margins have a meaning. For "Triangle" the width is switched off in both groups, while the
    // pattern's height stays open.
    showers.emplace_back([pattern, ditch, patternWidth, ditchWidth] {
        const std::string& method = settings().placementMethod;
        // Slanting sides all keep the margin of the height.
        for (NumberField* const width : {patternWidth, ditchWidth})
            width->setEnabled(method != "Triangle" && method != "On Point");
        // Methods that mark single points give no area to keep a margin in. A group that is
        // switched on again leaves its width field off if the loop above has disabled it, as Qt
        // keeps the two states apart.
        pattern->setEnabled(method != "Multi-Point" && method != "One Point" && method != "Two Points");
        ditch->setEnabled(method != "Multi-Point" && rvQuiltTransformations::hasDitchBorder(method));
    });
    return column;
}

QWidget* frmQuiltSettings::makeSewing() {
    auto* column = new Panel;
    column->setFixedWidth(columnWidth);
    Panel* const stitches = column->addGroup("Stitches");
    auto* optSpeed = stitches->add(new ChoiceGrid(3, {{"Slow", ""}, {"Medium", ""}, {"Fast", ""}}));
    connect(optSpeed, &ChoiceGrid::chose, this, [this](int index) {
        settings().speedSelect = speeds.at(index);
        saveAndShow();
    });
    showers.emplace_back([optSpeed] {
        const auto found = std::ranges::find(speeds, settings().speedSelect);
        // An unknown or empty speed is shown as Medium; the setting itself stays as it is until a
        // button is pressed.
        optSpeed->setChosen(found != speeds.end() ? static_cast<int>(found - speeds.begin()) : 1);
    });
    // A run that is under way counts in the stitches that it began with.
    if (!fpManager::state.statusPanelShown && !machineSays("HIDESPI?")) {
        bind(
            stitches->add(
                new NumberField("Stitches per Inch", {.lower = 6, .upper = 30, .step = 1, .decimals = 0})),
            [] { return settings().stitchesPerInch(); },
            [](double count) { settings().stitchesPerInch(numbers::toInt32(count)); });
    }
    addMachineSettings(*stitches);

    Panel* const ends = column->addGroup("Starts and ends");
    bind(
        ends->add(new NumberField("Tie-Offs", {.lower = 0, .upper = 10, .step = 1, .decimals = 0})),
        [] { return settings().tieOffs; },
        [](double count) { settings().tieOffs = numbers::toInt32(count); });
    // Any mode but "MICRO" shows as off. Another text is kept until the switch is used, which then
    // writes one of these two.
    addSwitch(
        *ends, "Micro Tie-Offs", [] { return settings().tieOffMode == "MICRO"; },
        [](bool isOn) { settings().tieOffMode = isOn ? "MICRO" : "BACKANDFORTH"; });
    // The flags are whole numbers of which only 1 means on; using the switch writes 1 or 0.
    const auto addFlag = [&](const char* caption, int SewParameters::*flag) {
        addSwitch(
            *ends, caption, [flag] { return settings().*flag == 1; },
            [flag](bool isOn) { settings().*flag = isOn ? 1 : 0; });
    };
    addFlag("Pause to Trim Threads", &SewParameters::TrimPause);
    addFlag("Automatic Bobbin Pull", &SewParameters::automatedBobbinPull);
    if (machineSays("AUTOCUT?")) addFlag("Cut the Thread", &SewParameters::autoCut);
    return column;
}

// Without tension control the machine gets neither the tension field nor the bobbin button.
void frmQuiltSettings::addMachineSettings(Panel& panel) {
    if (!machineSays("TENSION?")) return;
    // The setting runs from 0 to 1 and is shown tenfold: 0.45 appears as 4.5, and one step of 0.25
    // changes the setting by 0.025.
    bind(
        panel.add(new NumberField("Tension", {.lower = 0, .upper = 10, .step = 0.25, .decimals = 2})),
        [] { return settings().tension * 10.0; },
        [](double shown) {
            settings().tension = static_cast<float>(shown / 10);
            // Sent to the machine at once; bind then saves it like any other setting.
            Videdid8X0::setTension(settings().tension);
        });
    auto* btnBobbin = panel.add(new PictureButton("Read Bobbin Level"));
    connect(btnBobbin, &PictureButton::clicked, this, [btnBobbin] {
        Videdid8X0::readBobbinLevel();
        // Taken after the call above, and only on a press, so the caption keeps the last level
        // read until the next one.
        const std::string& level = ControllerReply::state.bobbinLevelValue;
        btnBobbin->setText(displayText("Bobbin Level: " + (level.empty() ? "unknown" : level)));
    });
}

// The value is written before saveAndShow, or the old one would be saved and shown again. The read
// function runs after a change to any setting, not just its own, so it must not alter anything.
// Both functions are kept, and must not hold references to locals of the caller.
void frmQuiltSettings::bind(NumberField* field, std::function<double()> read,
                            std::function<void(double)> write) {
    showers.emplace_back([field, read = std::move(read)] { field->setValue(read()); });
    connect(field, &NumberField::changed, this, [this, write = std::move(write)](double value) {
        write(value);
        saveAndShow();
    });
}

// The same contract as bind, for settings that are on or off.
void frmQuiltSettings::addSwitch(Panel& panel, std::string_view caption, std::function<bool()> read,
                                 std::function<void(bool)> write) {
    auto* control = panel.add(new Switch(caption));
    showers.emplace_back([control, read = std::move(read)] { control->setChecked(read()); });
    connect(control, &Switch::clicked, this, [this, write = std::move(write)](bool isOn) {
        write(isOn);
        saveAndShow();
    });
}

void frmQuiltSettings::choosePlacement(const std::string& method) {
    // Compared before the new method is stored. When the size must be kept, a different method
    // drops the old fill, and the empty tag leaves the choice to selectByTagOrFirst; choosing the
    // present method again keeps its fill. A copy, so that a change of the setting during the
    // selection cannot alter it.
    std::string fill = keepsSize() && method != settings().placementMethod ? "" : settings().fillMethod;
    settings().placementMethod = method;
    Utils::layoutFillButtons(method, *fraFill, optFill, keepsSize());
    Utils::selectByTagOrFirst(fill, optFill);
}

void frmQuiltSettings::chooseFill(const std::string& fill) {
    settings().fillMethod = fill;
    lblMethod->setText(displayText(explanationOf(fill)));
    saveAndShow();
}

void frmQuiltSettings::resetSewing() {
    // Every answer but "Yes" leaves the settings untouched.
    if (TsUtilities::tsMessageBox("", "Do you wish to go back to the factory's sewing settings?", "Yes,No") !=
        "Yes")
        return;
    // The factory values go into an object of their own, so that only the sewing settings are
    // copied. Placement method, fill and margins stay as the quilter has them.
    SewParameters factory;
    factory.readRvPreferences("rvDefaultPreferences");
    SewParameters& own = settings();
    // Left alone during a run, when makeSewing does not offer the field either.
    if (!fpManager::state.statusPanelShown) own.stitchesPerInch(factory.stitchesPerInch());
    own.speedSelect = factory.speedSelect;
    own.tieOffs = factory.tieOffs;
    own.tieOffMode = factory.tieOffMode;
    own.TrimPause = factory.TrimPause;
    own.automatedBobbinPull = factory.automatedBobbinPull;
    own.autoCut = factory.autoCut;
    own.tension = factory.tension;
    // The machine is told as well, just as after a change in the tension field.
    Videdid8X0::setTension(own.tension);
    saveAndShow();
}

// All showers run, not only the one that belongs to the change, since one setting can switch other
// controls on or off.
void frmQuiltSettings::saveAndShow() {
    settings().saveRvPreferences("rvPreferences");
    for (const auto& show : showers)
        show();
}
