/*
 * Drawings on small pictures are compared pixel by pixel, with rows of letters from rowsOf or with
 * another image. sizeInPixels makes coordinates equal to pixels, so the expected rows can be read
 * off directly; a few tests set a scale of their own. Where there would be too many rows to write
 * down, random drawings check a relation instead: what the inverting pen repeats must vanish, and
 * a clipped line must match the same line on a larger picture. The generators have fixed seeds, so
 * a failing round can be repeated.
 */
#include "platform/picture.h"

#include "support/installFolder.h"

#include <QImageReader>

#include <cmath>
#include <functional>
#include <gtest/gtest.h>
#include <limits>
#include <numbers>
#include <random>
#include <string>
#include <vector>

using namespace platform;

namespace {

constexpr int black = 0;
constexpr int white = 0xFFFFFF;
constexpr int red = 0x0000FF;
constexpr int green = 0x00FF00;
constexpr int blue = 0xFF0000;

using Rows = std::vector<std::string>;

void sizeInPixels(Picture& picture, int width, int height) {
    // Sizes count 15 units to a pixel, whatever scale the coordinates use.
    picture.setSize(width * 15, height * 15);
    picture.setScaleToPixels();
}

// One letter a pixel: "." for the back colour.
Rows rowsOf(const Picture& picture) {
    Rows rows;
    for (int y = 0; y < picture.pixelHeight(); ++y) {
        rows.emplace_back();
        for (int x = 0; x < picture.pixelWidth(); ++x) {
            switch (picture.pixel(x, y)) {
                case white:
                    rows.back() += '.';
                    break;
                case black:
                    rows.back() += '#';
                    break;
                case red:
                    rows.back() += 'r';
                    break;
                case green:
                    rows.back() += 'g';
                    break;
                case blue:
                    rows.back() += 'b';
                    break;
                default:
                    // Any mixed colour, such as one that comes from combining two images.
                    rows.back() += '?';
            }
        }
    }
    return rows;
}

}  // namespace

TEST(Picture, coversExactlyThesePixels) {
    struct Drawing {
        const char* name;
        std::function<void(Picture&)> draw;
        Rows rows;
    };
    const Drawing drawings[] = {
        {"lineWithBothEnds",
         [](Picture& p) { p.drawLine(1, 1, 5, 3, black); },
         {".......", ".#.....", "..##...", "....##.", ".......", "......."}},
        {"wideLine",
         [](Picture& p) {
             p.drawWidth = 3;
             p.drawLine(2, 2, 4, 2, black);
         },
         {".......", ".#####.", ".#####.", ".#####.", ".......", "......."}},
        {"dots",
         [](Picture& p) {
             // Three pixels on and three off, counted from the start of the line, both across and
             // down.
             p.drawStyle = DrawStyle::dot;
             p.drawLine(0, 0, 6, 0, black);
             p.drawLine(0, 0, 0, 5, black);
         },
         {"###...#", "#......", "#......", ".......", ".......", "......."}},
        {"boxes",
         [](Picture& p) {
             // The corners may come in any order, and both belong to the box: columns 3 to 6, rows
             // 3 to 5. The black box is drawn over a part of it.
             p.fillBox(6, 5, 3, 3, red);
             p.drawBox(0, 0, 4, 4, black);
         },
         {"#####..", "#...#..", "#...#..", "#..r#rr", "#####rr", "...rrrr"}},
        {"filledCircle",
         [](Picture& p) {
             p.fillStyle = FillStyle::solid;
             p.fillColour = green;
             p.drawCircle(3, 2, 2, black);
         },
         {"..###..", ".#ggg#.", ".#ggg#.", ".#ggg#.", "..###..", "......."}},
        // Two squares that overlap: what lies in both is outside.
        {"polygonByTheOddEvenRule",
         [](Picture& p) {
             p.fillStyle = FillStyle::solid;
             p.fillColour = red;
             // Both squares are one list of corners, so the way from (0, 0) to (2, 2) and back is
             // an edge too and leaves a blue pixel at (1, 1). The only inner pixel of the overlap,
             // (3, 3), stays white.
             const QPoint corners[] = {{0, 0}, {4, 0}, {4, 4}, {0, 4}, {0, 0},
                                       {2, 2}, {6, 2}, {6, 5}, {2, 5}, {2, 2}};
             p.drawPolygon(corners, blue);
         },
         {"bbbbb..", "bbrrb..", "brbbbbb", "brb.brb", "bbbbbrb", "..bbbbb"}},
        // Coordinates beyond the far edge are invisible, those of a chosen scale's edge are its last pixels.
        {"upwardScaleToItsEdges",
         [](Picture& p) {
             // 14 units on 7 pixels and 12 on 6 make 2 units a pixel, with y counted upwards. The
             // red line at x 4 from y 10 to 6 falls on column 2, rows 1 to 3. The edge x 14 would
             // be column 7 and is drawn on the last one, 6.
             p.setScale({0, 12, 14, -12});
             p.drawBox(0, 0, 14, 12, black);
             p.drawLine(4, 10, 4, 6, red);
         },
         {"#######", "#.r...#", "#.r...#", "#.r...#", "#.....#", "#######"}}};
    for (const Drawing& drawing : drawings) {
        Picture picture;
        sizeInPixels(picture, 7, 6);
        drawing.draw(picture);
        EXPECT_EQ(rowsOf(picture), drawing.rows) << drawing.name;
    }
}

TEST(Picture, losesADrawingWhenTheInvertingPenRepeatsIt) {
    std::mt19937 random(1);
    const auto number = [&](int from, int to) { return std::uniform_int_distribution(from, to)(random); };
    Picture picture;
    sizeInPixels(picture, 90, 70);
    picture.fillBox(10, 10, 60, 40, 0x80C0F0);
    const QImage before = picture.image().copy();
    picture.drawMode = DrawMode::invert;

    for (int round = 0; round < 200; ++round) {
        picture.drawWidth = number(1, 4);
        picture.drawStyle = static_cast<DrawStyle>(number(0, 4));
        // Starts at 1 so that at least one bit of the colour is set, for the path has to leave a
        // trace in the check below.
        const int colour = number(1, white);
        // A path that often runs back over itself.
        std::vector<Line> path{{45, 35, 45, 35}};
        for (int i = 0; i < 30; ++i) {
            const Line& last = path.back();
            // Each piece starts where the last one ended. Vertical steps are only -9, 0 or 9, so
            // pieces often meet or overlap.
            path.push_back({last.x2, last.y2, last.x2 + number(-9, 9), last.y2 + 9.0F * number(-1, 1)});
        }
        picture.drawLines(path, colour);
        ASSERT_NE(picture.image(), before);

        // The same lines one by one, in another order and the other way round.
        std::shuffle(path.begin(), path.end(), random);
        // This cancels the path only if a line covers the same pixels from either end, dashes
        // included, and if drawLines treats a pixel shared by several lines just as single calls
        // do.
        for (const Line& line : path)
            picture.drawLine(line.x2, line.y2, line.x1, line.y1, colour);
        ASSERT_EQ(picture.image(), before) << "round " << round;

        picture.fillStyle = static_cast<FillStyle>(number(0, 1));
        picture.fillColour = number(0, white);
        // Positions from -20 to 100 on a picture of 90 by 70 put shapes across the edges or wholly
        // outside, and the size can be 0.
        const float x = number(-20, 100), y = number(-20, 100), size = number(0, 60);
        for (int i = 0; i < 2; ++i) {
            picture.drawCircle(x, y, size, colour);
            picture.drawArc(y, x, size, 1, 5, colour);
            picture.drawBox(x, y, size, size, colour);
            picture.fillBox(y, x, size, size, colour);
            picture.drawText(x, y, "Quilt");
        }
        ASSERT_EQ(picture.image(), before) << "round " << round;
    }
}

// The inverting pen must not leave holes where the many short lines of a curve meet.
TEST(Picture, showsACurveWholeWithTheInvertingPen) {
    Picture picture;
    sizeInPixels(picture, 40, 1);
    picture.drawMode = DrawMode::invert;
    // Neighbouring lines share the pixel where they meet, and inverting it twice would bring the
    // white back. So the pen leaves out one end of each line: the last one, from 36 to 38, stops
    // at pixel 37, which makes 38 black pixels and two white ones.
    for (int x = 0; x < 38; x += 2)
        picture.drawLine(x, 0, x + 2, 0, white);
    EXPECT_EQ(rowsOf(picture).front(), std::string(38, '#') + "..");
}

TEST(Picture, drawsTheVisiblePartOfALineAsIfAllOfItWereThere) {
    std::mt19937 random(2);
    const auto number = [&] { return std::uniform_int_distribution(0, 399)(random); };
    Picture whole, window;
    sizeInPixels(whole, 400, 400);
    sizeInPixels(window, 40, 30);
    for (int round = 0; round < 3000; ++round) {
        whole.drawWidth = window.drawWidth = round % 3 + 1;
        whole.drawMode = window.drawMode = static_cast<DrawMode>(round % 2);
        const float x1 = number(), y1 = number(), x2 = number(), y2 = number();
        whole.drawLine(x1, y1, x2, y2, blue);
        // The window stands for the 40 by 30 pixels of the large picture that begin at (180, 190).
        // The same line moved by that corner often has its ends outside, and cutting it there must
        // not shift any of its visible pixels.
        window.drawLine(x1 - 180, y1 - 190, x2 - 180, y2 - 190, blue);
        ASSERT_EQ(window.image(), whole.image().copy(180, 190, 40, 30))
            << "round " << round << ": " << x1 << ',' << y1 << " to " << x2 << ',' << y2;
        whole.cls();
        window.cls();
    }
}

TEST(Picture, copesWithCoordinatesFarOutside) {
    const Rows empty(5, ".....");
    const Rows diagonal{"#....", ".#...", "..#..", "...#.", "....#"};
    constexpr float huge = std::numeric_limits<float>::max();
    constexpr float infinite = std::numeric_limits<float>::infinity();
    constexpr float none = std::numeric_limits<float>::quiet_NaN();
    struct Case {
        Line line;
        Rows rows;
    };
    // Finite ends, however far away, still give the part that crosses the picture. A line with an
    // infinite or undefined coordinate is not drawn at all.
    const Case cases[] = {
        {{-9999999, -9999999, 9999999, 9999999}, diagonal},
        {{4e9F, 4e9F, -4e9F, -4e9F}, diagonal},
        {{0, 0, huge, huge}, diagonal},
        {{-9999999, 2, 9999999, 2}, {".....", ".....", "#####", ".....", "....."}},
        {{-huge, 2, 1e12F, 2}, {".....", ".....", "#####", ".....", "....."}},
        {{-9999999, 9, 9999999, 9}, empty},
        {{-999999, 0, 0, -999999}, empty},
        {{huge, -huge, huge, huge}, empty},
        {{none, 0, 4, 4}, empty},
        {{0, 0, infinite, 4}, empty},
    };
    for (const bool isSmooth : {false, true}) {
        for (const auto& [line, rows] : cases) {
            Picture picture;
            sizeInPixels(picture, 5, 5);
            picture.isSmooth = isSmooth;
            picture.drawLine(line.x1, line.y1, line.x2, line.y2, black);
            // Smoothing may blend colours along a line, so in that mode only lines that miss the
            // picture are compared.
            if (!isSmooth || rows == empty) {
                EXPECT_EQ(rowsOf(picture), rows) << line.x1 << ',' << line.y1;
            }
            // From here on nothing is compared; the calls only have to come back, even for dashes
            // that begin millions of pixels away.
            picture.drawStyle = DrawStyle::dash;
            picture.drawWidth = 4;
            picture.drawLine(line.x1, line.y1, line.x2, line.y2, black);

            picture.drawStyle = DrawStyle::solid;
            picture.cls();
            for (const float size : {line.x1, line.y1, line.x2, line.y2}) {
                picture.drawCircle(size, 2, 1, black);
                picture.drawCircle(2, 2, size, black);
                picture.drawArc(2, size, size, 0, 6, black);
                // For the largest float, 2 * size overflows to infinity.
                picture.drawBox(size, size, 2 * size, size, black);
                picture.drawText(size, size, "x");
            }
        }
    }
}

TEST(Picture, drawsManyLinesWithColoursInTurn) {
    Picture picture;
    sizeInPixels(picture, 3, 4);
    const std::vector<Line> lines{{0, 0, 2, 0}, {0, 1, 2, 1}, {0, 2, 2, 2}, {0, 3, 2, 3}};
    picture.drawLines(lines, std::vector{red, blue});
    EXPECT_EQ(rowsOf(picture), (Rows{"rrr", "bbb", "rrr", "bbb"}));
}

TEST(Picture, drawsArcsCounterClockwiseWhateverTheScale) {
    for (const int up : {1, -1}) {
        Picture picture(21 * 15, 21 * 15);
        // One unit is one pixel, and (0, 0) is the middle of pixel (10, 10). With up = 1 y grows
        // downwards, with -1 upwards, yet the arc from 0 to pi / 2 must lie at the upper right
        // both times.
        picture.setScale({-10.5, -10.5 * up, 21, 21.0 * up});
        picture.drawArc(0, 0, 8, 0, std::numbers::pi / 2, black);
        int inside = 0;
        for (int i = 0; i < 21 * 21; ++i) {
            const int x = i % 21, y = i / 21;
            // A pixel outside the upper right quarter costs 100, more than an arc of radius 8 can
            // gain, so a single stray one fails the test.
            if (picture.pixel(x, y) == black) inside += x >= 10 && y <= 11 ? 1 : -100;
        }
        EXPECT_GT(inside, 8);
    }
}

TEST(Picture, fillsClosedShapesAndRunsOutOfLeakyOnes) {
    const auto drawn = [](bool isLeaky) {
        Picture picture;
        sizeInPixels(picture, 7, 6);
        picture.drawBox(1, 1, 5, 4, black);
        picture.setPixel(3, 2, red);
        // Opens the right edge of the box at (5, 3), so the colour also reaches everything around
        // it.
        if (isLeaky) picture.setPixel(5, 3, white);
        picture.fillStyle = FillStyle::solid;
        picture.fillColour = green;
        // The fill takes the connected pixels that have the colour of its start, so the red dot
        // stays in both cases.
        picture.fillSurface({2, 2});
        return rowsOf(picture);
    };
    EXPECT_EQ(drawn(false), (Rows{".......", ".#####.", ".#grg#.", ".#ggg#.", ".#####.", "......."}));
    EXPECT_EQ(drawn(true), (Rows{"ggggggg", "g#####g", "g#grg#g", "g#ggggg", "g#####g", "ggggggg"}));
}

// A labyrinth of one colour: every row and column matters, and filling with the colour that is there must
// end.
TEST(Picture, fillsLargeAndWindingSurfaces) {
    Picture picture;
    sizeInPixels(picture, 301, 300);
    // Walls stand in the odd columns. Those at 1, 5, 9 and so on leave row 0 open, those at 3, 7,
    // 11 leave row 299 open, so the only way from column 0 to column 300 runs up and down through
    // every even column.
    for (int x = 1; x < 301; x += 2)
        picture.drawLine(x, x % 4 == 1 ? 1 : 0, x, x % 4 == 1 ? 299 : 298, black);
    picture.fillStyle = FillStyle::solid;
    for (const int colour : {blue, blue, white}) {
        picture.fillColour = colour;
        picture.fillSurface({0, 150});
        // The far end of the labyrinth, which the colour reaches only through all the corridors.
        EXPECT_EQ(picture.pixel(300, 299), colour);
        EXPECT_EQ(picture.pixel(299, 150), black);
    }
    // A start outside the picture has nothing to fill and must simply return.
    picture.fillSurface({-1, 400});
}

TEST(Picture, returnsToTheKeptPicture) {
    Picture picture;
    sizeInPixels(picture, 4, 2);
    picture.drawLine(0, 0, 3, 0, black);
    // What is drawn so far becomes the ground to which cls returns; later drawings lie above it.
    picture.keep();
    picture.drawLine(1, 0, 1, 1, red);
    EXPECT_EQ(rowsOf(picture), (Rows{"#r##", ".r.."}));

    picture.cls();
    EXPECT_EQ(rowsOf(picture), (Rows{"####", "...."}));

    picture.drawLine(1, 0, 1, 1, red);
    // Takes away only the kept black line. The red one was drawn after keep and stays until the
    // next cls.
    picture.removePicture();
    EXPECT_EQ(rowsOf(picture), (Rows{".r..", ".r.."})) << "the drawing above stays";
    picture.cls();
    EXPECT_EQ(rowsOf(picture), (Rows{"....", "...."}));
}

TEST(Picture, showsALoadedPictureBelowTheDrawing) {
    QImage loaded(2, 1, QImage::Format_ARGB32);
    // Transparent pixels let the back colour through, as does the part of the picture that the
    // smaller image does not reach.
    loaded.fill(Qt::transparent);
    loaded.setPixelColor(0, 0, Qt::blue);
    Picture picture;
    sizeInPixels(picture, 3, 2);
    picture.drawLine(0, 1, 2, 1, black);
    // A new picture also clears the earlier drawing: the black line is gone without a call of cls.
    picture.setPicture(loaded);
    EXPECT_EQ(rowsOf(picture), (Rows{"b..", "..."}));
    picture.drawLine(0, 0, 0, 1, red);
    picture.cls();
    EXPECT_EQ(rowsOf(picture), (Rows{"b..", "..."}));
}

TEST(Picture, keepsItsContentWhenItsSizeOrBackColourChanges) {
    Picture picture;
    sizeInPixels(picture, 3, 2);
    picture.drawLine(0, 0, 2, 0, black);
    picture.keep();
    picture.drawLine(1, 1, 1, 1, red);
    // Only pixels without a drawing change their colour, in the kept picture as well as above it.
    // The pixels gained by the new size get the new back colour too.
    picture.setBackColour(green);
    picture.setSize(4 * 15, 3 * 15);
    EXPECT_EQ(rowsOf(picture), (Rows{"###g", "grgg", "gggg"}));
    picture.cls();
    EXPECT_EQ(rowsOf(picture), (Rows{"###g", "gggg", "gggg"}));
    // A picture without pixels must still accept drawing and clearing. Reading a pixel outside a
    // picture gives -1.
    picture.setSize(0, 0);
    picture.drawLine(0, 0, 9, 9, black);
    picture.cls();
    EXPECT_EQ(picture.pixel(0, 0), -1);
}

TEST(Picture, tellsWhatHasChanged) {
    Picture picture;
    sizeInPixels(picture, 100, 100);
    picture.drawLine(10, 10, 20, 12, black);
    picture.keep();
    // takeChanged also resets what it reports, so this call drops the first line and the newness
    // of the whole picture.
    picture.takeChanged();
    picture.drawLine(50, 60, 55, 62, black);
    EXPECT_EQ(picture.takeChanged(), QRect(QPoint(50, 60), QPoint(55, 62)));
    // cls changes only what was drawn since keep, columns 50 to 55. Joined with the next line, 52
    // to 57, this gives 50 to 57, and the kept line at (10, 10) is not part of it.
    picture.cls();
    picture.drawLine(52, 60, 57, 62, black);
    EXPECT_EQ(picture.takeChanged(), QRect(QPoint(50, 60), QPoint(57, 62)));
}

TEST(Picture, combinesImages) {
    Picture source;
    sizeInPixels(source, 3, 1);
    source.setPixel(0, 0, black);
    source.setPixel(1, 0, red);
    // The source is black, red, white on a blue ground, with a fourth column that is white and not
    // covered. Red 0x0000FF and blue 0xFF0000 share no bit, so bitAnd gives black and bitOr
    // 0xFF00FF, shown as "?". bitOrNot inverts the source first: black becomes white and covers
    // the blue, white becomes 0 and leaves it.
    const std::pair<CopyMode, const char*> cases[] = {
        {CopyMode::copy, "#r.."},    // black, red and white copied over
        {CopyMode::bitAnd, "##b."},  // blue and ...
        {CopyMode::bitOr, "b?.."},  {CopyMode::bitXor, "b??."}, {CopyMode::bitOrNot, ".?b."},
    };
    for (const auto& [mode, row] : cases) {
        Picture picture;
        sizeInPixels(picture, 4, 1);
        picture.fillBox(0, 0, 2, 0, blue);
        picture.drawImage(source.image(), 0, 0, mode);
        EXPECT_EQ(rowsOf(picture), Rows{row}) << static_cast<int>(mode);
    }
}

TEST(Picture, stretchesAndMirrorsImages) {
    Picture source;
    sizeInPixels(source, 2, 2);
    source.setPixel(0, 0, red);
    source.setPixel(1, 1, blue);
    // A negative width or height mirrors and counts back from the given edge: {2, 4, 2, -2} covers
    // rows 2 and 3 upside down. With -1 only the blue corner pixel is still inside. In the last
    // case the image's middle lies at (0, 0), so the picture shows nothing but its blue quarter.
    const std::pair<Scale, Rows> cases[] = {
        {{0, 0, 2, 2}, {"r...", ".b..", "....", "...."}},
        {{2, 0, -2, 2}, {".r..", "b...", "....", "...."}},
        {{2, 4, 2, -2}, {"....", "....", "...b", "..r."}},
        {{0, 0, 4, 4}, {"rr..", "rr..", "..bb", "..bb"}},
        {{-1, -1, 2, 2}, {"b...", "....", "....", "...."}},
        {{-4e9, -4e9, 8e9, 8e9}, {"bbbb", "bbbb", "bbbb", "bbbb"}},
    };
    for (const auto& [target, rows] : cases) {
        Picture picture;
        sizeInPixels(picture, 4, 4);
        picture.drawImage(source.image(), target);
        EXPECT_EQ(rowsOf(picture), rows) << target.left << ' ' << target.width;
    }
    // For the eye, too, all pixels up to the edge are covered.
    Picture smooth;
    sizeInPixels(smooth, 8, 1);
    smooth.isSmooth = true;
    // Reaches from 0.4 to 4.6, and the pixels 0 and 4, touched only in part, must be as red as the
    // others.
    smooth.drawImage(source.image().copy(0, 0, 1, 1), Scale{0.4, 0, 4.2, 1});
    EXPECT_EQ(rowsOf(smooth), Rows{"rrrrr..."});

    // Onto itself: what is copied is what was there.
    Picture picture;
    sizeInPixels(picture, 4, 1);
    picture.setPixel(0, 0, red);
    // Copying in place from left to right would read the red just written and spread it over the
    // whole row.
    picture.drawImage(picture.image(), 1, 0);
    EXPECT_EQ(rowsOf(picture), Rows{"rr.."});
}

TEST(Picture, centresTextsInItsUnits) {
    for (const int up : {1, -1}) {
        Picture picture(100 * 15, 100 * 15);
        picture.setScale({0, up > 0 ? 0.0 : 10.0, 10, 10.0 * up});
        const QSizeF size = picture.textSize("88");
        // The same formula has to centre the text whether y grows downwards or upwards, so the
        // height from textSize must follow the direction of the scale.
        picture.drawText(5 - size.width() / 2, 5 - size.height() / 2, "88");
        const QRect drawn = picture.takeChanged();  // everything, for it is new
        ASSERT_EQ(drawn, QRect(0, 0, 100, 100));
        raster::Bounds letters;
        for (int i = 0; i < 100 * 100; ++i) {
            const int x = i % 100, y = i / 100;
            if (picture.pixel(x, y) != white) letters.add(x, y, x, y);
        }
        EXPECT_NEAR((letters.left + letters.right) / 2.0, 50, 1.5);
        // More room than across, since digits need not sit exactly midway in the height of their
        // line.
        EXPECT_NEAR((letters.top + letters.bottom) / 2.0, 50, 3);
    }
}

TEST(Picture, savesWhatItShows) {
    const TemporaryInstallFolder folder({{"Quilts\\old.txt", ""}});
    Picture picture;
    sizeInPixels(picture, 5, 3);
    picture.drawLine(0, 0, 4, 2, red);
    // The last extension decides the format, in capitals too: "Star.qlt.bmp" becomes a BMP and
    // "Star.PNG" a PNG.
    for (const auto& [name, format] :
         {std::pair("Quilts\\Star.qlt.bmp", "bmp"), std::pair("Quilts\\Star.PNG", "png")}) {
        ASSERT_TRUE(picture.save(folder.path(name)));
        const QString file = realPath(folder.path(name));
        EXPECT_EQ(QImageReader::imageFormat(file), format);
        EXPECT_EQ(QImage(file).convertToFormat(QImage::Format_RGB32), picture.image());
    }
    // save does not create missing folders; it reports failure.
    EXPECT_FALSE(picture.save(folder.path("missing\\Star.bmp")));
}
