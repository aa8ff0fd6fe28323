/*
 * Holds the shipped help against the sources it is made from, then opens its documents, slides and
 * information pages as a user would. For each page the written paragraphs must be visible without
 * scrolling and a picture must appear where the source names one. readable() and showsPicture() do
 * this for any window, and expectSlidesAsWritten() serves both the shipped slides and a small set
 * made by a test. Pages must be visited in source order, since each step presses on to the next
 * one. Along the way pictures of the pages are saved for people to look at.
 */
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "help/authoring/helpSources.h"
#include "help/HelpTest.h"
#include "help/panel/frmShowMore.h"
#include "help/panel/helpControls.h"
#include "help/tutorials/frmImageViewer.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "support/TestFinger.h"
#include "support/TouchLook.h"
#include "ui/wizard/WizManager.h"

#include <QApplication>
#include <QScrollBar>
#include <QTextEdit>

namespace {

QString sources() {
    return house::sourceFolder() + QStringLiteral("/tools/helpFiles");
}

/// All that can be read without scrolling.
std::string readable(QWidget& holder, const std::string& what) {
    // Layout is done in the event loop; without this the scroll bars could still show the range of
    // the page before.
    QApplication::processEvents();
    std::string text;
    for (const QTextEdit* edit : holder.findChildren<QTextEdit*>()) {
        if (!edit->isVisible()) continue;
        // A maximum of 0 means that nothing lies beyond the visible part. The check does not stop
        // the function, so the paragraphs are still compared when a text is too long.
        EXPECT_EQ(edit->verticalScrollBar()->maximum(), 0)
            << what << " is too long: " << helpControls::textOf(*edit);
        text += helpControls::textOf(*edit);
    }
    return text;
}

bool showsPicture(QWidget& holder, const char* name) {
    // The cast is unchecked: the name must belong to a HelpPicture inside the holder.
    return !static_cast<HelpPicture*>(holder.findChild<QWidget*>(QLatin1String(name)))->isEmpty();
}

void expectSlidesAsWritten(const QString& from) {
    for (const helpSources::Source& source : helpSources::readAll(from + QStringLiteral("/slides"))) {
        frmImageViewer viewer({WizManager::getTutorialImageFolder(), WizManager::getWizTavroHelpFolder(),
                               source.name + ".txt", "", "hoop"});
        viewer.show();
        for (const helpSources::Page& slide : source.pages) {
            const std::string text = readable(viewer, slide.title);
            for (const std::string& paragraph : slide.paragraphs)
                EXPECT_THAT(text, testing::HasSubstr(paragraph));
            EXPECT_EQ(showsPicture(viewer, "picPic"), slide.settings.contains("picture")) << slide.title;
            viewer.grab().save(house::pictureFolder("help") +
                               QString::fromStdString("slide " + slide.title + ".png"));
            // The last slide is recognised by its address, which works because the loop holds
            // references into `source.pages`. It offers Close where the others offer Next.
            press(viewer, &slide == &source.pages.back() ? "Close" : "Next");
        }
    }
}

struct ShippedHelp : HelpTest {
    // Runs before each test body, so the help files are in place when a test opens its first
    // window.
    void SetUp() override { layOut(); }
    TouchLook look;
};

}  // namespace

TEST_F(ShippedHelp, isWhatItsSourcesSay) {
    const helpSources::Files files = helpSources::make(sources());
    // Comparing inside EXPECT_TRUE keeps two whole documents out of the message and leaves the
    // path and the hint. The written files end with a line break that the made texts lack.
    for (const auto& [path, text] : files.texts)
        EXPECT_TRUE(fileManager::readTextFile(path) == text + "\r\n") << path << ": see docs/help.md";
    const std::string local = TelluxHandlerNew::getFolderpath("LOCAL");
    // The other direction: a folder left behind after its source was removed would pass the loop
    // above.
    for (const std::string& name : fileManager::getFolderContents(local).folders)
        EXPECT_TRUE(files.texts.contains(local + name + R"(\index.txt)")) << name << " has no source";
}

TEST_F(ShippedHelp, opensWithoutANetworkAndShowsAllItsTextAndPictures) {
    const ScriptedAnswers answers;
    QWidget screen;
    screen.resize(1280, 800);
    HelpPanel panel(&screen, "HOME");
    screen.show();
    TelluxHandlerNew::tellIfNeverOnline();
    for (const helpSources::Source& source : helpSources::readAll(sources() + QStringLiteral("/documents"))) {
        const std::string title = source.pages.front().title;
        if (title == "Test Drive") continue;
        EXPECT_TRUE(TelluxHandlerNew::isWizardAvailable(title)) << title;
        EXPECT_TRUE(fileManager::fileExists(TelluxHandlerNew::listThumbnail(title)))
            << title << " has no cover";
        panel.sendHelpCommand("LOADIDOC," + title);
        for (const helpSources::Page& page : source.pages) {
            // A reference into the shared state, so it shows what the panel holds now. It is the
            // panel's page that is checked, not the source's.
            const ContextHelpScreen& shown = ContextHelpManager::state.view.page;
            // Stops the test, because from a wrong page on all later ones would be out of step as
            // well.
            ASSERT_EQ(shown.title, page.title);
            const std::string text = readable(screen, title + ", " + page.title);
            for (const std::string& paragraph : page.paragraphs)
                EXPECT_THAT(text, testing::HasSubstr(paragraph));
            EXPECT_EQ(showsPicture(screen, "helpPicture"), page.settings.contains("picture")) << page.title;
            // Such a link names its target by title, so a document of that title has to be there.
            EXPECT_TRUE(shown.url != "OPENNEWTELLUX" || TelluxHandlerNew::isWizardAvailable(shown.link))
                << shown.link;
            panel.frame()->grab().save(house::pictureFolder("help") +
                                       QString::fromStdString(title + " - " + page.title + ".png"));
            panel.sendHelpCommand("NEXTSCREEN");
        }
    }
    expectSlidesAsWritten(sources());
    EXPECT_THAT(answers.questions, testing::IsEmpty());
}

TEST_F(ShippedHelp, makesSlidesAndTheirMenuFromSources) {
    // Two menus and a higher order than the other slides: welcome must appear in both lists and
    // stand after zones in the hoop one, although its name sorts first.
    folder.add(R"(sources\slides\welcome.txt)",
               "menu: hoop rail\norder: 2\nplay: 3\n# Welcome\npicture: open\nOne\nline.\n# Then\n1. "
               "This\n2. That\n");
    folder.add(R"(sources\slides\zones.txt)", "menu: hoop\norder: 1\n# Zones\nText.\n");
    const QString from = platform::realPath(folder.path("sources"));
    // make() works out the texts and write() stores them, so the viewer below finds files made
    // from these sources.
    helpSources::write(helpSources::make(from));
    EXPECT_EQ(folder.read(R"(supt\resources\WizTavroScreens\help\index.txt)"),
              "<hoop>zones|welcome</hoop>\r\n<rail>welcome</rail>\r\n");
    expectSlidesAsWritten(from);

    // A comma in a title must be refused, since documents list their pages separated by commas.
    folder.add(R"(sources\documents\bad.txt)", "# One, Two\nText.\n");
    EXPECT_THROW(helpSources::make(from), std::runtime_error);
}

TEST_F(ShippedHelp, hasInformationPagesThatFit) {
    for (const std::string& file :
         fileManager::getFolderContents(folder.path(R"(supt\auxfiles\showmore\)")).files) {
        // Takes off the four characters of ".txt", as the window is given the bare name.
        frmShowMore window(file.substr(0, file.size() - 4));
        window.show();
        EXPECT_NE(readable(window, file), "");
        expectGoodWindow(window);
    }
}
