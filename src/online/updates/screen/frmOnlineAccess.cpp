/*
 * Shows the switch for online access, an instruction text and two buttons that need access. The
 * stored setting decides what is shown: a click on the switch stores the new value, and refresh
 * then reads it back to set the switch and enable or disable the buttons. Both buttons go through
 * runOnline, which closes the window if the work has asked the program to end. The text is written
 * back on unload if it was edited.
 */
#include "online/updates/screen/frmOnlineAccess.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/developerSwitches.h"
#include "core/program/KeyUtils.h"
#include "core/program/programEnd.h"
#include "core/program/smallSettings.h"
#include "core/records/xmiUtils.h"
#include "online/updates/notifications.h"
#include "online/updates/screen/SoftwareUpdates.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

#include <QPlainTextEdit>
#include <QVBoxLayout>

namespace {

std::string instructionsFile() {
    return Defines::installed(R"(supt\resources\embeddedtext\onlineInstructionsFile.txt)");
}

}  // namespace

frmOnlineAccess::frmOnlineAccess(const std::function<void()>& showNotifications)
    : Form("frmOnlineAccess", "Online Access"),
      lblMessage(new FittedLabel("hint")),
      txtInstructions(new QPlainTextEdit) {
    // Setting the text leaves the document unmodified, so onUnload can tell a later edit from this
    // filling.
    txtInstructions->setPlainText(
        displayText(xmiUtils::getTag(fileManager::readTextFile(instructionsFile()), "INSTR")).trimmed());
    txtInstructions->setReadOnly(!EnableHandler::getTrap("EDITFORMS"));
    txtInstructions->setFixedSize(640, 168);

    auto* offers = new ButtonGrid(2);
    // showNotifications is captured by value because the handler outlives the constructor's
    // reference parameter. The inner lambda may capture by reference, as runOnline calls it before
    // returning.
    offers->add("View Notifications", R"(Combos\Notifications)", [this, showNotifications] {
        runOnline("Checking for new Notifications..", [&] {
            Utils::downloadNotifications(false);
            showNotifications();
        });
    });
    offers->add("Check for new Software Updates.", R"(Combos\Software Management)",
                [this] { runOnline("Software Update Process Activated..", SoftwareUpdates::updateOnline); });

    auto* lblStatus = new Switch("Online Access:");
    // Captures copies of the pointers, since the switch's handler still uses them after the
    // constructor has ended.
    const auto refresh = [=] {
        lblStatus->setChecked(Utils::getOnlineAccess());
        offers->setEnabled(Utils::getOnlineAccess());
        KeyUtils::lookForInternet();
    };
    connect(lblStatus, &Switch::clicked, this, [refresh](bool isOn) {
        Utils::setOnlineAccess(isOn ? "ON" : "OFF");
        refresh();
    });
    refresh();

    auto* btnOK = new PictureButton("OK");
    connect(btnOK, &PictureButton::clicked, this, &Form::unload);
    auto* foot = new QHBoxLayout;
    foot->addWidget(lblMessage, 1);
    foot->addLayout(answerRow({btnOK}));
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblStatus);
    page->addWidget(txtInstructions);
    page->addWidget(offers);
    page->addLayout(foot);
}

// The work runs to its end before the message is cleared. The shutdown flag is looked at after
// that, because the work itself may have raised it.
void frmOnlineAccess::runOnline(std::string_view message, const std::function<void()>& work) {
    lblMessage->setText(displayText(message));
    work();
    lblMessage->clear();
    if (programEnd::state.shutDownRequested) unload();
}

void frmOnlineAccess::onUnload() {
    if (txtInstructions->document()->isModified())
        fileManager::writeTextFile(instructionsFile(),
                                   xmiUtils::makeTag(storedText(txtInstructions->toPlainText()), "INSTR"));
}
