#include "carriage/link/frmDriverLoad.h"

#include "carriage/link/deviceLink.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/programEnd.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "core/text/timeHelpers.h"
#include "platform/clock.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QTextEdit>
#include <QVBoxLayout>

namespace {

std::string driverFile(std::string_view name) {
    return Defines::installed(R"(supt\ftdi\Files\)").append(name);
}

std::string installerName() {
    return xmiUtils::getTag(fileManager::readTextFile(driverFile("driverFileName.txt")), "FILENAME");
}

bool loadDriversProcess() {
    Utils::shellOpen(Defines::installed(R"(supt\ftdi\)"));
    platform::sleep(700);
    if (TsUtilities::tsMessageBox("", "Touch 'OK' AFTER you have completed the driver load process.", "OK") !=
        "OK")
        return false;
    // Without the note every new start would lead here again.
    const std::string note =
        Utils::dateAndTime().substr(0, 10) + "\r\n" + xmiUtils::makeTag("LOADED", "STATUS");
    if (fileManager::writeTextFile(driverFile("DriverLoaded.txt"), note))
        programEnd::state.restartRequest = "RESTART";
    return true;
}

}  // namespace

frmDriverLoad::frmDriverLoad() : Form("frmDriverLoad", "USB Driver Load") {
    auto* txtInstructions = new QTextEdit;
    txtInstructions->setReadOnly(true);
    txtInstructions->setMinimumSize(680, 260);
    txtInstructions->setPlainText(
        displayText(text::replaceAll(fileManager::readTextFile(driverFile("usbLoadInstructions.txt")),
                                     "##DRIVERLOADER##", installerName())));
    auto* btnCancel = new PictureButton("Cancel", this);
    auto* btnLoad = new PictureButton("load drivers", this);
    setLook(btnLoad, "primary");

    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(txtInstructions);
    page->addLayout(answerRow({btnCancel, btnLoad}));
    ImageLoader::loadPic(*btnLoad, "load-drivers", true, true);

    connect(btnCancel, &PictureButton::clicked, this, &frmDriverLoad::unload);
    connect(btnLoad, &PictureButton::clicked, this, [this, btnLoad] {
        btnLoad->setEnabled(false);
        if (loadDriversProcess()) unload();
        btnLoad->setEnabled(true);
    });
}

bool rvCalibrate::hasDriverInstaller() {
    return !installerName().empty();
}

void rvCalibrate::checkDriverLoaded() {
    const std::string note = fileManager::readTextFile(driverFile("DriverLoaded.txt"));
    if (xmiUtils::getTag(note, "STATUS") != "LOADED" && hasDriverInstaller() && usesUsb()) showDriverLoad();
}

void rvCalibrate::showDriverLoad() {
    frmDriverLoad().showModal();
}
