/*
 * Builds a table with a row for each speed parameter and a column for each speed level, and holds
 * the whole parameter file as one text meanwhile. A button in the table shows one value; a touch
 * on it asks for another and writes the answer into that text, not yet into the file. Save stores
 * the text and has the program take up the speeds, while Cancel closes the form and so drops the
 * edits. The constructor has to read the file before it makes the buttons, as they take their
 * values from the text.
 */
#include "service/machine/frmMachineParmSetter.h"

#include "carriage/control/runState.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/SewingParametersNew.h"
#include "machines/sewModelFiles.h"
#include "machines/SewModelHolder.h"
#include "machines/SewParameters.h"
#include "machines/speedProfile.h"
#include "platform/files.h"
#include "sewing/run/trace.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QLabel>

#include <span>

struct frmMachineParmSetter::Parameter {
    const char *element, *caption;
    int lower, upper;
    const char* keypad = "integer";
};

namespace {

using Parameter = frmMachineParmSetter::Parameter;

// Both tables have to last as long as the form, because the handlers in makeValue keep references
// to their entries. The limits bound what the keypad is asked for; a value already in the file is
// shown as it stands.
constexpr Parameter plainParameters[] = {
    {"SMX", "Highest speed", 1, highestSpeedLevel},
    {"SMN", "Lowest speed", 1, highestSpeedLevel},
    {"RIN", "Slowing down (quarter inches)", -highestSpeedLevel, 40, "decimal"},
    {"ROU", "Speeding up (quarter inches)", 0, 40, "decimal"},
    {"AMX", "Full speed from an angle of (5 degrees)", 0, 36},
    {"AMN", "Lowest speed up to an angle of (5 degrees)", 0, 36},
    {"WMD", "Wait mode (0 is off)", 0, 1},
    {"DWL", "Rest at the slowest stitches (ms)", 0, 10'000},
    {"QSI", "Machine's lag while slowing down", -highestSpeedLevel, highestSpeedLevel},
    {"QSO", "Machine's lead while speeding up", -highestSpeedLevel, highestSpeedLevel},
};
constexpr Parameter smoothedParameters[] = {
    {"SPEEDMAX", "Highest speed", 1, highestSpeedLevel},
    {"SPEEDMIN", "Lowest speed", 1, highestSpeedLevel},
    {"RAMPIN", "Slowing down (inches)", 0, 10, "decimal"},
    {"RAMPOUT", "Speeding up (inches)", 0, 10, "decimal"},
    {"ANGLEMAX", "Full speed from an angle of", 0, 180},
    {"ANGLEMIN", "Lowest speed up to an angle of", 0, 180},
    {"SUBSTEPS", "Steps in a stitch", 1, 10},
};
// First the heading on the screen, then the tag of the section in the file: the column Slow edits
// the section Low.
constexpr std::pair<const char*, const char*> levels[] = {{"Slow", "Low"}, {"Med", "Med"}, {"Fast", "High"}};

}  // namespace

frmMachineParmSetter::frmMachineParmSetter(Speeds which)
    : Form("frmMachineParmSetter", "Machine Parameters: " + SewModelHolder::machineName()),
      path(which == Speeds::plain ? SewingProcess::machineParametersPath()
                                  : SewingProcess::machineParametersNewPath()) {
    if (which == Speeds::smoothed) SewingParametersNew().init("Med");  // writes a missing file
    // Has to follow the init above, or a file that was missing would be read before it is written.
    edited = fileManager::readTextFile(path);

    auto* table = new QGridLayout;
    table->setHorizontalSpacing(16);
    table->setVerticalSpacing(4);
    for (int column = 1; const auto& [word, section] : levels) {
        auto* heading = new QLabel(displayText(word));
        setLook(heading, "heading");
        table->addWidget(heading, 0, column++, Qt::AlignHCenter);
    }
    using Parameters = std::span<const Parameter>;
    // The span lets one loop run over two arrays of different lengths.
    for (const Parameter& parameter :
         which == Speeds::plain ? Parameters(plainParameters) : smoothedParameters) {
        // The headings fill row 0, so the first parameter gets row 1. The number is taken before
        // the caption goes in and then serves the whole row.
        const int row = table->rowCount();
        table->addWidget(new QLabel(displayText(parameter.caption)), row, 0);
        for (int column = 1; const auto& [word, section] : levels)
            table->addWidget(makeValue(parameter, section), row, column++);
    }

    auto* btnCancel = new PictureButton("Cancel", this);
    auto* btnSave = new PictureButton("Save", this);
    setLook(btnSave, "primary");
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(table);
    page->addLayout(answerRow({btnCancel, btnSave}));
    connect(btnCancel, &PictureButton::clicked, this, &frmMachineParmSetter::unload);
    connect(btnSave, &PictureButton::clicked, this, &frmMachineParmSetter::save);
}

QWidget* frmMachineParmSetter::makeValue(const Parameter& parameter, const char* section) {
    // The section is cut out first, since the same element name is looked up in all three.
    const std::string value = xmiUtils::getTag(xmiUtils::viewTag(edited, section), parameter.element);
    auto* button = new PictureButton(value.empty() ? "-" : value, this);
    button->setObjectName(displayText(std::string(section) + parameter.element));
    button->setFixedSize(112, flatButton);
    connect(button, &PictureButton::clicked, this, [this, button, &parameter, section] {
        // Read from the text at the time of the touch: a copy from when the button was made would
        // undo what other buttons of this section have changed since.
        const std::string values = xmiUtils::getTag(edited, section);
        const auto answer = Utils::askOnKeypad(
            parameter.caption, xmiUtils::viewTag(values, parameter.element), parameter.keypad,
            numbers::toText(parameter.upper), numbers::toText(parameter.lower));
        if (!answer || answer->empty()) return;
        // The inner call puts the answer into the section, the outer one puts that section back
        // into the whole text. A 4 for SMX under Slow thus changes SMX within Low and leaves Med
        // and High alone.
        edited =
            xmiUtils::setTagValue(edited, xmiUtils::setTagValue(values, *answer, parameter.element), section);
        button->setText(displayText(*answer));
    });
    return button;
}

void frmMachineParmSetter::save() {
    // Without this the file would grow by a line end with each save. If the text holds nothing but
    // line ends, the search gives npos, which wraps to 0 with the 1 added, and all of it goes.
    edited.erase(edited.find_last_not_of(text::lineEnd) + 1);  // the file layer adds one
    if (!fileManager::writeTextFile(path, edited)) {
        TsUtilities::tsMessageBox("", "The parameters could not be stored:\r\n" + platform::fileError(),
                                  "OK");
        // The form stays open with the edits, so Save can be tried again.
        return;
    }
    SewingProcess::loadSpeedProfile(SewParameters::shared().speedSelect);
    if (sewingRun::stitchCount() > 0 && !sewingRun::state.isBusy) rvControlPanelProcs::renewSpeeds();
    unload();
}
