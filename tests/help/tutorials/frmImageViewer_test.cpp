/*
 * Walks through the tutorial viewer in one long session: stepping, playing, changing tutorial by
 * the menu and editing one. The steps are first queued on TestFinger and run only when walk()
 * opens the viewer, which is modal and would otherwise block the test.
 */
#include "help/tutorials/frmImageViewer.h"

#include "core/program/runMode.h"
#include "help/HelpTest.h"
#include "help/tutorials/teachMode.h"
#include "pattern/files/Encryption.h"
#include "support/TestFinger.h"
#include "ui/ImageLoader.h"

#include <QScopedValueRollback>
#include <QTest>
#include <QTextEdit>

namespace {

using TutorialViewer = HelpTest;

}  // namespace

TEST_F(TutorialViewer, stepsPlaysAndOffersItsMenu) {
    layOut();
    // Slides count from 0, so PLAY shows slide 2 and then slide 1, skips "x" and the missing 9,
    // and ends on the first: 3, 2, 1. Slide 4 follows a gap and is not counted, hence three pages.
    // A text of COPY stands for the shared words.
    folder.add(R"(slides\a.txt)",
               "<TITLE>Welcome</TITLE><PLAY>2:3,x,9,1:2</PLAY><COPY>Shared words</COPY><LINK>k</LINK>"
               "<0><EVENTS>PLAY,NEXT</EVENTS><IMAGE>open.svg</IMAGE><TEXT>First</TEXT></0>"
               "<1><EVENTS>BACK,NEXT</EVENTS><TEXT>COPY</TEXT></1><2><EVENTS>CLOSE</EVENTS><TEXT>Third</"
               "TEXT></2><4>x</4>");
    folder.add(R"(slides\b.txt)",
               "<TITLE>Zones</TITLE><0><EVENTS>CLOSE</EVENTS><TEXT>About zones</TEXT></0>");
    folder.add(R"(slides\index.txt)", R"(<hoop>b|..\x|a</hoop>)");
    folder.add(R"(supt\resources\qrcodes\urls.txt)", "<k>MRV6: Zone Basics|https://example.com</k>");
    const QScopedValueRollback debug(Encryption::state.operatingMode, runMode::debug);
    const platform::JumpingClock clock;

    TestFinger finger;
    finger.expectText("Zone Basics");
    finger.touch("Next");
    finger.expectText("Shared words");
    finger.touch("Prev");
    finger.touch("Play");
    for (const char* page : {"3 / 3", "2 / 3", "1 / 3"})
        finger.expectText(page);
    finger.touch("Auto Open On");
    finger.touch("Tutorial Menu");
    finger.touch("Down");
    finger.expectText("About zones");
    finger.touch("Tutorial Menu");
    // The window is looked up inside the step because it does not exist while the steps are being
    // queued.
    finger.then([] { QTest::mouseClick(Form::findLoaded("frmImageViewer"), Qt::LeftButton, {}, {4, 4}); });
    finger.takePicture("editor");
    finger.then([] {
        // Only the visible field that can be written in is the editor's. The added slide makes the
        // tutorial two pages long.
        for (QTextEdit* edit : Form::findLoaded("frmImageViewer")->findChildren<QTextEdit*>())
            if (edit->isVisible() && !edit->isReadOnly())
                edit->append(QStringLiteral("<1><TEXT>More</TEXT></1>"));
    });
    finger.touch("Save");
    finger.expectText("1 / 2");
    finger.touch("Close");
    finger.walk([&] {
        frmImageViewer({ImageLoader::basePath(), folder.path("slides"), "a.txt", "", "hoop"}).showModal();
    });
    // Touching "Auto Open On" must have switched the mode off.
    EXPECT_FALSE(teachMode::isOn());
}
