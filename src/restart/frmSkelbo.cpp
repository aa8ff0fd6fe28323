#include "restart/frmSkelbo.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "platform/clock.h"
#include "platform/paths.h"
#include "platform/processes.h"
#include "restart/programSwap.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QLabel>
#include <QVBoxLayout>

frmSkelbo::frmSkelbo()
    : Form("frmSkelbo", "Re-start Program"),
      Label1(new QLabel(displayText("Click 'OK' to re-start the program."))),
      btnOK(new PictureButton("OK")),
      lblStatus(new QLabel(displayText("Ready"))) {
    setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowCloseButtonHint);
    setLook(Label1, "heading");
    setLook(btnOK, "primary");
    setLook(lblStatus, "hint");
    lblStatus->setAlignment(Qt::AlignCenter);
    lblStatus->setMinimumWidth(480);
    btnOK->setMinimumSize(200, 72);

    auto* page = new QVBoxLayout(this);
    page->setContentsMargins(48, 40, 48, 24);
    page->setSpacing(32);
    page->addWidget(Label1, 0, Qt::AlignHCenter);
    page->addWidget(btnOK, 0, Qt::AlignHCenter);
    page->addWidget(lblStatus);
    page->setSizeConstraint(QLayout::SetFixedSize);

    connect(btnOK, &PictureButton::clicked, this, &frmSkelbo::restartProgram);
}

void frmSkelbo::onLoad() {
    isDebugging = fileManager::fileExists(platform::installFolder() + "debug.txt");
}

bool frmSkelbo::mayClose(Closer) {
    return !isAtWork;
}

void frmSkelbo::restartProgram() {
    isAtWork = true;
    btnOK->setEnabled(false);
    const std::string program = programSwap::swapUpdatedExecutable(
        programSwap::programPath(), [this](const std::string& text) { showStatus(text); });
    // The program appears at once. The second tap of a finger that taps twice must not press what it shows.
    platform::sleep(QApplication::doubleClickInterval());
    startProgram(program);
    isAtWork = false;
    unload();
}

void frmSkelbo::startProgram(const std::string& program) {
    const std::string name = program.empty() ? "The program" : "'" + program + "'";
    const char* problem = " could not be found.";
    if (fileManager::fileExists(program)) {
        if (platform::startProgram(program)) return;
        problem = " could not be started.";
    }
    TsUtilities::tsMessageBox("", name + problem + "\r\n\r\nYou will need to re-start the it manually.");
}

void frmSkelbo::showStatus(const std::string& text) {
    lblStatus->setText(displayText(text));
    platform::sleep(200);
    debugMessage(text);
}

void frmSkelbo::debugMessage(const std::string& text) const {
    if (isDebugging) TsUtilities::tsMessageBox("", text);
}
