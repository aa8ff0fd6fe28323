/*
 * Runs and saves the machine scripts out of one text box. Before each run or save the box's text
 * is handed to machineScripts, so a script is looked up in what stands there now. Its lines then
 * go one by one to MachineUniqueHandler, with a look at the stop cover after each.
 */
#include "service/console/screen/frmScriptRunner.h"

#include "carriage/control/carriageMove.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/records/xmiUtils.h"
#include "machines/machineScripts.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/sewModelFiles.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "ui/displayText.h"
#include "ui/panel/Panel.h"
#include "ui/StopCover.h"
#include "ui/TextBox.h"

#include <QComboBox>
#include <QScopedValueRollback>

frmScriptRunner::frmScriptRunner()
    : ToolWindow("frmScriptRunner", "Script Runner"),
      txtScript(content->add(new TextBox)),
      cmbScript(new QComboBox),
      cmbRecent(new QComboBox) {
    // Has to come before getText, which fills the box from what was read.
    machineScripts::readFiles();
    txtScript->setReadOnly(false);
    txtScript->setBytes(machineScripts::getText());
    cmbScript->setPlaceholderText(displayText("Script"));
    cmbRecent->setPlaceholderText(displayText("Recent"));
    content->addRow({cmbScript, cmbRecent});
    listScripts();

    addButton("Run", [this] {
        const QString name = cmbScript->currentText();
        run(name);
        // An empty name and one already in the list are not added, so each script stands there
        // once.
        if (!name.isEmpty() && cmbRecent->findText(name) < 0) cmbRecent->addItem(name);
        cmbRecent->setCurrentText(name);
    });
    addButton("Run Recent", [this] { run(cmbRecent->currentText()); });
    addButton("Save", [this] { save(); });
}

void frmScriptRunner::listScripts() {
    cmbScript->clear();
    cmbScript->addItems(
        displayText(xmiUtils::getTagNames(txtScript->bytes(), "ROOT")).split(u',', Qt::SkipEmptyParts));
    // Filling an empty combo box selects its first entry. Taking that back shows the placeholder
    // again and keeps "Run" from starting a script that nobody chose.
    cmbScript->setCurrentIndex(-1);
}

void frmScriptRunner::run(const QString& name) {
    machineScripts::setText(txtScript->bytes());
    const auto script = machineScripts::find(storedText(name));
    // An empty or unknown name ends here, before anything is changed for the run.
    if (!script) return;
    // The sewing screen's tool would wait for touches that this window keeps from it.
    const QScopedValueRollback<ScriptTool*> tool(MachineUniqueHandler::state.scriptTool, nullptr);
    // A stop left from an earlier movement is cleared before the cover can request a new one.
    carriageMove::clearStop();
    const StopCover cover(this, "Running the script", carriageMove::requestStop);
    // Line by line: the engine runs a script to its end, as those that follow a stop need it.
    for (int index = 0; const std::string& line : script->lines) {
        MachineUniqueHandler::runScriptLine(line, index++);
        platform::sleep(0);
        // Looked at only between lines, so a line that has begun is carried through.
        if (!cover.wasStopped()) continue;
        usbCommands::dropWaitingMoves();
        usbCommands::state.sewingOn = true;  // by whatever command the script has started it
        usbCommands::sewOff();
        return;
    }
}

void frmScriptRunner::save() {
    machineScripts::setText(txtScript->bytes());
    if (!platform::writeFile(SewingProcess::machineScriptsPath(), machineScripts::getText()))
        TsUtilities::tsMessageBox("", "The scripts could not be saved.\r\n" + platform::fileError(), "OK");
    listScripts();
    // The edited text may no longer hold the scripts that were run before.
    cmbRecent->clear();
}
