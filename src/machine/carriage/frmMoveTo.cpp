/*
 * Edits the 'Move To' parameters on a copy, so that nothing takes effect until OK. addRow ties a
 * button to one member of edited and leaves a function in showValues that writes its text.
 * showSettings fills the copy from the stored settings and runs all of these functions;
 * saveSettings copies it back and stores it.
 */
#include "machine/carriage/frmMoveTo.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "platform/files.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/touchStyle.h"

#include <QFormLayout>
#include <QLabel>

#include <type_traits>

// The click handler keeps a copy of the row, but its views still point to the caller's text, which
// must therefore outlive the form, as literals do.
struct frmMoveTo::Row {
    const char* name;
    std::string_view caption, keypadTitle, lower, upper;
};

frmMoveTo::frmMoveTo() : Form("frmMoveTo", "'Move To' Parameters") {
    auto* heading = new QLabel(windowTitle());
    setLook(heading, "title");
    auto* rows = new QFormLayout;
    rows->setHorizontalSpacing(24);
    rows->setVerticalSpacing(8);
    using Settings = moveTo::State;
    addRow(*rows, {"lblRampSpeedStep", "Ramp Speed Step Size:", "Ramp Speed Step Size", "1", "4"}, &Settings::rampSpeedStep);
    addRow(*rows, {"lblRampStepLength", "Ramp Step Length:", "Ramp Step Length", ".1", "1"}, &Settings::rampStepDist);
    addRow(*rows, {"lblMaxSpeed", "Maximum Speed:", "Maximum Speed", "15", "52"}, &Settings::rampMaxSpeed);
    addRow(*rows, {"lblMaxMoveLength", "Maximum Move Length:", "Maximum Speed Length", ".1", "1"}, &Settings::rampMaxDist);
    addRow(*rows, {"lblNeedleWarningLength", "Needle Warning Length:", "Needle Warning Length", ".1", ".5"},
           &Settings::needleWarningDist);

    setLook(btnOK, "primary");
    QVBoxLayout* const page = dialogPage(*this, 24);
    page->addWidget(heading);
    page->addLayout(rows);
    page->addLayout(answerRow({btnReset, btnCancel, btnOK}));
    // Reset reads the stored settings again and so drops whatever was typed since.
    connect(btnReset, &PictureButton::clicked, this, &frmMoveTo::showSettings);
    connect(btnOK, &PictureButton::clicked, this, &frmMoveTo::saveSettings);
    connect(btnCancel, &PictureButton::clicked, this, &frmMoveTo::unload);
    // Only now, as it fills just the rows that have been added.
    showSettings();
}

// The setting is a pointer to a member, looked up in edited at each use, so a row stays valid when
// edited is replaced as a whole. Its type decides between whole numbers and inches.
template <typename Number>
void frmMoveTo::addRow(QFormLayout& rows, const Row& row, Number moveTo::State::*setting) {
    constexpr bool isWhole = std::is_integral_v<Number>;
    auto* button = new PictureButton;
    button->setObjectName(row.name);
    auto* caption = new QLabel(displayText(row.caption));
    caption->setMinimumHeight(flatButton);
    rows.addRow(caption, button);
    const auto showValue = [=, this] {
        button->setText(displayText(numbers::toText(edited.*setting) + (isWhole ? "" : " in.")));
    };
    showValues.emplace_back(showValue);
    connect(button, &PictureButton::clicked, this, [=, this] {
        const std::string answer =
            Utils::showKeypadInput(row.keypadTitle, "", isWhole ? "integer" : "decimal", row.upper, row.lower);
        // An empty answer changes nothing. For a whole setting the cast would cut off any
        // fraction.
        if (!answer.empty()) edited.*setting = static_cast<Number>(numbers::toFloat(answer));
        showValue();
    });
}

void frmMoveTo::showSettings() {
    moveTo::readMoveTo();
    edited = moveTo::state;
    for (const auto& showValue : showValues)
        showValue();
}

void frmMoveTo::saveSettings() {
    // The state is set first, because writeMoveTo takes no values of its own. If writing fails,
    // the form stays open with the numbers still in it.
    moveTo::state = edited;
    if (moveTo::writeMoveTo()) {
        unload();
    } else {
        TsUtilities::tsMessageBox("", "The parameters could not be stored:\r\n" + platform::fileError(), "OK");
    }
}
