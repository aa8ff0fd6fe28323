// A page with everything a picture can draw, saved beside the test program for people to look at.
#include "platform/picture.h"

#include <QCoreApplication>

#include <cmath>
#include <gtest/gtest.h>
#include <numbers>
#include <vector>

using namespace platform;

namespace {

// The lowest byte of a colour is red, the middle one green and the highest blue.
constexpr int black = 0;
constexpr int white = 0xFFFFFF;
constexpr int red = 0x0000FF;
constexpr int green = 0x00A000;
constexpr int blue = 0xFF0000;
constexpr int yellow = 0x00FFFF;

// All methods draw on one picture, so each puts width, style, fill and mode back for the next. The
// font is different: texts leaves its bold Courier behind and caption changes only the size, so
// texts has to come after all captions.
class Gallery {
  public:
    // 100 by 60 units on 1200 by 720 pixels make 12 pixels a unit in both directions.
    Gallery() { picture.setScale({0, 0, 100, 60}); }

    void lines() {
        caption(2, "Lines, 1 to 5 pixels wide");
        for (int width = 1; width <= 5; ++width) {
            picture.drawWidth = width;
            const float x = 4.0F * width;
            for (int i = 0; i <= 6; ++i) {
                // The angles 0 to 1.5 open a fan of almost a quarter turn around the point (x, 6).
                const float angle = 0.25F * i;
                picture.drawLine(x, 6, x + 3 * std::cos(angle), 6 + 7 * std::sin(angle), blue);
            }
        }
        for (int style = 0; style <= 4; ++style) {
            picture.drawWidth = style % 2 + 1;
            picture.drawStyle = static_cast<DrawStyle>(style);
            const float y = 16.0F + style;
            picture.drawLine(3, y, 14, y, black);
            // Each box lies inside the one before: style 0 reaches from 16 to 28, style 4 from 20
            // to 24.
            picture.drawBox(16 + style, 15.5F + 0.4F * style, 28 - style, 21 - 0.4F * style, red);
        }
        picture.drawWidth = 1;
        picture.drawStyle = DrawStyle::solid;
    }

    void pattern(float left, bool smooth, const char* text) {
        caption(left, text);
        std::vector<Line> curl;
        const auto x = [&](float t) { return left + 13 + (4 + 7 * std::sin(2.5F * t)) * std::cos(t); };
        const auto y = [&](float t) { return 13 + (4 + 4 * std::sin(2.5F * t)) * std::sin(t); };
        // 250 steps of 0.05 take t to 12.5, just short of 4 pi, where the curve closes. Each short
        // line starts where the last one ended.
        for (int i = 0; i < 250; ++i)
            curl.push_back({x(0.05F * i), y(0.05F * i), x(0.05F * i + 0.05F), y(0.05F * i + 0.05F)});
        picture.isSmooth = smooth;
        picture.drawLines(curl, std::vector{blue, 0xFFC8C8});
        picture.drawWidth = 3;
        picture.drawCircle(left + 4, 19, 2, green);
        picture.drawWidth = 1;
        picture.isSmooth = false;
    }

    void shapes() {
        caption(2, "Shapes", 25);
        picture.fillStyle = FillStyle::solid;
        picture.fillColour = yellow;
        for (int i = 0; i < 6; ++i)
            picture.drawCircle(4 + 3.4F * i, 30, 0.1F + 0.28F * i, red);
        picture.drawCircle(9, 36, 2.5F, black);
        picture.fillStyle = FillStyle::transparent;
        picture.drawWidth = 4;
        picture.drawCircle(22, 36, 2.5F, green);
        picture.drawWidth = 1;
        // Arc i covers i eighths of a turn, from 45 degrees up to 315.
        for (int i = 1; i < 8; ++i)
            picture.drawArc(20, 46, i, 0, 0.25 * i * std::numbers::pi, blue);

        std::vector<QPoint> star;
        // The corners are 0.8 pi, or 144 degrees, apart, so five of them go round twice and the
        // edges cross. drawPolygon takes pixels, hence toPixel.
        for (int i = 0; i < 5; ++i)
            star.push_back(picture.toPixel(8 + 5 * std::sin(i * 0.8 * std::numbers::pi),
                                           46 - 5 * std::cos(i * 0.8 * std::numbers::pi)));
        picture.fillStyle = FillStyle::solid;
        picture.fillColour = 0xFFC0A0;
        picture.drawPolygon(star, black);
        picture.fillStyle = FillStyle::transparent;
    }

    void inverting() {
        caption(35, "The inverting pen, and twice", 25);
        // The left group is drawn once and the right one twice. The second drawing must take the
        // first away, so only the filled box remains on the right.
        for (const int times : {1, 2}) {
            const float left = 36 + 13.0F * (times - 1);
            picture.fillBox(left, 29, left + 6, 38, 0xF0D0B0);
            picture.drawMode = DrawMode::invert;
            for (int i = 0; i < times; ++i) {
                picture.drawBox(left + 2, 31, left + 10, 36, white);
                picture.drawWidth = 3;
                picture.drawCircle(left + 6, 33, 3, green);
                picture.drawLines(
                    std::vector<Line>{{left + 1, 37, left + 5, 30}, {left + 5, 30, left + 11, 37}}, white);
                picture.drawWidth = 1;
                picture.foreColour = white;
                picture.drawText(left + 1, 39, "Abc");
            }
            // The fillBox of the next group has to paint normally, not invert.
            picture.drawMode = DrawMode::copy;
        }
    }

    void floods() {
        caption(35, "Flood fills", 43);
        for (const bool isClosed : {true, false}) {
            const float left = isClosed ? 36 : 49;
            picture.drawBox(left, 47, left + 11, 58, black);
            picture.drawCircle(left + 5, 52, 3.5F, black);
            // The circle's right edge is at left + 8.5, so this patch opens it there and the
            // colour runs out as far as the surrounding box.
            if (!isClosed) picture.fillBox(left + 8, 51, left + 9, 53, white);
            picture.fillStyle = FillStyle::solid;
            picture.fillColour = 0x80E0FF;
            picture.fillSurface(picture.toPixel(left + 5, 52));
            picture.fillStyle = FillStyle::transparent;
        }
    }

    void copies() {
        caption(66, "Copies: and, mirrored, stretched", 25);
        Picture leaf;
        leaf.setSize(80 * 15, 80 * 15);
        leaf.setScaleToPixels();
        leaf.drawWidth = 2;
        // Both arcs run between (20, 10) and (80, 70), the first by the upper right and the second
        // by the lower left, and so outline a leaf.
        leaf.drawArc(20, 70, 60, 0, 0.5 * std::numbers::pi, green);
        leaf.drawArc(80, 10, 60, std::numbers::pi, 1.5 * std::numbers::pi, green);
        leaf.drawText(22, 48, "R");
        picture.fillBox(66, 29, 98, 33, 0xE0E0FF);
        // With bitAnd the white of the leaf's image leaves the tinted box as it is, and only what
        // was drawn shows.
        picture.drawImage(leaf.image(), 66, 29, CopyMode::bitAnd);
        // A negative width mirrors: the image starts at its right edge, 82, and covers 74 to 82.
        // The next call does the same with the height.
        picture.drawImage(leaf.image(), {82, 29, -8, 8}, CopyMode::bitAnd);
        picture.drawImage(leaf.image(), {82, 37, 8, -8}, CopyMode::bitAnd);
        picture.isSmooth = true;
        picture.drawImage(leaf.image(), {91, 29, 6, 4}, CopyMode::bitAnd);
        picture.drawImage(leaf.image(), {66, 39, 20, 18});
        picture.isSmooth = false;
        picture.drawImage(leaf.image(), {87, 39, 11, 18}, CopyMode::bitXor);
    }

    void texts() {
        picture.font = QFont(QStringLiteral("Courier New"), 14, QFont::Bold);
        picture.foreColour = red;
        picture.fillStyle = FillStyle::solid;
        picture.fillColour = yellow;
        for (int i = 1; i <= 4; ++i) {
            const std::string number = std::to_string(i * i * i);
            const QSizeF size = picture.textSize(number);
            const float x = 5 + 7.0F * (i - 1);
            picture.drawCircle(x, 56, 2.2F, yellow);
            // textSize answers in the picture's units, so subtracting half of it centres the
            // number in its circle.
            picture.drawText(x - size.width() / 2, 56 - size.height() / 2, number);
        }
        picture.fillStyle = FillStyle::transparent;
    }

    Picture picture{1200 * 15, 720 * 15};

  private:
    void caption(float x, const char* text, float y = 1) {
        picture.foreColour = black;
        picture.font.setPointSizeF(12);
        picture.drawText(x, y, text);
    }
};

}  // namespace

TEST(Picture, showsAllItCanDrawOnOnePage) {
    Gallery gallery;
    gallery.lines();
    gallery.pattern(33, false, "Exact");
    gallery.pattern(64, true, "Smooth");
    gallery.shapes();
    gallery.inverting();
    gallery.floods();
    gallery.copies();
    gallery.texts();
    gallery.picture.drawBox(0, 0, 100, 60, red);
    // Only the saving is checked; whether the drawings are right is left to the eye.
    EXPECT_TRUE(gallery.picture.image().save(QCoreApplication::applicationDirPath() +
                                             QStringLiteral("/pictureGallery.png")));
}
