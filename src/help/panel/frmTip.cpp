/*
 * Shows a tip from its text file, offers to play the recording of the same name, and stores an
 * author's changes on closing. The constructor fixes both paths from the file name, and mayClose()
 * writes them into the file along with the text.
 */
#include "help/panel/frmTip.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/developerSwitches.h"
#include "core/records/xmiUtils.h"
#include "help/documents/helpFolders.h"
#include "help/panel/helpControls.h"
#include "platform/sound.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"

#include <QBoxLayout>
#include <QClipboard>
#include <QGuiApplication>
#include <QTextEdit>

using xmiUtils::makeTag;

frmTip::frmTip(const std::string& fileName)
    : Form("frmTip", fileName),
      tipFile(Defines::installed(R"(supt\resources\EmbeddedText\Tips\)" + fileName + ".txt")),
      audioFile(Defines::installed(R"(supt\resources\EmbeddedText\Tips\Audio\)" + fileName + ".wma")) {
    const bool isAuthor = EnableHandler::getTrap("EDITFORMS");
    txtTip = isAuthor ? helpControls::typingText() : helpControls::readingText();
    txtTip->setMinimumSize(640, 320);
    helpControls::setText(*txtTip, xmiUtils::getTag(fileManager::readTextFile(tipFile), "TIP"));
    // From here on, the flag tells mayClose() of the author's own changes only.
    txtTip->document()->setModified(false);

    auto* btnPlayAudio = helpControls::button("Play", {}, [this] { platform::playSound(audioFile); });
    // Puts the path of the sound file on the clipboard; nothing is recorded here.
    auto* btnRecord = helpControls::button(
        "Record", {}, [this] { QGuiApplication::clipboard()->setText(displayText(audioFile)); });
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(txtTip);
    page->addLayout(
        answerRow({btnRecord, btnPlayAudio, helpControls::button("Exit", {}, [this] { unload(); })}));
    // Looked up once, so a recording that is added while the window is open does not bring the
    // button out.
    btnPlayAudio->setVisible(fileManager::fileExists(audioFile));
    btnRecord->setVisible(isAuthor);
}

bool frmTip::mayClose(Closer) {
    if (!txtTip->document()->isModified()) return true;
    // Cleared before saving, so that after a failed attempt a second try to close succeeds unless
    // more was typed.
    txtTip->document()->setModified(false);
    return helpFolders::saveOrTell(tipFile, makeTag(helpControls::textOf(*txtTip), "TIP") + "\r\n" +
                                                makeTag(tipFile, "FILENAME") + "\r\n" +
                                                makeTag(audioFile, "AUDIOFILE"));
}
