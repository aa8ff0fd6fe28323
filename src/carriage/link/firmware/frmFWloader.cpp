#include "carriage/link/firmware/frmFWloader.h"

#include "carriage/link/controllerIdentity.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/DisplayUtils.h"
#include "carriage/link/firmware/frmBTRXreset.h"
#include "carriage/link/firmware/frmFWPush.h"
#include "carriage/link/firmware/frmFWSplash.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/program/product.h"
#include "core/program/programEnd.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/files/Encryption.h"
#include "platform/clock.h"
#include "platform/paths.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QFileDialog>
#include <QGridLayout>
#include <QLabel>
#include <QProgressBar>

using FTutils::Target;
using TsUtilities::tsMessageBox;

namespace {

bool hasResetButton() {
    return product::names.title == "BTRX";
}

QLabel* makeLabel(std::string_view text, const char* look) {
    auto* label = new QLabel(displayText(text));
    setLook(label, look);
    return label;
}

/// From "05/15/24".
QString firmwareDate(std::string date) {
    constexpr std::size_t year = 6;
    return date.size() > year ? displayText("Firmware Date: " + date.insert(year, "20")) : QString();
}

void showFile(const std::string& fileName, QLabel& name, QLabel& date) {
    const bool isThere = !rvUpdate::firmwarePath(fileName).empty();
    name.setText(displayText(isThere ? fileName : "No file"));
    date.setText(isThere ? displayText("File Date: " + rvUpdate::fileDateText(fileName)) : QString());
}

}  // namespace

frmFWloader::frmFWloader(Mode how)
    : Form("frmFWloader", "Firmware Updater - V " + Encryption::state.versionText),
      mode(how),
      lblVerdict(makeLabel("Checking Motor Firmware", "heading")),
      lblWarning(makeLabel(mode == Mode::automatic ? "Do not interrupt while verifying firmware.."
                                                   : "Sewing Machine must be off while updating",
                           "warning")),
      fraProgress(makeProgress()) {
    auto& link = usbLink::state;
    link.firmwareLoaderOpen = true;  // a bootloader would not understand the heartbeat
    QWidget* const fraDisplayDates =
        makeCard("Display File Dates", "DISPLAY PORT = " + link.displayComPort, display);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(makeCard("Motor File Dates", "MOTOR PORT = " + link.motorComPort, motor));
    page->addWidget(fraDisplayDates);
    page->addWidget(lblVerdict);
    page->addWidget(fraProgress);
    page->addWidget(lblWarning);
    page->addLayout(answerRow({btnAbout, btnMotor, btnDisplay, btnExit}));
    page->setSizeConstraint(QLayout::SetFixedSize);

    fraProgress->hide();
    fraDisplayDates->setVisible(usbLink::editionHasDisplay());
    for (PictureButton* button : {btnAbout, btnMotor, btnExit})
        button->setVisible(mode == Mode::byHand);
    btnDisplay->setVisible(mode == Mode::byHand && usbLink::editionHasDisplay());

    connect(btnMotor, &PictureButton::clicked, this, [this] { browse("Motor Hex Files (TQ510*.hex)"); });
    connect(btnDisplay, &PictureButton::clicked, this, [this] { browse("Display Hex Files (TQ530*.hex)"); });
    connect(btnAbout, &PictureButton::clicked, this, [] { frmFWSplash().showModal(); });
    connect(btnExit, &PictureButton::clicked, this, &frmFWloader::unload);
}

frmFWloader::~frmFWloader() {
    usbLink::state.firmwareLoaderOpen = false;
}

QWidget* frmFWloader::makeCard(std::string_view heading, const std::string& port, Facts& facts) {
    auto* card = new QFrame;
    setLook(card, "card");
    facts = {new QLabel, new QLabel, new QLabel, new QLabel};
    auto* grid = new QGridLayout(card);
    grid->setContentsMargins(16, 16, 16, 16);
    grid->addWidget(makeLabel(heading, "heading"), 0, 0);
    grid->addWidget(makeLabel(port, "hint"), 0, 1);
    grid->addWidget(makeLabel("Current", "hint"), 1, 0);
    grid->addWidget(facts.model, 2, 0);
    grid->addWidget(facts.date, 3, 0);
    grid->addWidget(makeLabel("Available", "hint"), 1, 1);
    grid->addWidget(facts.fileName, 2, 1);
    grid->addWidget(facts.fileDate, 3, 1);
    grid->setColumnMinimumWidth(0, 360);
    grid->setColumnMinimumWidth(1, 320);
    return card;
}

QWidget* frmFWloader::makeProgress() {
    auto* frame = new QWidget;
    auto* grid = new QGridLayout(frame);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->addWidget(lblUpdate = makeLabel("Motor Driver Update", "heading"), 0, 0, 1, 2);
    grid->addWidget(lblStatus = new QLabel, 1, 0);
    grid->addWidget(lblLineCount = new QLabel, 1, 1);
    grid->addWidget(progressBar = new QProgressBar, 2, 0, 1, 2);
    grid->setColumnStretch(1, 1);
    return frame;
}

void frmFWloader::onLoad() {
    const auto list = rvUpdate::readUpdateList();
    const bool hasNothingToDo = !list && mode == Mode::automatic;
    if (hasNothingToDo || !usbLink::state.controllerConnected) {
        unload();
        return;
    }
    files = list.value_or(rvUpdate::UpdateList());
    enableButtons(false);
}

void frmFWloader::onActivate() {
    if (!std::exchange(isChecked, true)) check();
}

// Checking

void frmFWloader::check() {
    const bool isUpdateAvailable = FT_VersonCheck();
    if (!isLoaded()) return;
    if (isUpdateAvailable) {
        offerUpdate();
    } else if (mode == Mode::byHand) {
        return enableButtons(true);
    } else if (!ControllerReply::state.motorModelField.empty() &&
               !rvUpdate::firmwarePath(files.motorFirmwareFile).empty()) {
        lblWarning->setText(displayText("The Firmware is current"));
        setLook(lblWarning, "hint");
        platform::sleep(700);
    }
    unload();
}

/// Reads and shows how things stand. True when there is a motor file, and something else runs.
bool frmFWloader::FT_VersonCheck() {
    lblVerdict->setText(displayText("Checking Motor Firmware"));
    USBUtils::readMotorInfo();
    const auto& reply = ControllerReply::state;
    motor.model->setText(displayText(
        "Motor Model: " + text::replaceAll(reply.motorModelField + reply.motorVersionField, " ", "")));
    motor.date->setText(firmwareDate(reply.motorDateText));
    showFile(files.motorFirmwareFile, *motor.fileName, *motor.fileDate);

    DisplayUtils::readDisplayInfo();
    const auto& told = DisplayUtils::state;
    display.model->setText(
        displayText("Display Model: " + told.displayModelField + told.displayVersionField));
    display.date->setText(firmwareDate(told.displayDateText));
    showFile(files.displayFirmwareFile, *display.fileName, *display.fileDate);

    const bool hasFile = !rvUpdate::firmwarePath(files.motorFirmwareFile).empty();
    const bool isCurrent =
        rvUpdate::isFirmwareOf(files.motorFirmwareFile, reply.motorModelField, reply.motorVersionField);
    const bool isTold = !reply.motorModelField.empty();
    lblVerdict->setText(displayText(!hasFile    ? "There is no firmware file for the motor"
                                    : !isTold   ? "The motor does not tell its firmware"
                                    : isCurrent ? "Motor Firmware is current"
                                                : "A Motor Firmware Update is Available"));
    return hasFile && isTold && !isCurrent;
}

// Loading

void frmFWloader::offerUpdate() {
    if (const std::string fault = rvUpdate::readFirmware(files.motorFirmwareFile).fault; !fault.empty()) {
        tsMessageBox(titleOfMessages(), fault, "OK");
        return;
    }
    const char* const offer = "Select 'Yes' to continue with the firmware update.\r\n(Highly recommended!)";
    if (tsMessageBox("", offer, "Yes,No") != "Yes") return;
    tsMessageBox("", "Please turn the sewing machine OFF for firmware updates.\r\n(Leave carriage ON)", "OK");
    update(Target::motor, files.motorFirmwareFile);

    // Also after a download that failed: the carriage may still be in its bootloader.
    const std::string carriage = hasResetButton() ? "Sendral carriage" : "motor carriage";
    tsMessageBox("", "POWER CYCLE the " + carriage + " then\r\nturn the sewing machine back ON.", "OK");
    while (tsMessageBox("", "Have you power cycled the " + carriage + "?", "Yes,No") == "No") {
    }
    tsMessageBox("", "The program will now shut down.\r\nYou will need to re-start it.", "OK");
    programEnd::state.shutDownRequested = true;
}

void frmFWloader::browse(const char* filter) {
    const QString file =
        QFileDialog::getOpenFileName(this, displayText("Select File to Open"),
                                     platform::realPath(rvUpdate::updatesFolder()), displayText(filter));
    if (!file.isEmpty()) selectFirmwareFile(platform::programPath(file));
}

void frmFWloader::selectFirmwareFile(std::string_view path) {
    const std::string name = fileManager::getFileName(path);
    const bool isForMotor = name.find("TQ510") != std::string::npos;
    const std::size_t start = name.find(isForMotor ? "TQ510" : "TQ530");
    if (start == std::string::npos || (!isForMotor && !usbLink::editionHasDisplay())) return;
    const std::string question = std::string("The selected file will update the ") +
                                 (isForMotor ? "Motor" : "Display") +
                                 " firmware.  Are you sure you want to continue?";
    if (tsMessageBox("", question, "Yes,No") != "Yes") return;

    std::string& chosen = isForMotor ? files.motorFirmwareFile : files.displayFirmwareFile;
    chosen = name.substr(start);
    enableButtons(false);
    update(isForMotor ? Target::motor : Target::display, chosen);
    FT_VersonCheck();
    enableButtons(true);
}

void frmFWloader::update(Target target, const std::string& fileName) {
    lblUpdate->setText(displayText(target == Target::motor ? "Motor Driver Update" : "Display Update"));
    lblLineCount->clear();
    progressBar->reset();
    FTutils::FT_Download(target, fileName, *this);
    fraProgress->hide();
    lblVerdict->show();
}

void frmFWloader::enableButtons(bool areEnabled) {
    for (PictureButton* button : {btnAbout, btnMotor, btnDisplay, btnExit})
        button->setEnabled(areEnabled);
}

std::string frmFWloader::titleOfMessages() const {
    return storedText(windowTitle());
}

/// A file that is refused gets no further than its message.
void frmFWloader::showStatus(const std::string& status) {
    hasStartedBootloader = true;
    lblStatus->setText(displayText(status));
    lblVerdict->hide();
    fraProgress->show();
}

void frmFWloader::showLinesRemaining(int remaining, int all) {
    lblLineCount->setText(displayText(numbers::toText(remaining)));
    progressBar->setMaximum(all);
    progressBar->setValue(all - remaining);
}

void frmFWloader::showCarriageGuide() {
    if (hasResetButton())
        frmBTRXreset().showModal();
    else
        frmFWPush().showModal();
}

void rvUpdate::runFirmwareLoader() {
    if (!usbLink::hasMotor()) return;
    frmFWloader(frmFWloader::Mode::automatic).showModal();
    if (!programEnd::state.shutDownRequested) USBUtils::checkSliderId();
}

void rvUpdate::showFirmwareLoader() {
    frmFWloader loader(frmFWloader::Mode::byHand);
    loader.showModal();
    if (!usbLink::hasMotor() || programEnd::state.shutDownRequested) return;
    // The origin is the corner of the safe area: it stays unless the controller has started anew.
    if (loader.hasStartedBootloader)
        USBUtils::checkSliderId();
    else
        USBUtils::compareSliderId();
}
