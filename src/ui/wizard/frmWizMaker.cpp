/*
 * An editor for wizard pages: a list of the page files, the text of the open one, and above them a
 * panel that shows it laid out. Typing and loading both change the text, and each change lays the
 * panel out anew. openPage names the file that save writes; the document's modified mark decides
 * whether mayLeavePage must ask before another page is opened or the form closes.
 */
#include "ui/wizard/frmWizMaker.h"

#include "core/asking/messageBox.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/files.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "ui/wizard/WizManager.h"
#include "ui/wizard/WizPanel.h"

#include <QHBoxLayout>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QTextDocument>

frmWizMaker::frmWizMaker()
    : Form("frmWizMaker", "Wizard Pages"),
      lstPages(new QListWidget),
      txtPage(new QPlainTextEdit),
      panel(new WizPanel) {
    auto* page = new QVBoxLayout(this);
    page->addWidget(panel, 3);
    auto* bottom = new QHBoxLayout;
    bottom->addWidget(lstPages, 1);
    bottom->addWidget(txtPage, 3);
    auto* buttons = new QVBoxLayout;
    auto* btnSave = new PictureButton("Save");
    auto* btnClose = new PictureButton("Close");
    setLook(btnSave, "primary");
    buttons->addWidget(btnSave);
    buttons->addWidget(btnClose);
    buttons->addStretch();
    bottom->addLayout(buttons);
    page->addLayout(bottom, 2);
    setWindowState(Qt::WindowMaximized);

    // Goes through layOut rather than loadPage, so the page that WizManager has stored stays
    // untouched.
    connect(txtPage, &QPlainTextEdit::textChanged, this,
            [this] { WizManager::layOut(storedText(txtPage->toPlainText()), *panel); });
    connect(lstPages, &QListWidget::itemClicked, this, [this](const QListWidgetItem* item) {
        // Asks first, since open replaces the text. After "No", a click on the open page itself
        // reads it from its file again and drops the edits.
        if (mayLeavePage()) open(storedText(item->text()));
    });
    connect(btnSave, &PictureButton::clicked, this, &frmWizMaker::save);
    connect(btnClose, &PictureButton::clicked, this, &frmWizMaker::unload);
}

void frmWizMaker::onLoad() {
    // An empty page name gives just ".txt" in the pages' folder, from which the folder is taken.
    const std::string folder = fileManager::getFolder(WizManager::pageFile({}));
    text::forEachPiece(fileManager::getFilesByExtension(folder, "txt"), fileManager::listSeparator,
                       [this](std::string_view path) {
                           const std::string name = fileManager::getFileName(path);
                           lstPages->addItem(displayText(fileManager::stripExtension(name)));
                       });
    open(openPage);
}

void frmWizMaker::open(const std::string& page) {
    openPage = page;
    txtPage->setPlainText(displayText(fileManager::readTextFile(WizManager::pageFile(page))));
    // Loading is no edit; with the mark left on, mayLeavePage would ask about an untouched page.
    txtPage->document()->setModified(false);
    // Without a name, what is typed could not be saved.
    txtPage->setEnabled(!page.empty());
}

bool frmWizMaker::save() {
    // With no page open there is nothing to lose, so true lets the caller go on.
    if (openPage.empty()) return true;
    const std::string page = text::replaceAll(storedText(txtPage->toPlainText()), "\n", text::lineEnd);
    // As it stands: with one more line end at each saving it would grow.
    const bool isSaved = platform::writeFile(WizManager::pageFile(openPage), page);
    if (isSaved) txtPage->document()->setModified(false);
    if (!isSaved) TsUtilities::tsMessageBox("", "This page could not be saved.");
    return isSaved;
}

bool frmWizMaker::mayLeavePage() {
    if (!txtPage->document()->isModified()) return true;
    const std::string answer =
        TsUtilities::tsMessageBox("", "Do you wish to save this page?", "Yes,No,Cancel");
    // "Cancel" and a failed save both keep the page open with its text.
    return answer == "No" || (answer == "Yes" && save());
}

bool frmWizMaker::mayClose(Closer) {
    return mayLeavePage();
}
