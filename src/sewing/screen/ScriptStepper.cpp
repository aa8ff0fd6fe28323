/*
 * Lets the lines of a machine script be sent by hand. Switching on registers this object in the
 * shared engine state, loadScriptTool then receives the script, and the buttons send what stands
 * in the edit field. The outcome goes back through steppingResult, and setting isStepping to false
 * ends the stepping.
 */
#include "sewing/screen/ScriptStepper.h"

#include "core/records/xmiUtils.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>

#include <algorithm>

namespace {

MachineUniqueHandler::State& engine() {
    return MachineUniqueHandler::state;
}

}  // namespace

ScriptStepper::ScriptStepper()
    : lblScriptName(new QLabel),
      lstScript(new QListWidget),
      txtScriptLine(new QLineEdit),
      chkAutoStep(new QCheckBox(displayText("Auto Send"))) {
    setLook(this, "card");
    setFixedHeight(184);
    auto* grid = new QGridLayout(this);
    grid->addWidget(lstScript, 0, 0, 3, 1);
    grid->addWidget(lblScriptName, 0, 1, 1, 3);
    grid->addWidget(chkAutoStep, 0, 4, 1, 2);
    grid->addWidget(txtScriptLine, 1, 1, 1, 5);
    int column = 1;
    const auto add = [&](std::string_view caption, auto handler) {
        auto* button = new PictureButton(caption);
        grid->addWidget(button, 2, column++);
        connect(button, &PictureButton::clicked, this, handler);
    };
    add("Up", [this] { lstScript->setCurrentRow(std::max(lstScript->currentRow() - 1, 0)); });
    add("Down", [this] { stepDown(); });
    add("Single", [this] { sendLine(); });
    add("All", [this] { sendAll(); });
    add("X", [this] { switchOff(); });
    // A newly selected line is copied into the edit field, which replaces an edit made there.
    // Edits do not go back into the list.
    connect(lstScript, &QListWidget::currentTextChanged, txtScriptLine, &QLineEdit::setText);
    hide();
}

void ScriptStepper::switchOn() {
    engine().scriptTool = this;
    show();
}

void ScriptStepper::switchOff() {
    // Does nothing unless this object is the one registered, so the destructor can call it at any
    // time without cutting off another tool.
    if (engine().scriptTool != this) return;
    engine().scriptTool = nullptr;
    engine().isStepping = false;
    hide();
}

void ScriptStepper::loadScriptTool(const std::string& name, const std::string& script) {
    constexpr int lastLine = 1000;
    lstScript->clear();
    txtScriptLine->clear();
    // An empty name leaves just an empty list behind.
    if (name.empty()) return;
    lblScriptName->setText(displayText(name));
    // A name without a script has nothing to step through, so the stepping ends here.
    if (script.empty()) {
        engine().steppingResult.clear();
        engine().isStepping = false;
    }
    // Lines are numbered from 0, and the first empty one ends the script.
    for (int i = 0; i <= lastLine; ++i) {
        const std::string line = xmiUtils::getTag(script, i);
        if (line.empty()) break;
        lstScript->addItem(displayText(line));
    }
    lstScript->setCurrentRow(0);
}

std::string ScriptStepper::sendLine() {
    // Sends the field, not the list, so that an edit counts. The text that was sent is returned,
    // and is empty if nothing was sent.
    std::string line = storedText(txtScriptLine->text());
    if (!line.empty()) MachineUniqueHandler::runScriptLine(line, lstScript->currentRow());
    return line;
}

void ScriptStepper::stepDown() {
    // The current line is sent before the selection moves on, as moving replaces the field.
    if (chkAutoStep->isChecked()) engine().steppingResult = sendLine();
    const int next = lstScript->currentRow() + 1;
    if (next < lstScript->count()) return lstScript->setCurrentRow(next);
    if (chkAutoStep->isChecked()) engine().isStepping = false;
}

void ScriptStepper::sendAll() {
    for (int row = 0; row < lstScript->count(); ++row) {
        lstScript->setCurrentRow(row);
        // Selecting a row that is already current signals no change, and the field could still
        // hold an edit. All sends the lines as they stand in the list.
        txtScriptLine->setText(lstScript->item(row)->text());
        engine().steppingResult = sendLine();
    }
    engine().isStepping = false;
}
