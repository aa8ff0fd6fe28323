/*
 * Shows one folder as two lists, sub-folders and files, with buttons to go up or to another drive.
 * Each way to a folder ends in openFolder, which takes the path over if it exists and has
 * refreshFileList read the disk and fill both lists. The rows of the lists match the vectors of
 * names one to one, and both the taps and selectedFiles rely on that.
 */
#include "files/dialog/FolderPane.h"

#include "core/files/Defines.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/placeNames.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/PictureButton.h"
#include "ui/pictureFile.h"

#include <QListWidget>

#include <algorithm>

FolderPane::FolderPane(std::string_view title, const std::string& firstFolder) : Panel(title) {
    btnWays = add(new ButtonGrid(3));
    btnWays->add("Drive", "new-drive", [this] { chooseDrive(); })
        ->setObjectName(displayText(std::string(title) + " Drive"));
    btnWays
        ->add("Up", "up-level",
              [this] { openFolder(fileManager::getFolder(path.substr(0, path.size() - 1))); })
        ->setObjectName(displayText(std::string(title) + " Up"));
    lblDrive = add(new FittedLabel);
    lblNothing = addNote("");
    lstFolders = add(new QListWidget);
    lstFiles = add(new QListWidget);
    lstFiles->setSelectionMode(QAbstractItemView::MultiSelection);
    // Queued, because openFolder clears the very list that sends the signal; it has to be done
    // with the click first. The row counts in the vector of names, not in the shown text.
    connect(
        lstFolders, &QListWidget::clicked, this,
        [this](const QModelIndex& entry) { openFolder(path + folders.at(entry.row()) + '\\'); },
        Qt::QueuedConnection);
    // Comes last, since it fills the labels, lists and buttons made above.
    openFolder(firstFolder);
}

// A folder that is not there leaves the pane where it was, but its contents are read afresh all
// the same. The path has to end with a backslash, for names are put right behind it.
void FolderPane::openFolder(const std::string& newPath) {
    if (fileManager::folderExists(newPath)) path = newPath;
    refreshFileList();
}

void FolderPane::refreshFileList() {
    auto contents = fileManager::getFolderContents(path);
    folders = std::move(contents.folders);
    files = std::move(contents.files);
    // Bitmaps are left out before the list is filled, so that row and index stay the same.
    std::erase_if(files, [](const std::string& name) {
        return text::equalIgnoringCase(fileManager::getExtension(name), "bmp");
    });

    const QIcon folderPicture = sharedIcon(pictureFile("Folder"));
    lstFolders->clear();
    for (const std::string& name : folders)
        new QListWidgetItem(folderPicture, displayText(name), lstFolders);
    lstFiles->clear();
    for (const std::string& name : files)
        lstFiles->addItem(displayText(name));
    updateListVisibility();
    lblDrive->setText(displayText(platform::withPlaceNames(path)));
    // Button 1 is "Up", the second one added. "C:\" has one backslash and nothing above it;
    // "C:\A\" has two.
    btnWays->button(1)->setEnabled(std::ranges::count(path, '\\') > 1);
}

void FolderPane::showFiles(bool areShown) {
    areFilesShown = areShown;
    updateListVisibility();
}

void FolderPane::updateListVisibility() {
    const bool hasFiles = areFilesShown && !files.empty();
    lstFiles->setVisible(hasFiles);
    lstFolders->setVisible(!folders.empty());
    // The note stands in only when both lists are hidden. Its text tells an empty folder from one
    // whose files are just not shown.
    lblNothing->setVisible(!hasFiles && folders.empty());
    lblNothing->setText(displayText(files.empty() ? "This folder is empty." : "This folder has files only."));
}

std::vector<std::string> FolderPane::selectedFiles() const {
    std::vector<std::string> selected;
    for (int row = 0; row < lstFiles->count(); ++row)
        if (lstFiles->item(row)->isSelected()) selected.push_back(files[row]);
    return selected;
}

void FolderPane::chooseDrive() {
    std::vector<platform::Place> places = platform::drivePlaces(platform::drives());
    places.insert(places.begin(), {Defines::installed(R"(Patterns\)"), "Patterns"});
    // These views point into the places, so they are taken only after the insertion, which moves
    // the strings about.
    std::vector<std::string_view> names;
    names.reserve(places.size());
    for (const platform::Place& place : places)
        names.push_back(place.name);
    const auto chosen = std::ranges::find(places, Utils::showChoiceDialog(text::join(names, ","), "Drive"),
                                          &platform::Place::name);
    // An answer that is not the name of a place changes nothing.
    if (chosen != places.end()) openFolder(chosen->folder);
}
