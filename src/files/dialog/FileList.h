// The folder that the file dialog shows: its sub-folders, then its files, in pages, and which of the files
// are selected. Entries are counted from 0 through all pages.
#pragma once

#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

class FileList {
  public:
    struct Entry {
        std::string name;
        bool isFolder = false;
    };

    // What is listed. Changes show when the folder is opened again.

    /// Extensions with blanks between them.
    std::string fileTypes;
    /// Also those of any other type.
    bool listsEveryFile = false;
    bool listsFolders = true;
    bool isListed(std::string_view extension) const;
    /// What their names begin with, in any case.
    std::string fileNameFilter;

    /// Reads a folder, and keeps the page if there is one of that number. Nothing is selected then. Of a
    /// folder that has gone, the nearest one above it is shown.
    void openFolder(std::string_view path);

    /// With its backslash, spelled as on the disk.
    const std::string& currentFolder() const { return folder; }
    const std::vector<Entry>& entries() const { return list; }
    std::string pathOf(int index) const { return folder + list[index].name; }
    /// The name with its extension in lower case: the program goes by that when it tells files apart.
    std::string nameOf(int index) const;
    bool isFile(int index) const { return index >= 0 && index < count() && !list[index].isFolder; }
    /// The file meant by a name without its extension, or by the beginning of one that only it has; else -1.
    int findFile(std::string_view name) const;

    // Pages

    int currentPage = 0;
    int pageCount() const;
    int firstOfPage(int page) const { return page * perPage; }
    int cellsPerPage() const { return perPage; }
    /// The first entry that was seen stays in sight.
    void setCellsPerPage(int cells);
    /// Goes on or back, and from the last page to the first.
    int pageBeside(int steps) const;

    // Selection

    /// Whether several files can be selected.
    bool multiSelect = false;
    void select(int index);
    /// Adds a file to the selection, or takes it out where several can be selected.
    void toggle(int index);
    void selectAllOrNone();
    void clearSelection() { selected.clear(); }
    bool isSelected(int index) const;
    /// -1 when none is selected.
    int lastSelected() const { return selected.empty() ? -1 : selected.back(); }
    /// In the order in which they were selected.
    std::vector<std::string> selectedPaths() const;

    // Thumbnails

    /// The full path of the picture that lies beside a file; empty when there is none.
    std::string thumbnailOf(int index) const;
    /// Whether it is one that the program can draw.
    bool isPattern(int index) const;
    void addThumbnail(int index);

  private:
    int count() const { return static_cast<int>(list.size()); }
    void buildFileList();

    std::string folder;
    std::vector<Entry> list;
    std::unordered_set<std::string> bitmaps;  // the names of those in the folder, in lower case
    std::vector<int> selected;
    int perPage = 1;
};
