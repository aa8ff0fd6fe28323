// One side of the copy tool: a folder, the ways to those about it, and its files.
#pragma once

#include "ui/panel/Panel.h"

#include <string>
#include <vector>

class ButtonGrid;
class QListWidget;

class FolderPane : public Panel {
  public:
    FolderPane(std::string_view title, const std::string& firstFolder);

    /// With its backslash.
    const std::string& folder() const { return path; }
    void refreshFileList();
    void showFiles(bool areShown);

    /// Those of the destination are only there to be seen.
    QListWidget& fileList() const { return *lstFiles; }
    std::vector<std::string> selectedFiles() const;
    /// Has room for one more.
    ButtonGrid& buttons() const { return *btnWays; }

  private:
    void openFolder(const std::string& newPath);
    void chooseDrive();
    void updateListVisibility();

    std::string path;
    std::vector<std::string> folders, files;
    bool areFilesShown = true;
    QLabel *lblDrive, *lblNothing;
    ButtonGrid* btnWays;
    QListWidget *lstFolders, *lstFiles;
};
