// The dialog in which files and folders are chosen, for every kind of file and every screen.
// fileDialog::show() opens it (see core/asking/fileDialog.h).
#pragma once

#include "files/dialog/DialogRules.h"
#include "files/dialog/FileList.h"
#include "ui/controls.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

class FileGrid;
class PathBar;
class QBoxLayout;
class QLabel;
class QLineEdit;

class frmFileAccess : public Form {
  public:
    frmFileAccess();

  private:
    void onLoad() override;
    /// However the user closes it, nothing has been chosen.
    bool mayClose(Closer closer) override;
    void onUnload() override;
    bool eventFilter(QObject* watched, QEvent* event) override;

    // Making the page

    QBoxLayout* makePathRow();
    QBoxLayout* makeListRow();
    QBoxLayout* makeFolderButtons();
    QBoxLayout* makeToolRow();
    QBoxLayout* makeNameRow();
    void showFileTypes();
    void showPageNo();

    // Folders

    void openFolder(const std::string& folder);
    void openFirstPage(const std::string& folder);
    void markFolderButton();
    void moveUpaFolder();
    void makeNewFolder();
    void chooseDrive();
    void chooseFileTypes();

    // Files

    bool checkSelection();
    void copyOrCut(bool isCut);
    void deleteSelection();
    void deleteDusker();
    void setMultiSelect(bool several);
    void showSelection();

    // Names

    std::string fileName() const;
    void setFileName(std::string_view name);
    /// Puts the name of the selected file into the box, or of the last one selected.
    void nameSelection();
    void clearFileName();
    void openKeyboard();
    void updateDisp(const std::string& lookFor);
    void switchFiltering();

    // Choosing

    void take(int index);
    void runOkAction();
    void runBatchImport();
    /// The path of the name in the box; empty when it cannot be used, which the user has been told.
    std::string chosenPath();
    /// The selected file, or the one that is meant by another name in the box; empty when there is none.
    std::string fileToRead(const std::string& name) const;
    void collectSelection();

    const DialogRules& rules;
    const bool wantsSeveral;
    FileList list;
    bool filterOn = true;

    PathBar* pathBar;
    PictureButton* btnFolderUp = new PictureButton("Up", this);
    PictureButton* btnNewFolder = new PictureButton("New Folder", this);
    PictureButton* btnSelectDrive = new PictureButton("Drive", this);
    ControlArray<PictureButton> optPatDirs{
        {"Block", "Continuous Line", "Border Sets", "Patterns", "Triangle"}, this};
    PictureButton* btnQuiltFolder = new PictureButton({}, this);
    FileGrid* picFiles;
    ControlArray<PictureButton> btnScroll{{"", ""}, this};
    QLabel* lblPageNo;
    PictureButton* chkMulti = new PictureButton("Multi", this);
    ControlArray<PictureButton> btnCopy{{"Copy", "Cut", "Paste", "All / None"}, this};
    PictureButton* btnDelete = new PictureButton("Delete", this);
    PictureButton* btnFileTypes = new PictureButton("File Types", this);
    PictureButton* btnFileCopyTool = new PictureButton("Copy Tool", this);
    QLabel* lblFileTypes;
    PictureButton* btnShowAll = new PictureButton({}, this);
    QLineEdit* txtFileName;
    PictureButton* chkFilter = new PictureButton("File Filtering", this);
    PictureButton* btnCancel = new PictureButton("Cancel", this);
    PictureButton* btnOK = new PictureButton({}, this);
};
