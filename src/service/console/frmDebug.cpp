#include "service/console/frmDebug.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "platform/files.h"
#include "platform/processes.h"
#include "service/console/debugWindow.h"
#include "service/console/plotTester.h"
#include "service/console/sewingTrack.h"
#include "ui/displayText.h"

#include <QFontDatabase>
#include <QPlainTextEdit>
#include <QVBoxLayout>

frmDebug::frmDebug() : Form("frmDebug", "Debug Form"), Text1(new QPlainTextEdit) {
    Text1->setReadOnly(true);
    Text1->setLineWrapMode(QPlainTextEdit::NoWrap);
    QFont columns = QFontDatabase::systemFont(QFontDatabase::FixedFont);
    columns.setPixelSize(18);
    Text1->setFont(columns);

    auto* page = new QVBoxLayout(this);
    page->setContentsMargins(16, 16, 16, 16);
    page->setSpacing(16);
    page->addWidget(Text1);
    auto* buttons = new QHBoxLayout;
    for (PictureButton* button : {btnPlotSewing, btnNotePad, Clear1})
        buttons->addWidget(button);
    buttons->addStretch();
    buttons->addWidget(btnClose);
    page->addLayout(buttons);
    setWindowState(Qt::WindowMaximized);

    connect(btnPlotSewing, &PictureButton::clicked, this,
            [] { Utils::showPlotTester(sewingTrack(Debug::keptLines()), {}, "TEST"); });
    connect(btnNotePad, &PictureButton::clicked, this, &frmDebug::sendToNotepad);
    connect(Clear1, &PictureButton::clicked, this, &frmDebug::clearWindow);
    connect(btnClose, &PictureButton::clicked, this, &frmDebug::unload);
}

void frmDebug::onLoad() {
    Text1->setPlainText(displayText(Debug::getText()));
}

void frmDebug::sendToNotepad() {
    if (Debug::keptLines().empty()) return;
    const std::string folder = Defines::installed(R"(supt\tmp\)");
    const std::string file = folder + "debugTemp.txt";
    fileManager::createFolder(folder);
    if (!fileManager::writeTextFile(file, Debug::getText())) {
        TsUtilities::tsMessageBox("", "The log could not be written:\r\n" + platform::fileError(), "OK");
    } else if (!platform::openDocument(file)) {
        TsUtilities::tsMessageBox("", "No program could show this file:\r\n" + file, "OK");
    }
}

void frmDebug::clearWindow() {
    Debug::eraseLines();
    unload();
}

void Debug::showDebugWindow() {
    frmDebug().showModal();
}
