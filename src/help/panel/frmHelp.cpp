/*
 * Shows a help text in a window and, if it was changed, writes it back when the window closes.
 * loadHelp() keeps the path and the element that was shown, and mayClose() relies on both to put
 * the edited text back in the same place.
 */
#include "help/panel/frmHelp.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/developerSettings.h"
#include "core/records/xmiUtils.h"
#include "help/documents/helpFolders.h"
#include "help/panel/helpControls.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QTextEdit>

frmHelp::frmHelp()
    : Form("frmHelp", "Help"),
      txtHelp(developerSettings::state.developmentMode ? helpControls::typingText()
                                                       : helpControls::readingText()) {
    txtHelp->setMinimumSize(800, 480);
    auto* btnExit = new PictureButton("Exit");
    setLook(btnExit, "primary");
    connect(btnExit, &PictureButton::clicked, this, &frmHelp::unload);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(txtHelp);
    page->addLayout(answerRow({btnExit}));
}

void frmHelp::loadHelp(std::string_view title, std::string_view helpFile, std::string_view tag) {
    setWindowTitle(displayText(title));
    path = helpFile;
    if (path.empty())
        path = Defines::installed(R"(supt\resources\embeddedtext\help\)" + std::string(title) + ".txt");
    const std::string file = fileManager::readTextFile(path);
    // The view points into the text of the file, which has to live until setText() is done.
    const std::string_view value = xmiUtils::viewTag(file, tag);
    // An absent or empty element shows the whole file. Forgetting the tag then makes mayClose()
    // write the whole file too, not put it inside one element.
    element = value.empty() ? std::string_view() : tag;
    helpControls::setText(*txtHelp, value.empty() ? file : value);
    txtHelp->document()->setModified(false);
}

bool frmHelp::mayClose(Closer) {
    if (!txtHelp->document()->isModified()) return true;
    // After one failure the window can be left.
    txtHelp->document()->setModified(false);
    const std::string edited = helpControls::textOf(*txtHelp);
    // The file is read again and just the one element replaced, so the rest of it is kept.
    return helpFolders::saveOrTell(
        path,
        element.empty() ? edited : xmiUtils::setTagValue(fileManager::readTextFile(path), edited, element));
}
