/*
 * Checks that a label takes its text, font and alignment from a tagged file in the install folder,
 * and that the editor window writes back to such files. The tests fill a temporary install folder,
 * call the loader or editor, then look at the label or read the file again. An editor window
 * blocks its caller, so the handler that presses its buttons is registered before the call that
 * opens it.
 */
#include "ui/messages/labelTexts.h"

#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "ui/displayText.h"
#include "ui/messages/DialogText.h"
#include "ui/messages/frmEditMe.h"

#include <QFontInfo>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>

#include <gtest/gtest.h>

namespace {

constexpr std::string_view file = R"(supt\resources\EmbeddedText\LabelsAndText\Empty Zone.txt)";

}  // namespace

TEST(LabelText, comesFromItsFile) {
    struct Case {
        std::string_view file, text;
        int size;
        Qt::Alignment alignment;
    };
    // Size and alignment count just where a font is named: the second case has 24 and 2 but no
    // FONTNAME, so the designed 20 pixels and left edge stay. With Arial, 24 points become 24 * 96
    // / 72 = 32 pixels. An empty file leaves the designed text, while tags without TEXT empty the
    // label.
    const Case cases[] = {
        {"", "Designed", 20, Qt::AlignLeft},
        {"<TEXT>Empty</TEXT><FONTSIZE>24</FONTSIZE><JUSTIFY>2</JUSTIFY>", "Empty", 20, Qt::AlignLeft},
        {"<TEXT>Empty</TEXT><FONTNAME>Arial</FONTNAME><FONTSIZE>24</FONTSIZE><JUSTIFY>2</JUSTIFY>", "Empty",
         32, Qt::AlignHCenter},
        {"<FONTNAME>Arial</FONTNAME><JUSTIFY>1</JUSTIFY>", "", 18, Qt::AlignRight},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.file);
        const TemporaryInstallFolder folder({{file, test.file}});
        QLabel label(QStringLiteral("Designed"));
        QFont font;
        font.setPixelSize(20);
        label.setFont(font);
        Utils::loadLabelText(label, "Empty Zone");
        EXPECT_EQ(storedText(label.text()), test.text);
        EXPECT_EQ(QFontInfo(label.font()).pixelSize(), test.size);
        EXPECT_EQ(label.alignment(), test.alignment | Qt::AlignVCenter);
    }
}

TEST(LabelText, canBeEditedOnItsScreenByDevelopers) {
    const TemporaryInstallFolder folder(
        {{file, "<NOTE>kept</NOTE>\r\n<TEXT>Empty Zone</TEXT>\r\n"},
         {R"(supt\auxfiles\backdoors\traps.txt)", "<EDITFORMS>OFF</EDITFORMS>"}});
    QLabel label;
    // No handler waits for a window here, because OFF has to keep the editor shut.
    Utils::editLabelText(label, "Empty Zone");

    // The next call must read the flag anew instead of keeping the OFF it saw before.
    folder.add(R"(supt\auxfiles\backdoors\traps.txt)", "<EDITFORMS>on</EDITFORMS>");
    const ModalWindow editor("frmEditMe", [](QWidget& window) {
        QPlainTextEdit* text = window.findChild<QPlainTextEdit*>();
        EXPECT_EQ(text->toPlainText(), QStringLiteral("Empty Zone"));
        text->setPlainText(QStringLiteral("Nothing to sew\nin this zone"));
        press(window, "OK");
    });
    Utils::editLabelText(label, "Empty Zone");
    EXPECT_EQ(label.text(), QStringLiteral("Nothing to sew\r\nin this zone"));
    // Just the TEXT part is replaced; a tag that the edited text doesn't show, such as NOTE, stays
    // in its place.
    EXPECT_TRUE(folder.read(file).starts_with("<NOTE>kept</NOTE>\r\n<TEXT>Nothing"));
}

TEST(DialogEditor, keepsEverythingItShows) {
    const std::string_view path = R"(supt\resources\EmbeddedText\dialogFiles\Fit.txt)";
    // The result is compared byte for byte, so the order of the tags and the line ends matter
    // here.
    constexpr std::string_view definition =
        "<TITLE>Fit</TITLE>\r\n<SHOWTITLE>TRUE</SHOWTITLE>\r\n<TITLECOLOR>BLUE</TITLECOLOR>\r\n"
        "<BACKCOLOR>WHITE</BACKCOLOR>\r\n<MESSAGE>Fit ##\r\nnow?</MESSAGE>\r\n<TEXTCOLOR>RED</TEXTCOLOR>\r\n"
        "<BUTTONS>Yes,No</BUTTONS>\r\n<MPROMPT>Prompt</MPROMPT>\r\n<REPLACE>##</REPLACE>\r\n"
        "<FONTNAME>Courier New</FONTNAME>\r\n<FONTSIZE>13</FONTSIZE>\r\n<JUSTIFY>2</JUSTIFY>\r\n"
        "<PROMPT>Prompt</PROMPT>\r\n<LINK><CAPTION>More</CAPTION><DEST>https://a.org</DEST></LINK>\r\n"
        "<IMAGE>embedded\\arrow</IMAGE>\r\n";
    const TemporaryInstallFolder folder({{path, definition}});
    frmEditMe editor;
    editor.init(DialogText::path("Fit"), {}, {});
    const ModalWindow window("frmEditMe", [](QWidget& form) { press(form, "OK"); });
    editor.showModal();
    EXPECT_EQ(folder.read(path), definition);
}

TEST(DialogEditor, savesUnderTheNameOfTheDialogItWasOpenedFor) {
    // The file starts empty, so a message found in it later must come from the definition passed
    // to init.
    const TemporaryInstallFolder folder({{R"(supt\resources\EmbeddedText\dialogFiles\Fit.txt)", ""}});
    frmEditMe editor;
    editor.init(DialogText::path("Fit"), "<MESSAGE>Ready?</MESSAGE>", {});
    const ModalWindow window("frmEditMe", [](QWidget& form) {
        press(form, "Save");
        // Save leaves the window open, so Cancel has to end it, without taking back what was
        // saved.
        press(form, "Cancel");
    });
    editor.showModal();
    EXPECT_EQ(DialogText::fromFile(folder.read(R"(supt\resources\EmbeddedText\dialogFiles\Fit.txt)")).message,
              "Ready?");
}
