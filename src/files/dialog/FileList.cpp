/*
 * Reads one folder into a list, sub-folders first and files after them, and answers by index into
 * that list for names, pages, selection and thumbnails. openFolder settles the path, clears the
 * selection and has the list rebuilt, so an index holds only until it is called again. The same
 * pass gathers the names of the bitmaps, which tell later which files have a thumbnail without
 * another look at the disk.
 */
#include "files/dialog/FileList.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <algorithm>
#include <array>

namespace {

// The border designer writes it for itself, among the borders of the quilter.
constexpr std::string_view borderAtWork = "WORKINGBORDERDESIGN.kbd";

std::string lowerExtension(std::string_view name) {
    return text::lowerCase(fileManager::getExtension(name));
}

// A Dusker design shares its name with its picture; all others keep their whole name in that of the picture.
std::string thumbnailName(std::string_view name) {
    constexpr std::array withThumbnail{"kpf", "qlt", "kbd", "zpf", "kfb"};
    const std::string extension = lowerExtension(name);
    // Only the last three letters are exchanged: "rose.dsk" gives "rose.bmp", while "rose.kpf"
    // gives "rose.kpf.bmp" below.
    if (extension == "dsk") return std::string(name.substr(0, name.size() - 3)) + "bmp";
    const bool hasOne =
        std::find(withThumbnail.begin(), withThumbnail.end(), extension) != withThumbnail.end();
    return hasOne ? std::string(name) + ".bmp" : std::string();
}

/// The folder itself, or the nearest one above it that is still there.
std::string existingFolder(std::string_view path) {
    std::string folder(path);
    while (!fileManager::folderExists(folder)) {
        // The search starts before the closing backslash, or it would find that one again and
        // never get higher: "C:\A\B\" becomes "C:\A\".
        const auto slash = folder.find_last_of('\\', folder.size() - 2);
        if (folder.size() < 2 || slash == std::string::npos) return platform::installFolder();
        folder.resize(slash + 1);
    }
    return folder;
}

}  // namespace

// Folders

void FileList::openFolder(std::string_view path) {
    if (path.empty()) return;
    // Remembered folders are kept in capitals; people know them as they wrote them.
    const std::string found = existingFolder(fileManager::addBackslash(path));
    folder = fileManager::addBackslash(platform::programPath(platform::realPath(found)));
    // The selection holds indexes, which would mean other entries in the new list.
    selected.clear();
    buildFileList();
    currentPage = std::min(currentPage, pageCount() - 1);
}

void FileList::buildFileList() {
    list.clear();
    bitmaps.clear();
    auto contents = fileManager::getFolderContents(folder);
    list.reserve(contents.folders.size() + contents.files.size());
    if (!listsFolders) contents.folders.clear();
    for (std::string& name : contents.folders)
        list.push_back({std::move(name), true});
    for (std::string& name : contents.files) {
        const std::string extension = lowerExtension(name);
        // Noted before anything is filtered out, so that thumbnailOf also knows the pictures that
        // are not listed.
        if (extension == "bmp") bitmaps.insert(text::lowerCase(name));
        // A bitmap is a thumbnail if the name without ".bmp" is that of a type that has one:
        // "rose.kpf.bmp" is, "photo.bmp" is not.
        const bool isThumbnail =
            extension == "bmp" && !thumbnailName(name.substr(0, name.size() - 4)).empty();
        if ((isThumbnail || text::equalIgnoringCase(name, borderAtWork)) && !listsEveryFile) continue;
        if (isListed(extension) && text::startsWithIgnoringCase(name, fileNameFilter))
            list.push_back({std::move(name), false});
    }
}

bool FileList::isListed(std::string_view extension) const {
    if (listsEveryFile) return true;
    bool isOneOfThem = false;
    text::forEachPiece(fileTypes, " ", [&](std::string_view type) {
        // Doubled blanks give empty pieces; without the first test they would let in files that
        // have no extension.
        isOneOfThem |= !type.empty() && text::equalIgnoringCase(type, extension);
    });
    return isOneOfThem;
}

std::string FileList::nameOf(int index) const {
    const std::string& name = list[index].name;
    const auto extension = lowerExtension(name);
    return name.substr(0, name.size() - extension.size()) + extension;
}

// A full name up to the dot wins at once, whatever else begins alike. Otherwise the beginning must
// fit exactly one file: "ros" finds "rose.kpf", but gives -1 if "rosette.kpf" is there too.
int FileList::findFile(std::string_view name) const {
    int found = -1;
    int matches = 0;
    for (int i = 0; i < count(); ++i) {
        if (!isFile(i) || !text::startsWithIgnoringCase(list[i].name, name)) continue;
        if (list[i].name.find('.', name.size()) == name.size()) return i;
        found = i;
        ++matches;
    }
    return matches == 1 ? found : -1;
}

// Pages

int FileList::pageCount() const {
    // Rounded up: 13 entries at 6 a page make (13 + 5) / 6 = 3 pages. An empty folder still has
    // one, so pageBeside never divides by zero.
    return std::max(1, (count() + perPage - 1) / perPage);
}

void FileList::setCellsPerPage(int cells) {
    // Must be worked out with the old perPage. Page 2 of 6 cells starts at entry 12; with 4 cells
    // that entry is on page 12 / 4 = 3.
    const int seen = firstOfPage(currentPage);
    perPage = std::max(1, cells);
    currentPage = std::min(seen / perPage, pageCount() - 1);
}

int FileList::pageBeside(int steps) const {
    // The added page count keeps a step back from going below zero: from page 0 of 3, -1 gives (0
    // - 1 + 3) % 3 = 2.
    return (currentPage + steps + pageCount()) % pageCount();
}

// Selection

void FileList::select(int index) {
    if (!multiSelect) selected.clear();
    if (!isSelected(index)) selected.push_back(index);
}

void FileList::toggle(int index) {
    // Where only one file can be selected, a second tap leaves it selected.
    if (multiSelect && isSelected(index)) {
        std::erase(selected, index);
    } else {
        select(index);
    }
}

void FileList::selectAllOrNone() {
    std::vector<int> files;
    for (int i = 0; i < count(); ++i)
        if (isFile(i)) files.push_back(i);
    // Comparing the numbers is enough to tell that all files are selected, as long as no folder
    // gets into the selection.
    if (selected.size() == files.size()) files.clear();
    selected = std::move(files);
}

bool FileList::isSelected(int index) const {
    return std::find(selected.begin(), selected.end(), index) != selected.end();
}

std::vector<std::string> FileList::selectedPaths() const {
    std::vector<std::string> paths;
    paths.reserve(selected.size());
    for (const int index : selected)
        paths.push_back(pathOf(index));
    return paths;
}

// Thumbnails

std::string FileList::thumbnailOf(int index) const {
    const std::string name = thumbnailName(list[index].name);
    return bitmaps.contains(text::lowerCase(name)) ? folder + name : std::string();
}

bool FileList::isPattern(int index) const {
    return isFile(index) && lowerExtension(list[index].name) == "kpf";
}

void FileList::addThumbnail(int index) {
    // Spares reading the folder again after a thumbnail was saved. The key must be made as in
    // thumbnailOf, in lower case.
    bitmaps.insert(text::lowerCase(thumbnailName(list[index].name)));
}
