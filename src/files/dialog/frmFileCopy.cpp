#include "files/dialog/frmFileCopy.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/developerSwitches.h"
#include "core/text/numbers.h"
#include "files/dialog/FileCopier.h"
#include "files/dialog/FolderPane.h"
#include "files/dialog/newFolder.h"
#include "platform/clock.h"
#include "platform/placeNames.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/ImageLoader.h"
#include "ui/input/frmShowText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QListWidget>
#include <QVBoxLayout>

using TsUtilities::tsMessageBox;

namespace {

/// The stick that was plugged in last, if there is one.
std::string firstSource() {
    const auto drives = platform::drivePlaces(platform::drives());
    return drives.size() > 1 ? drives.back().folder : Defines::installed(R"(Patterns\)");
}

void showHelp() {
    const std::string file = Defines::installed(R"(supt\auxfiles\copyhelp.txt)");
    frmShowText help("File Copier Help");
    help.loadText(fileManager::readTextFile(file));
    if (EnableHandler::getTrap("EDITFORMS")) help.editFile(file);
    help.showModal();
}

/// A line for each, as far as the screen has room.
std::string listed(const std::vector<std::string>& names) {
    constexpr std::ptrdiff_t mostNamed = 8;
    std::string lines;
    for (std::ptrdiff_t i = 0; i < std::min(std::ssize(names), mostNamed); ++i)
        lines += "\r\n" + names[i];
    if (std::ssize(names) > mostNamed)
        lines += "\r\nand " + numbers::toText(std::ssize(names) - mostNamed) + " more";
    return lines;
}

}  // namespace

frmFileCopy::frmFileCopy()
    : Form("frmFileCopy", "File Copier"),
      fraSource(new FolderPane("Source", firstSource())),
      fraDestination(new FolderPane("Destination", Defines::installed(R"(Patterns\)"))),
      radFilFol(new ChoiceGrid(2, {{"Files", ""}, {"Folders", ""}})),
      chkOverWrite(new Switch("Replace Existing Files")),
      lblStatus(new FittedLabel("hint")),
      btnStop(new PictureButton("Stop")) {
    fraDestination->fileList().setSelectionMode(QAbstractItemView::NoSelection);
    fraDestination->buttons().add("New Folder", "new-folder", [this] { makeNewFolder(); });
    radFilFol->setChosen(0);
    radFilFol->setFixedWidth(256);
    connect(radFilFol, &ChoiceGrid::chose, this, &frmFileCopy::updateListVisibility);

    auto* btnHelp = new PictureButton("Help");
    auto* btnCancel = new PictureButton("Cancel");
    auto* btnGo = new PictureButton("Go");
    setLook(btnGo, "primary");
    connect(btnHelp, &PictureButton::clicked, this, showHelp);
    connect(btnCancel, &PictureButton::clicked, this, &Form::unload);
    connect(btnGo, &PictureButton::clicked, this, &frmFileCopy::copy);
    connect(btnStop, &PictureButton::pressed, this, [this] { wantsToStop = true; });
    idleButtons = {btnHelp, btnCancel, btnGo};

    auto* sides = new QHBoxLayout;
    sides->setSpacing(24);
    sides->addWidget(fraSource, 1);
    sides->addWidget(fraDestination, 1);
    auto* foot = new QHBoxLayout;
    foot->setSpacing(16);
    foot->addWidget(radFilFol);
    foot->addWidget(chkOverWrite);
    foot->addWidget(lblStatus, 1);
    foot->addLayout(answerRow({btnHelp, btnCancel, btnStop, btnGo}));
    ImageLoader::loadPic(*btnGo, R"(MsgBoxImages\ok)");
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(sides, 1);
    page->addLayout(foot);
    setMinimumSize(1160, 740);
    btnStop->hide();
    updateListVisibility();
}

bool frmFileCopy::copiesFolders() const {
    return radFilFol->chosen() == 1;
}

void frmFileCopy::updateListVisibility() {
    for (FolderPane* side : {fraSource, fraDestination})
        side->showFiles(!copiesFolders());
    chkOverWrite->setVisible(copiesFolders());
    if (!copiesFolders()) chkOverWrite->setChecked(false);
    lblStatus->setText(displayText(copiesFolders() ? "" : "Touch the files to copy, on the left."));
}

bool frmFileCopy::mayCopy() const {
    if (!copiesFolders()) {
        const auto files = fraSource->selectedFiles();
        if (files.empty()) {
            tsMessageBox("", "First touch the files that you want to copy.", "OK");
            return false;
        }
        const auto replaced = FileCopier(fraSource->folder(), fraDestination->folder()).replacedBy(files);
        return tsMessageBox(
                   "",
                   "Are you CERTAIN you want to copy these files?" +
                       (replaced.empty() ? "" : "\r\n\r\nThese will be REPLACED:" + listed(replaced)),
                   "Yes,No") == "Yes";
    }
    return tsMessageBox("", "Are you CERTAIN you want to copy these folders?", "Yes,No") == "Yes" &&
           tsMessageBox("Pre-Copy Summary",
                        "Copy File Folder Summary\r\n=====================\r\n\r\n"
                        "You are about to copy the folder contents\r\n\r\nFROM: " +
                            fraSource->folder() + "\r\nTO:       " + fraDestination->folder() +
                            "\r\n\r\nWhich include all the source's sub-folders and files.\r\n\r\n"
                            "Existing files in the destination folders(s) that that have the same name\r\n" +
                            (chkOverWrite->isChecked() ? "as the source files will be REPLACED."
                                                       : "as the source files will NOT be replaced.") +
                            "\r\n\r\nTouch 'OK' if you wish to proceed.",
                        "OK,Cancel") == "OK";
}

void frmFileCopy::setCopying(bool isOn) {
    isCopying = isOn;
    wantsToStop = false;
    for (QWidget* control :
         std::initializer_list<QWidget*>{fraSource, fraDestination, radFilFol, chkOverWrite})
        control->setEnabled(!isOn);
    for (QWidget* button : idleButtons)
        button->setVisible(!isOn);
    btnStop->setVisible(isOn);
}

bool frmFileCopy::mayClose(Closer) {
    wantsToStop = true;
    return !isCopying;
}

void frmFileCopy::copy() {
    if (!mayCopy()) return;
    FileCopier copier(fraSource->folder(), fraDestination->folder());
    copier.goOn = [this](const std::string& status) {
        lblStatus->setText(displayText(status));
        platform::sleep(1);  // the moment in which Stop is heard
        return !wantsToStop;
    };
    setCopying(true);
    using enum FileCopier::Existing;
    copiesFolders() ? copier.copyFolders(chkOverWrite->isChecked() ? areReplaced : stay)
                    : copier.copySelectedFiles(fraSource->selectedFiles());
    setCopying(false);
    fraSource->refreshFileList();
    fraDestination->refreshFileList();
    lblStatus->setText(displayText(copier.wasStopped ? "Stopped" : copier.failed.empty() ? "Done" : ""));
    if (!copier.failed.empty()) tsMessageBox("", "These could not be copied:" + listed(copier.failed), "OK");
}

void frmFileCopy::makeNewFolder() {
    createNamedFolder(fraDestination->folder(), tsMessageBox("Enter the new folder name", "", "OK,Cancel"));
    fraDestination->refreshFileList();
}
