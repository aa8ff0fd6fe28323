/*
 * Draws small pictures of pattern files and keeps them in step with the patterns in a folder. A
 * picture lies beside its pattern under the full file name plus .bmp, and that naming rule is what
 * creating and cleaning up both rely on. The tests load the finished pictures and look at the box
 * of drawn pixels and at single pixels, so they check scale, position, direction and colour
 * without comparing whole images.
 */
#include "pattern/files/Thumbs.h"

#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "pattern/files/designs.h"
#include "pattern/files/nativeText.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QImage>

#include <gtest/gtest.h>

namespace {

constexpr QRgb white = qRgb(255, 255, 255);
constexpr QRgb black = qRgb(0, 0, 0);

class ThumbsTest : public testing::Test {
  protected:
    // Loads the picture that belongs to a pattern and checks its size along the way, so even a
    // call whose result is dropped tests something.
    QImage picture(const std::string& path) const {
        const QImage image(platform::realPath(install.path(path + ".bmp")));
        EXPECT_EQ(image.size(), QSize(84, 84)) << path;
        return image;
    }
    // The box of all pixels that are not white.
    static QRect drawnPart(const QImage& image) {
        // An empty QRect united with a pixel gives just that pixel, so a blank picture returns an
        // empty box.
        QRect part;
        for (int y = 0; y < image.height(); ++y) {
            for (int x = 0; x < image.width(); ++x) {
                if (image.pixel(x, y) != white) part |= QRect(x, y, 1, 1);
            }
        }
        return part;
    }
    bool exists(std::string_view path) const { return fileManager::fileExists(install.path(path)); }

    static std::string patternText(std::span<const Segment> segments) {
        return nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::none);
    }

    TemporaryInstallFolder install;
    designs::EmptyDesigner designer;
    ScriptedAnswers answers;
    // 6 wide and 2 high, with a break in the middle.
    std::vector<Segment> pattern{designs::line(10, 10, 12, 10), designs::line(14, 12, 16, 12)};
};

TEST_F(ThumbsTest, aPatternFillsItsPicture) {
    Thumbs::makeThumbnail(install.add("rose.kpf", patternText(pattern)));
    const QImage image = picture("rose.kpf");
    // From 0.395 to 7.605 and from 2.798 to 5.202 units of 7.81.
    EXPECT_EQ(drawnPart(image), QRect(QPoint(4, 30), QPoint(82, 56)));
    // With 84 pixels for 7.81 units, a unit takes about 10.76 pixels: 0.395 falls in column 4 and
    // 2.798 in row 30. The stroke with the smaller y is therefore at the top.
    EXPECT_EQ(image.pixel(10, 30), black) << "y grows downwards";
    EXPECT_EQ(image.pixel(75, 56), black);
    EXPECT_EQ(image.pixel(42, 42), white) << "no line runs across the break";
}

TEST_F(ThumbsTest, whatCannotBeDrawnGetsABlankPicture) {
    install.add("words.kpf", "Dear Ann");
    install.add("point.kpf", patternText(std::vector{designs::line(3, 3, 3, 3)}));
    install.add("empty.kpf", patternText({}));
    // Even a file that does not exist gets a picture.
    for (const char* file : {"words.kpf", "empty.kpf", "missing.kpf"}) {
        Thumbs::makeThumbnail(install.path(file));
        EXPECT_TRUE(drawnPart(picture(file)).isEmpty()) << file;
    }
    // A line without length has no size to scale by, so only the picture and its dimensions are
    // checked, not what is drawn on it.
    Thumbs::makeThumbnail(install.path("point.kpf"));
    picture("point.kpf");
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(ThumbsTest, createsWhatIsMissingWithoutTouchingTheDesign) {
    ArrayHandler::setTopLayer(designs::allTypes());
    ArrayHandler::setMirrors(std::vector{designs::line(0, 0, 4, 2)});
    PatternFiler::saveTemplateFile(install.add(R"(Patterns\Templates\x)") + ".kpf");
    // Only the lines are replaced here. The mirror from 0,0 to 4,2 is still set, so it becomes
    // part of this template too.
    ArrayHandler::setTopLayer(std::vector{designs::line(0, 0, 4, 0), designs::line(4, 0, 4, 2)});
    PatternFiler::saveTemplateFile(install.path(R"(Patterns\Templates\Corner.kpf)"));
    install.add(R"(Patterns\Rose.KPF)", patternText(pattern));
    install.add(R"(Patterns\Lily.kpf)", patternText(pattern));
    install.add(R"(Patterns\Lily.kpf.bmp)", "drawn before");
    install.add(R"(Patterns\notes.txt)", "");
    const auto designBefore = designs::copyOf(ArrayHandler::topLayer());

    std::vector<std::string> drawn;
    Thumbs::updateThumbnails("create all", install.path("Patterns"), [&](const std::string& path) {
        drawn.push_back(fileManager::getFileName(path));
    });
    // Templates come before the patterns of the folder itself, and an extension in capitals
    // counts. Lily is left out because it already has a picture, notes.txt because it is no
    // pattern.
    EXPECT_EQ(drawn, (std::vector<std::string>{"Corner.kpf", "x.kpf", "Rose.KPF"}));
    EXPECT_EQ(install.read(R"(Patterns\Lily.kpf.bmp)"), "drawn before");
    EXPECT_EQ(designs::copyOf(ArrayHandler::topLayer()), designBefore);
    EXPECT_TRUE(answers.questions.empty());

    // 4 by 2 in a square of 4.8: the mirror is green over the blue lines.
    const QImage corner = picture(R"(Patterns\Templates\corner.kpf)");
    // The picture shows 84 / 4.8 = 17.5 pixels a unit. A margin of 0.4 at the left gives column 7,
    // and 1.4 at the top gives 24.5, so drawing starts in row 24.
    EXPECT_EQ(drawnPart(corner), QRect(QPoint(7, 24), QPoint(77, 60)));
    EXPECT_EQ(corner.pixel(70, 24), qRgb(100, 100, 255));
    EXPECT_EQ(corner.pixel(42, 42), qRgb(0, 255, 0));
}

TEST_F(ThumbsTest, cleansUpOnlyBehindPatternsThatAreGone) {
    // A picture goes only if its name ends in .kpf.bmp and the pattern is missing. Capitals do not
    // matter, so A.KPF.BMP belongs to a.kpf, while c.bmp and e.zpf.bmp stay although nothing
    // stands beside them.
    for (const char* file : {"a.kpf", "A.KPF.BMP", "b.kpf.bmp", "c.bmp", "d.kpf", "e.zpf.bmp"})
        install.add(std::string(R"(Patterns\My\)") + file);
    Thumbs::cleanThumbnails();
    for (const char* file : {"a.kpf", "A.KPF.BMP", "c.bmp", "d.kpf", "e.zpf.bmp"})
        EXPECT_TRUE(exists(std::string(R"(Patterns\My\)") + file)) << file;
    EXPECT_FALSE(exists(R"(Patterns\My\b.kpf.bmp)"));
}

}  // namespace
