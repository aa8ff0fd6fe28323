#include "files/dialog/frmFileAccess.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "files/dialog/copyBuffer.h"
#include "files/dialog/FileGrid.h"
#include "files/dialog/frmBatchFilters.h"
#include "files/dialog/frmFileCopy.h"
#include "files/dialog/newFolder.h"
#include "files/dialog/PathBar.h"
#include "help/panel/HelpPanel.h"
#include "pattern/files/exportText.h"
#include "platform/files.h"
#include "platform/placeNames.h"
#include "ui/dialogLayout.h"
#include "ui/ImageLoader.h"
#include "ui/input/frmKeyBoard.h"
#include "ui/launchers.h"
#include "ui/messages/frmProgress.h"
#include "ui/MonitorManager.h"
#include "ui/touchStyle.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QLineEdit>

#include <algorithm>
#include <array>

namespace {

using Bar = DialogRules::Bar;
using Job = DialogRules::Job;

// Larger it would only be farther to reach.
constexpr QSize largestDialog(1500, 960);
constexpr int folderButtonWidth = 152;
constexpr int lowestFolderButton = 64;
constexpr int highestFolderButton = 96;

// Of the folder buttons.
constexpr std::array folderKeys{"BLOCK", "CONTINUOUSLINE", "BORDERSETS", "PATTERNS", "TRIANGLE"};
constexpr std::array folderPictures{"block", "continuous-line", "bordersets", "patterns", "triangle"};

constexpr std::string_view listSeparator = "####";

const QString howToOpenFolders = QStringLiteral("Tap a folder twice, quickly, to open it.");

void tell(const std::string& message) {
    TsUtilities::tsMessageBox("", message, "OK");
}

bool isYes(const std::string& question, const std::string& title = {}) {
    return TsUtilities::tsMessageBox(title, question, "Yes,No") == "Yes";
}

template <typename Job>
void withProgress(std::string_view work, Job job) {
    frmProgress progress(work);
    job([&progress](int done, int all) { return progress.goOn(done, all); });
}

struct JobLook {
    std::string_view caption, picture;
};
JobLook lookOf(Job job) {
    switch (job) {
        case Job::save:
            return {"Save", "save"};
        case Job::importFiles:
            return {"Import", "import"};
        case Job::exportFile:
            return {"Export", "export"};
        case Job::locate:
            return {"OK", R"(MsgBoxImages\OK)"};
        default:
            return {"Open", "open"};
    }
}

bool isSameFolder(std::string_view a, std::string_view b) {
    return text::equalIgnoringCase(fileManager::addBackslash(a), fileManager::addBackslash(b));
}

/// One line high, with its picture before the caption.
void makeLow(PictureButton* button) {
    button->setFixedSize(button->sizeHint().width() + 36, flatButton);
}

/// Whether a file of that name could be found again. Whoever saves takes "cancel" for no answer, so that the
/// design would be in no file and nobody told.
bool canBeFileName(std::string_view name) {
    return !name.empty() && name.find_first_of("\\/:*?\"<>|") == std::string_view::npos &&
           !name.starts_with('.') && fileManager::checkCancel(name) == "OK";
}

}  // namespace

frmFileAccess::frmFileAccess()
    : Form("frmFileAccess"),
      rules(DialogRules::of(fileDialog::state.fileDialogMode)),
      wantsSeveral(fileDialog::state.fileDialogMode == fileDialog::readPatterns),
      pathBar(new PathBar(this)),
      picFiles(new FileGrid(list, rules.cells, this)),
      lblPageNo(new QLabel(this)),
      lblFileTypes(new QLabel(this)),
      txtFileName(new QLineEdit(this)) {
    auto& state = fileDialog::state;
    // Whoever looks at the mode later wants to know only that a pattern was read.
    if (wantsSeveral || state.fileDialogMode == fileDialog::readPatternAtHome)
        state.fileDialogMode = fileDialog::readPattern;
    state.fileDialogResult.clear();
    state.multiFileSelection.clear();
    state.locatedFolder.clear();
    if (rules.choosesTypes()) state.fileTypeFilter = text::replaceAll(rules.types(), " ", ",");
    list.fileTypes = rules.types();
    list.listsEveryFile = rules.job == Job::locate;
    list.listsFolders = !rules.isLocked();

    setWindowTitle(displayText(rules.title));
    auto* page = new QVBoxLayout(this);
    page->addLayout(makePathRow());
    if (!state.fileDialogMessage.empty()) {
        auto* lblMessage = new QLabel(displayText(state.fileDialogMessage));
        lblMessage->setWordWrap(true);
        setLook(lblMessage, "heading");
        page->addWidget(lblMessage);
    }
    page->addLayout(makeListRow(), 1);
    page->addLayout(makeToolRow());
    page->addLayout(makeNameRow());
    resize(MonitorManager::room(*this).size().boundedTo(largestDialog));
}

QBoxLayout* frmFileAccess::makePathRow() {
    const bool isFree = !rules.isLocked() && rules.bar != Bar::onlyUp;
    ImageLoader::loadPic(*btnFolderUp, "up-level");
    ImageLoader::loadPic(*btnNewFolder, "new-folder");
    ImageLoader::loadPic(*btnSelectDrive, "new-drive");
    for (PictureButton* button : {btnFolderUp, btnNewFolder, btnSelectDrive})
        makeLow(button);
    btnFolderUp->setVisible(!rules.isLocked());
    btnNewFolder->setVisible(rules.bar == Bar::patterns || rules.bar == Bar::quilts);
    btnSelectDrive->setVisible(isFree);
    pathBar->setEnabled(isFree);
    connect(btnFolderUp, &PictureButton::clicked, this, &frmFileAccess::moveUpaFolder);
    connect(btnNewFolder, &PictureButton::clicked, this, &frmFileAccess::makeNewFolder);
    connect(btnSelectDrive, &PictureButton::clicked, this, &frmFileAccess::chooseDrive);
    connect(pathBar, &PathBar::chosen, this, &frmFileAccess::openFirstPage);
    auto* row = new QHBoxLayout;
    row->addWidget(btnFolderUp);
    row->addWidget(pathBar, 1);
    row->addWidget(btnNewFolder);
    row->addWidget(btnSelectDrive);
    return row;
}

QBoxLayout* frmFileAccess::makeListRow() {
    ImageLoader::loadPic(*btnScroll[0], "up");
    ImageLoader::loadPic(*btnScroll[1], "down");
    lblPageNo->setObjectName(QStringLiteral("lblPageNo"));
    lblPageNo->setAlignment(Qt::AlignCenter);
    btnScroll.on(&PictureButton::clicked, [this](int index) { picFiles->turnPage(index == 0 ? -1 : 1); });
    connect(picFiles, &FileGrid::pageChanged, this, &frmFileAccess::showPageNo);
    connect(picFiles, &FileGrid::tapped, this, &frmFileAccess::nameSelection);
    connect(picFiles, &FileGrid::folderTapped, this, [this] {
        lblFileTypes->setText(howToOpenFolders);
        lblFileTypes->show();
    });
    connect(picFiles, &FileGrid::doubleTapped, this, &frmFileAccess::take);
    auto* pages = new QVBoxLayout;
    pages->addWidget(btnScroll[0], 1);
    pages->addWidget(lblPageNo);
    pages->addWidget(btnScroll[1], 1);
    auto* row = new QHBoxLayout;
    row->addLayout(makeFolderButtons());
    row->addWidget(picFiles, 1);
    row->addLayout(pages);
    return row;
}

QBoxLayout* frmFileAccess::makeFolderButtons() {
    auto* column = new QVBoxLayout;
    const auto add = [column](PictureButton* button) {
        button->setFixedWidth(folderButtonWidth);
        button->setMinimumHeight(lowestFolderButton);
        button->setMaximumHeight(highestFolderButton);
        column->addWidget(button, 1000);
    };
    for (int i = 0; i < optPatDirs.size(); ++i) {
        ImageLoader::loadPic(*optPatDirs[i], folderPictures[i]);
        optPatDirs[i]->setCheckable(true);
        optPatDirs[i]->setVisible(rules.bar == Bar::patterns);
        add(optPatDirs[i]);
    }
    const bool isQuilt = rules.start == "LASTQUILT";
    btnQuiltFolder->setText(isQuilt ? QStringLiteral("Quilts") : QStringLiteral("Borders"));
    ImageLoader::loadPic(*btnQuiltFolder, isQuilt ? "quilts" : "borderFolder");
    btnQuiltFolder->setVisible(rules.bar == Bar::quilts);
    add(btnQuiltFolder);
    column->addStretch();
    optPatDirs.on(&PictureButton::clicked,
                  [this](int index) { openFirstPage(fileManager::getPath(folderKeys[index])); });
    connect(btnQuiltFolder, &PictureButton::clicked, this,
            [this, isQuilt] { openFolder(fileManager::getPath(isQuilt ? "QUILTS" : rules.start)); });
    return column;
}

QBoxLayout* frmFileAccess::makeToolRow() {
    const bool hasTools = !rules.isLocked() && rules.bar != Bar::onlyUp && rules.job != Job::locate;
    auto* row = new QHBoxLayout;
    const auto add = [&](PictureButton* button, std::string_view picture, bool isShown) {
        ImageLoader::loadPic(*button, picture, true, true);
        button->setVisible(isShown);
        row->addWidget(button);
    };
    chkMulti->setCheckable(true);
    add(chkMulti, "multi-file", hasTools);
    add(btnCopy[3], "all_none", hasTools);
    add(btnCopy[0], "copy-file", hasTools);
    add(btnCopy[1], "cut-file", hasTools);
    add(btnCopy[2], "paste-file", hasTools);
    add(btnDelete, "delete-file", hasTools || rules.isLocked());
    add(btnFileCopyTool, "CopyTool", hasTools);
    add(btnFileTypes, R"(ieExtensions\fileTypes)", rules.choosesTypes());
    row->addWidget(lblFileTypes, 1);
    row->addStretch();
    row->addWidget(btnShowAll);
    btnShowAll->setMinimumSize(folderButtonWidth, lowestFolderButton);
    lblFileTypes->setWordWrap(true);
    lblFileTypes->setObjectName(QStringLiteral("lblFileTypes"));
    setLook(lblFileTypes, "hint");

    connect(chkMulti, &PictureButton::clicked, this, &frmFileAccess::setMultiSelect);
    connect(btnCopy[0], &PictureButton::clicked, this, [this] { copyOrCut(false); });
    connect(btnCopy[1], &PictureButton::clicked, this, [this] { copyOrCut(true); });
    connect(btnCopy[2], &PictureButton::clicked, this, [this] {
        withProgress("Pasting",
                     [this](const auto& goOn) { copyBuffer::pasteInto(list.currentFolder(), goOn); });
        openFolder(list.currentFolder());
    });
    connect(btnCopy[3], &PictureButton::clicked, this, [this] {
        list.selectAllOrNone();
        showSelection();
    });
    connect(btnDelete, &PictureButton::clicked, this,
            rules.isLocked() ? &frmFileAccess::deleteDusker : &frmFileAccess::deleteSelection);
    connect(btnFileCopyTool, &PictureButton::clicked, this, [this] {
        frmFileCopy().showModal();
        openFolder(list.currentFolder());
    });
    connect(btnFileTypes, &PictureButton::clicked, this, &frmFileAccess::chooseFileTypes);
    connect(btnShowAll, &PictureButton::clicked, this, [this] { updateDisp(""); });
    const bool selectsSeveral = rules.job == Job::importFiles;
    chkMulti->setChecked(selectsSeveral);
    setMultiSelect(selectsSeveral);
    return row;
}

QBoxLayout* frmFileAccess::makeNameRow() {
    auto* lblSaveTo = new QLabel(QStringLiteral("File Name ->"), this);
    lblSaveTo->setVisible(rules.isSaving());
    txtFileName->setVisible(rules.job != Job::locate);
    txtFileName->installEventFilter(this);
    chkFilter->setVisible(rules.job != Job::locate);
    chkFilter->setCheckable(true);
    chkFilter->setChecked(filterOn);
    btnCancel->setVisible(rules.job != Job::locate);
    const JobLook look = lookOf(rules.job);
    btnOK->setText(displayText(look.caption));
    setLook(btnOK, "primary");
    ImageLoader::loadPic(*chkFilter, "file-filtering");
    ImageLoader::loadPic(*btnCancel, "cancel_1");
    ImageLoader::loadPic(*btnOK, look.picture);
    for (PictureButton* button : {chkFilter, btnCancel, btnOK})
        makeLow(button);
    connect(chkFilter, &PictureButton::clicked, this, &frmFileAccess::switchFiltering);
    connect(btnCancel, &PictureButton::clicked, this, &frmFileAccess::close);
    connect(btnOK, &PictureButton::clicked, this, &frmFileAccess::runOkAction);
    auto* row = new QHBoxLayout;
    row->addWidget(lblSaveTo);
    row->addWidget(txtFileName, 1);
    row->addStretch();
    row->addWidget(chkFilter);
    row->addWidget(btnCancel);
    row->addWidget(btnOK);
    return row;
}

void frmFileAccess::onLoad() {
    const auto& state = fileDialog::state;
    const bool canBeForced = rules.start == "LASTPATTERN";
    openFolder(canBeForced && !state.initDirForce.empty() ? state.initDirForce : rules.startFolder());
    txtFileName->setFocus();  // with a keyboard, a few letters and Return open a file
    if (HelpPanel::manager) (new HelpPanel(this, "FILEACCESS"))->init();
}

bool frmFileAccess::mayClose(Closer closer) {
    if (closer == Closer::person) {
        fileDialog::state.fileDialogResult.clear();
        fileDialog::state.multiFileSelection.clear();
    }
    return true;
}

void frmFileAccess::onUnload() {
    fileDialog::state.initDirForce.clear();
}

void frmFileAccess::showFileTypes() {
    // Where a folder is looked for, nothing else stands there.
    if (rules.job == Job::locate) return lblFileTypes->setText(howToOpenFolders);
    const std::string& types = rules.choosesTypes() ? fileDialog::state.fileTypeFilter : list.fileTypes;
    const auto count = std::ranges::count(types, ',') + 1;
    const std::string meaning = rules.job == Job::exportFile && count > 1
                                    ? numbers::toText(count) + " files, one for each type:  "
                                    : "File Type:  ";
    lblFileTypes->setText(displayText(meaning + text::replaceAll(types, ",", "  ")));
    lblFileTypes->setVisible(list.fileNameFilter.empty() && !rules.isLocked());
}

void frmFileAccess::showPageNo() {
    const int pages = list.pageCount();
    lblPageNo->setText(displayText(numbers::toText(list.currentPage + 1) + " - " + numbers::toText(pages)));
    for (PictureButton* button : btnScroll)
        button->setEnabled(pages > 1);
}

// Folders

void frmFileAccess::openFolder(const std::string& folder) {
    list.openFolder(folder);
    picFiles->showList();
    if (rules.bar != Bar::onlyUp) pathBar->showFolder(list.currentFolder());
    markFolderButton();
    // Whoever sews edge to edge finds all that fits in that folder.
    const bool isDrive = list.currentFolder().size() <= 3;
    btnFolderUp->setEnabled(!isDrive &&
                            !isSameFolder(list.currentFolder(), fileManager::getPath("Edge-to-Edge")));
    // Nothing is selected any more. What a file will be saved as stays.
    if (!rules.isSaving()) setFileName(list.fileNameFilter);
    // The two share one place, so that the buttons beside them stay on the screen.
    showFileTypes();
    btnShowAll->setVisible(!list.fileNameFilter.empty());
    const QString start = displayText(list.fileNameFilter).left(8);
    btnShowAll->setText(QStringLiteral("Only \"%1...\": Show All").arg(start));
}

void frmFileAccess::openFirstPage(const std::string& folder) {
    list.currentPage = 0;
    openFolder(folder);
    clearFileName();
}

void frmFileAccess::markFolderButton() {
    for (int i = 0; i < optPatDirs.size(); ++i)
        optPatDirs[i]->setChecked(isSameFolder(list.currentFolder(), fileManager::getPath(folderKeys[i])));
}

void frmFileAccess::moveUpaFolder() {
    std::string folder = list.currentFolder();
    folder.pop_back();
    openFolder(fileManager::addBackslash(fileManager::getFolder(folder)));
    clearFileName();
}

void frmFileAccess::makeNewFolder() {
    createNamedFolder(list.currentFolder(), TsUtilities::tsMessageBox("Create New Folder", "", "OK,Cancel",
                                                                      "Enter the new folder name."));
    openFolder(list.currentFolder());
}

void frmFileAccess::chooseDrive() {
    const std::vector<platform::Place> drives = platform::drivePlaces(platform::drives());
    std::vector<std::string_view> names;
    names.reserve(drives.size());
    for (const platform::Place& drive : drives)
        names.push_back(drive.name);
    const std::string name = Utils::showChoiceDialog(text::join(names, ","), "Drive");
    const auto chosen = std::ranges::find(drives, name, &platform::Place::name);
    if (chosen == drives.end()) return;
    openFolder(chosen->folder);
    clearFileName();
}

void frmFileAccess::chooseFileTypes() {
    frmBatchFilters().showModal();
    list.fileTypes = text::replaceAll(fileDialog::state.fileTypeFilter, ",", " ");
    list.currentPage = 0;
    openFolder(list.currentFolder());
}

// Files

bool frmFileAccess::checkSelection() {
    const bool isAny = !list.selectedPaths().empty();
    if (!isAny) tell("No files have been selected.");
    return isAny;
}

void frmFileAccess::copyOrCut(bool isCut) {
    if (!checkSelection()) return;
    if (isCut && !isYes("Are you sure you want to cut these files?")) return;
    withProgress(isCut ? "Cutting" : "Copying", [&](const auto& goOn) {
        (isCut ? copyBuffer::cut : copyBuffer::copy)(list.selectedPaths(), goOn);
    });
    openFolder(list.currentFolder());
}

void frmFileAccess::deleteSelection() {
    if (!checkSelection()) return;
    if (!isYes("Are you sure you want to DELETE these files?\r\nThey will be PERMANENTLY removed.")) return;
    withProgress("Deleting",
                 [this](const auto& goOn) { copyBuffer::deleteFiles(list.selectedPaths(), goOn); });
    openFolder(list.currentFolder());
}

void frmFileAccess::deleteDusker() {
    const std::string design = rules.completed(list.currentFolder() + fileName());
    if (!fileManager::fileExists(design)) return tell("No file has been selected.");
    if (!isYes("Are you sure you want to DELETE this file?\r\nIt will be PERMANENTLY removed.")) return;
    if (fileManager::deleteFile(design))
        fileManager::deleteFile(fileManager::removeExtension(design, "dsk") + ".bmp");
    setFileName("");
    openFolder(list.currentFolder());
}

void frmFileAccess::setMultiSelect(bool several) {
    list.multiSelect = several;
    btnCopy[3]->setEnabled(several);
    if (!several) list.clearSelection();
    showSelection();
}

void frmFileAccess::showSelection() {
    picFiles->update();
    // What a file will be saved as stays until the user taps another name.
    if (!rules.isSaving()) nameSelection();
}

// Names

std::string frmFileAccess::fileName() const {
    return std::string(text::trim(storedText(txtFileName->text())));
}

void frmFileAccess::setFileName(std::string_view name) {
    txtFileName->setText(displayText(name));
}

void frmFileAccess::nameSelection() {
    const int index = list.lastSelected();
    setFileName(index < 0 ? std::string() : list.nameOf(index));
}

void frmFileAccess::clearFileName() {
    if (!filterOn) setFileName("");
}

bool frmFileAccess::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() == QEvent::MouseButtonRelease) openKeyboard();
    return Form::eventFilter(watched, event);
}

void frmFileAccess::openKeyboard() {
    const std::string name = fileName();
    const std::string ending = fileManager::getExtension(name);
    const bool isType = !ending.empty() && list.isListed(ending);
    const std::string start = name.substr(0, isType ? name.size() - ending.size() - 1 : name.size());
    frmKeyBoard::LiveFilter whileTyping;
    if (filterOn) whileTyping = [this](const std::string& typed) { updateDisp(typed); };
    frmKeyBoard keyboard(start, "", whileTyping);
    keyboard.showModal();
    setFileName(keyboard.keyboardText);
    // Without a text in the box nothing would tell why files are missing.
    if (keyboard.keyboardText.empty()) return updateDisp("");
    if (!filterOn) runOkAction();
}

void frmFileAccess::updateDisp(const std::string& lookFor) {
    if (list.fileNameFilter == lookFor) return;
    list.fileNameFilter = lookFor;
    list.currentPage = 0;
    openFolder(list.currentFolder());
}

void frmFileAccess::switchFiltering() {
    filterOn = chkFilter->isChecked();
    updateDisp(filterOn ? fileName() : "");
    if (filterOn) openKeyboard();
}

// Choosing

void frmFileAccess::take(int index) {
    if (!list.isFile(index)) {
        list.currentPage = 0;
        return openFolder(list.pathOf(index));
    }
    list.select(index);
    picFiles->update();
    nameSelection();
    runOkAction();
}

void frmFileAccess::collectSelection() {
    fileDialog::state.multiFileSelection = text::join(list.selectedPaths(), listSeparator);
}

void frmFileAccess::runOkAction() {
    if (rules.job == Job::importFiles) return runBatchImport();
    const bool hasSeveral = !rules.isSaving() && list.multiSelect && list.selectedPaths().size() > 1;
    if (hasSeveral && !wantsSeveral) return tell("Only one file can be opened at a time.");
    if (hasSeveral) {
        collectSelection();
        unload();
        return;
    }
    const std::string path = chosenPath();
    if (path.empty()) return;
    if (wantsSeveral) {
        fileDialog::state.multiFileSelection = path;
        unload();
        return;
    }
    const bool isExport = rules.job == Job::exportFile;
    const bool namesFormat = isExport && Export::isExportFormat(fileManager::getExtension(path));
    if (isExport && !namesFormat && fileDialog::state.fileTypeFilter.empty())
        return tell("Please select the Export file type(s) using the 'File Types' button.");
    // Where the program has sent the user, he does not look for his next file.
    if (rules.remembersFolder && fileDialog::state.initDirForce.empty())
        fileManager::setPath(rules.start, fileManager::getFolderNoSlash(path));
    if (!rules.isLocked() && !namesFormat) fileManager::savePathsFile();
    if (rules.job == Job::locate) fileDialog::state.locatedFolder = list.currentFolder();
    fileDialog::state.fileDialogResult = path;
    unload();
}

std::string frmFileAccess::chosenPath() {
    const std::string name = fileName();
    std::string path = rules.completed(list.currentFolder() + name);
    if (rules.job == Job::locate || (rules.isSaving() && canBeFileName(name))) return path;
    if (rules.isSaving() && !name.empty()) {
        tell("This cannot be the name of a file:\r\n" + name);
        return {};
    }
    path = rules.isSaving() ? "" : fileToRead(name);
    if (path.empty()) tell("No file has been selected.");
    return path;
}

std::string frmFileAccess::fileToRead(const std::string& name) const {
    const int selected = list.lastSelected();
    if (selected >= 0 && (name.empty() || name == text::trim(list.nameOf(selected))))
        return list.currentFolder() + list.nameOf(selected);
    if (name.empty()) return {};
    std::string path = rules.completed(list.currentFolder() + name);
    if (fileManager::fileExists(path)) return path;
    // Typed without its extension, or only as far as it takes to tell the file from all others.
    const int found = list.findFile(name);
    return found < 0 ? std::string() : list.pathOf(found);
}

void frmFileAccess::runBatchImport() {
    collectSelection();
    if (list.selectedPaths().empty()) fileDialog::state.multiFileSelection = fileToRead(fileName());
    if (fileDialog::state.multiFileSelection.empty()) {
        tell("The are no selected files to import.");
        fileManager::savePathsFile();
        unload();
        return;
    }
    fileDialog::windows.batchImport();
    fileDialog::state.fileDialogResult = "cancel";
    if (!isYes("Would you like to import more patterns?", "Batch Import Done")) unload();
}
