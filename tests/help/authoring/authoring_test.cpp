#include "core/program/developerSettings.h"
#include "core/text/text.h"
#include "help/authoring/frmContextHelp.h"
#include "help/authoring/frmPicCropper.h"
#include "help/authoring/frmReorganize.h"
#include "help/authoring/frmScreenAttributes.h"
#include "help/browser/frmTellux.h"
#include "help/documents/helpPictures.h"
#include "help/documents/TelluxLineItem.h"
#include "help/HelpTest.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "support/TestFinger.h"
#include "ui/launchers.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QLineEdit>
#include <QScopedValueRollback>
#include <QTest>

namespace {

using Authoring = HelpTest;

}  // namespace

TEST_F(Authoring, aPageIsWrittenWithAPictureAndPacked) {
    layOut();
    const QScopedValueRollback development(developerSettings::state.developmentMode, true);
    const QScopedValueRollback<std::function<void()>> cropper(Utils::screens.pictureCropper,
                                                              [] { frmPicCropper().showModal(); });
    ContextHelpManager::windows.reorganize = [] { frmReorganize().showModal(); };
    ContextHelpManager::windows.browser = [](const HelpPanel&, std::string_view) {
        frmTellux browser("", "ALL");
        browser.showModal();
        return browser.screenResult;
    };
    QImage pasted(400, 300, QImage::Format_RGB32);
    pasted.fill(Qt::darkCyan);
    QGuiApplication::clipboard()->setImage(pasted);
    const ScriptedAnswers answers({"OK~Finish ++", "Cancel", "Cancel"});

    TestFinger finger;
    for (const char* button :
         {"Show", "Developer", "Test Drive", "Edit", "Image Controls", "Crop an Image", "Paste"})
        finger.touch(button);
    finger.then([] {
        const QWidget* const window = Form::findLoaded("frmPicCropper");
        auto* source = window->findChild<QWidget*>(QStringLiteral("picOriginal"));
        QTest::mousePress(source, Qt::LeftButton, {}, {250, 150});
        QTest::mouseRelease(source, Qt::LeftButton, {}, {50, 50});
        window->findChild<QLineEdit*>()->setText(QStringLiteral("Step"));
    });
    finger.takePicture("cropped");
    finger.touch("Save Cropped");
    finger.takePicture("picture");
    for (const char* button :
         {"Screen Controls", "Reorganize", "Insert", "Remove", "Re-name", "OK", "Commit"})
        finger.touch(button);
    finger.takePicture("page");
    finger.touch("Functions");
    finger.touch("Add Checksum");
    finger.walk([] { frmContextHelp().showModal(); });

    const std::string package = R"(Plugins\Tellux\devfiles\packages\testdrive\)";
    EXPECT_EQ(helpPictures::read(package + "step.bmp").size(), QSize(200, 100));
    EXPECT_TRUE(TelluxLineItem::verifyLocalIndexFile(folder.read(package + "index.txt")));
    const HelpDocument written = HelpDocument::fromText(folder.read(R"(Plugins\Tellux\devfiles\index.txt)"));
    ASSERT_EQ(written.pages.size(), 2U);
    EXPECT_EQ(written.pages[0].iFrameAnchor, "R");
    EXPECT_EQ(written.pages[0].nxt, "Finish");
    EXPECT_EQ(written.pages[1].prev, "Test Drive");
}

TEST_F(Authoring, theOrganiserStaysOpenWhenItCannotSave) {
    folder.add(R"(Plugins\Tellux\devfiles)", "a file in the folder's place");
    const ScriptedAnswers answers;
    frmReorganize organiser;
    organiser.show();
    press(organiser, "OK");
    EXPECT_TRUE(organiser.isLoaded());
    EXPECT_EQ(answers.questions.size(), 1U);
}

TEST_F(Authoring, aThemeReadsBackAsItWasSaved) {
    HelpTheme theme, read;
    theme.mainImage = "sky.jpg";
    theme.labels[HelpTheme::link] = {"Serif", 9, true, true, -2147483643, 255, 2, true, false};
    EXPECT_EQ(text::split(theme.buildThemeText(), "\r\n").size(), 53U);
    read.applyThemeText(theme.buildThemeText());
    EXPECT_TRUE(read == theme);

    const TouchLook look;
    frmScreenAttributes editor;
    editor.show();
    expectGoodWindow(editor);
}
