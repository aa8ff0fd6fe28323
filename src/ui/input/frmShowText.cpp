/*
 * Shows text in a read-only editor that fills three quarters of the screen each way. After
 * editFile() the text can be changed, and onUnload() writes it to that file.
 */
#include "ui/input/frmShowText.h"

#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QPlainTextEdit>
#include <QScreen>
#include <QVBoxLayout>

frmShowText::frmShowText(std::string_view caption)
    : Form("frmShowText", caption), txtShow(new QPlainTextEdit) {
    txtShow->setReadOnly(true);
    auto* page = new QVBoxLayout(this);
    page->addWidget(txtShow);
    auto* btnOK = new PictureButton("OK");
    setLook(btnOK, "primary");
    connect(btnOK, &PictureButton::clicked, this, &frmShowText::unload);
    page->addLayout(answerRow({btnOK}));
    resize(screen()->availableSize() * 3 / 4);
}

void frmShowText::loadText(std::string_view text) {
    // Setting the text also clears the document's modified mark, so later only edits count as
    // changes.
    txtShow->setPlainText(displayText(text));
}

void frmShowText::editFile(std::string path) {
    editedFile = std::move(path);
    txtShow->setReadOnly(false);
}

void frmShowText::onUnload() {
    // Without a file, or without an edit, nothing is written.
    if (editedFile.empty() || !txtShow->document()->isModified()) return;
    fileManager::writeTextFile(
        editedFile, text::replaceAll(storedText(txtShow->toPlainText().trimmed()), "\n", text::lineEnd));
}
