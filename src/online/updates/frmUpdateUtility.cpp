#include "online/updates/frmUpdateUtility.h"

#include "core/files/fileManager.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QPlainTextEdit>
#include <QVBoxLayout>

frmUpdateUtility::frmUpdateUtility()
    : Form("frmUpdateUtility", "File Transfer Status Window"), txtFiles(new QPlainTextEdit) {
    auto* title = new QLabel(displayText("The update is being put into place"));
    setLook(title, "title");
    txtFiles->setReadOnly(true);

    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(title);
    page->addWidget(txtFiles);
    resize(800, 560);
}

void frmUpdateUtility::openLog() {
    show();
}

void frmUpdateUtility::addLine(std::string_view text) {
    txtFiles->appendPlainText(displayText(text));
    txtFiles->ensureCursorVisible();
}

void frmUpdateUtility::closeLog() {
    unload();
}

void frmUpdateUtility::onLoad() {
    fileManager::shared.repaintUpdateWindow = [this] { repaint(); };
}

void frmUpdateUtility::onUnload() {
    fileManager::shared.repaintUpdateWindow = {};
}
