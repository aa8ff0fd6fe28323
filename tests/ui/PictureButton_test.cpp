/*
 * Checks which picture a button shows in each state, how large it wants to be, and how a caption
 * is fitted into its room. Small one-coloured pictures are written to a temporary install folder,
 * and the colour in the middle of the drawn button tells which file was used. The fitting tests
 * measure the font in use instead of relying on fixed widths.
 */
#include "ui/PictureButton.h"

#include "support/installFolder.h"
#include "ui/fittedText.h"

#include <QApplication>
#include <QBuffer>
#include <QFontMetrics>

#include <gmock/gmock.h>

namespace {

std::string drawing(const char* colour) {
    return std::string(
               R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32"><rect width="32" )") +
           R"(height="32" fill=")" + colour + R"("/></svg>)";
}

std::string bitmap(const QColor& colour) {
    QImage image(32, 32, QImage::Format_RGB32);
    image.fill(colour);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    // The buffer has to be open for writing before save(), which otherwise has nowhere to put the
    // bytes.
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, "BMP");
    return bytes.toStdString();
}

QColor middleOf(PictureButton& button) {
    // grab() draws the widget into a pixmap even if it was never shown, so these tests need no
    // window on the screen.
    return button.grab().toImage().pixelColor(button.rect().center());
}

}  // namespace

TEST(PictureButton, showsThePicturesOfItsStates) {
    const TemporaryInstallFolder folder{{R"(Skin\ok.svg)", drawing("lime")},
                                        {R"(Skin\ok.bmp)", bitmap(Qt::yellow)},
                                        {R"(Skin\ok-hit.bmp)", bitmap(Qt::red)},
                                        {R"(Skin\old.bmp)", bitmap(Qt::blue)},
                                        {R"(Skin\old-dis.svg)", drawing("cyan")}};
    PictureButton button;
    button.resize(100, 100);
    // The names differ from the files in case and have no ending. Lime instead of yellow shows
    // that the svg goes before the bmp, and the missing picture for the disabled state does not
    // make the call fail.
    ASSERT_TRUE(button.setPictures(R"(skin\OK)", R"(skin\ok-hit)", R"(skin\ok-dis)"));
    EXPECT_EQ(middleOf(button), QColor("lime"));
    button.setDown(true);
    EXPECT_EQ(middleOf(button), QColor(Qt::red));
    button.setDown(false);
    // There is no old.svg, so the blue bmp is used. The disabled state has just an svg, which
    // shows that the kind of file is chosen for each state separately.
    ASSERT_TRUE(button.setPictures(R"(skin\old)", R"(skin\old-hit)", R"(skin\old-dis)"));
    EXPECT_EQ(middleOf(button), QColor(Qt::blue));
    button.setEnabled(false);
    EXPECT_EQ(middleOf(button), QColor(Qt::cyan));
}

TEST(PictureButton, showsAPictureThatStandsUnderAnotherName) {
    const std::string pictures = R"(supt\resources\images\standard\)";
    const TemporaryInstallFolder folder{
        {pictures + "next.svg", drawing("lime")},
        {pictures + R"(Zones\own.bmp)", bitmap(Qt::red)},
        {pictures + "sameAs.txt", "Borders\\next=next\r\nZones\\own=next\r\nlost=nowhere\r\n"}};
    PictureButton button;
    button.resize(100, 100);
    // No such file exists, so the list leads to next.svg. Neither the case nor the forward slash
    // matters.
    ASSERT_TRUE(button.setPictures(folder.path(pictures + "borders/Next")));
    EXPECT_EQ(middleOf(button), QColor("lime"));
    // This name has a line in the list as well, but its own file wins: red, not lime.
    ASSERT_TRUE(button.setPictures(folder.path(pictures + R"(zones\own)")));
    EXPECT_EQ(middleOf(button), QColor(Qt::red));
    // The line for "lost" leads to a picture that does not exist, so the call reports false.
    EXPECT_FALSE(button.setPictures(folder.path(pictures + "lost")));
}

TEST(PictureButton, drawsItsPictureInTheColourOfTheWordsOnADarkGround) {
    const TemporaryInstallFolder folder{{"ok.svg", drawing("black")}};
    PictureButton button;
    button.resize(100, 100);
    button.setPictures("ok");
    EXPECT_EQ(middleOf(button), QColor(Qt::black));
    button.setStyleSheet(QStringLiteral("color: white; background: navy;"));
    EXPECT_EQ(middleOf(button), QColor(Qt::white));
}

TEST(PictureButton, isAsLargeAsAFingerAndItsCaptionNeed) {
    const TemporaryInstallFolder folder{{"ok.svg", drawing("lime")}};
    for (const char* caption : {"", "i", "OK", "Sew as Single Pattern", "Multi-Pattern Placement"}) {
        for (const char* picture : {"ok", "missing"}) {
            SCOPED_TRACE(testing::Message() << '"' << caption << "\" with picture " << picture);
            PictureButton button(caption);
            // Comparing with a std::string compares the letters; two char pointers would compare
            // addresses.
            EXPECT_EQ(button.setPictures(picture), picture == std::string("ok"));
            for (const QSize& size : {button.sizeHint(), button.minimumSizeHint()}) {
                EXPECT_GE(size.width(), 44);
                EXPECT_GE(size.height(), 44);
                EXPECT_GE(size.width(), roomForText(button.text(), button.font(), 2).width());
            }
        }
    }
}

TEST(FittedText, staysInItsRoomAndIsShortenedOnlyAtLast) {
    QFont font = QApplication::font();
    font.setPixelSize(18);
    // Rooms are built from this line height and from measured widths, so the cases hold for
    // whatever font is installed.
    const int line = QFontMetrics(font).lineSpacing();
    const auto width = [&font](const char* text) {
        return QFontMetrics(font).horizontalAdvance(QString::fromLatin1(text));
    };
    struct Case {
        const char* text;
        QSize room;
        const char* lines;  // nullptr: shortened
        bool isSmaller;
    };
    // Breaking at a blank or after a hyphen is tried at full size first. Five pixels too few call
    // for a smaller font, and the shortened cases are smaller as well, so cutting comes last. A
    // single long word has no place to break.
    const Case cases[] = {
        {"Save Quilt", {width("Save Quilt"), line}, "Save Quilt", false},
        {"Save Quilt", {std::max(width("Save"), width("Quilt")), 2 * line}, "Save\nQuilt", false},
        {"Multi-Pattern", {width("Pattern"), 2 * line}, "Multi-\nPattern", false},
        {"Save Quilt", {width("Save Quilt") - 5, line}, "Save Quilt", true},
        {"Save the whole quilt", {width("Save the"), line}, nullptr, true},
        {"Characterization", {width("Character"), 2 * line}, nullptr, true},
        {"Save Quilt", {3, 2}, nullptr, true},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(testing::Message() << test.text << " in " << test.room.width());
        const FittedText fitted = fitText(QString::fromLatin1(test.text), font, test.room);
        EXPECT_EQ(fitted.isShortened, !test.lines);
        // The font started at 18 pixels, so any lower size means that it was reduced.
        EXPECT_EQ(fitted.font.pixelSize() < 18, test.isSmaller);
        if (test.lines) {
            EXPECT_EQ(fitted.text.toStdString(), test.lines);
        }
        // Holds for shortened texts too, even in a room 3 pixels wide.
        EXPECT_LE(fitted.size.width(), test.room.width());
    }
}
