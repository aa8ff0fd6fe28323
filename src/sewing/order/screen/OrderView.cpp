/*
 * Draws the sections, trims and marks of an order editor that it only reads, and tells which of
 * them lies under the pointer. A full redraw paints lines first and marks above them, then keeps
 * the picture; hovering or pressing lays a passing highlight over that. Marks are measured by
 * displayScale both when they are drawn and when they are hit, so what is seen and what is caught
 * agree. Above a certain number of sections a coarse grid thins the marks out.
 */
#include "sewing/order/screen/OrderView.h"

#include "core/text/numbers.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/brightenColor.h"

#include <algorithm>

namespace sewingOrder {

namespace {

// The radius of a number's disc, in pixels. All other marks are measured by it.
constexpr int markPixels = 20;
// Shares of the number's disc: at 20 pixels the start dot has a radius of about 7, the end square
// half a side of 8 and the trim disc a radius of 10.
constexpr double startSize = 1 / 3.0, endSize = 1 / 2.5, trimSize = 1 / 2.0;
// With more sections than this, marks lie upon each other by the dozen.
constexpr int crowd = 300;

/// Tells which marks are worth drawing: those in sight, and in a crowd only the first of those that cover
/// each other, which is also the one that a touch takes.
class Sieve {
  public:
    // A cell of 0 switches the grid off. Otherwise it covers the picture and a margin on each
    // side: 800 pixels with a margin of 20 and cells of 40 give 840 / 40 + 1 = 22 columns, and the
    // rightmost pixel allowed, 820, falls into column 21, the last.
    Sieve(const platform::Picture& onPicture, int sections, double markSize)
        : picture(onPicture),
          margin(numbers::toInt32(markPixels * platform::pixelRatio())),
          cell(sections > crowd ? numbers::toInt32(2 * markSize * margin) : 0),
          across(cell ? (picture.pixelWidth() + 2 * margin) / cell + 1 : 0),
          isTaken(cell ? across * ((picture.pixelHeight() + 2 * margin) / cell + 1) : 0) {}

    // Asking has an effect: in a crowd a place that is let through takes its cell, so ask once for
    // each mark and in the order of precedence.
    bool lets(MyPoint place) {
        const QPoint pixel = picture.toPixel(place.x, place.y);
        if (pixel.x() < -margin || pixel.y() < -margin || pixel.x() > picture.pixelWidth() + margin ||
            pixel.y() > picture.pixelHeight() + margin)
            return false;
        // The test for sight comes before this, and it also keeps the index below from being
        // negative or too large.
        if (cell == 0) return true;
        return !std::exchange(isTaken[(pixel.y() + margin) / cell * across + (pixel.x() + margin) / cell], 1);
    }

  private:
    // Only a reference, so a sieve must not outlive the picture. Here they are locals of one
    // drawing pass.
    const platform::Picture& picture;
    // The order of declaration matters: cell is computed from margin, across from cell, and
    // isTaken from all three.
    int margin, cell, across;
    std::vector<char> isTaken;
};

}  // namespace

OrderView::OrderView(const OrderEditor& shown) : editor(shown) {
    box()->setObjectName(QStringLiteral("picOptimize"));
    picture().font = font();
    picture().font.setPixelSize(18);
    picture().font.setBold(true);
    setZoomFactors("1,1.5,2,2.5,3,3.5,4");
    connect(this, &ZoomView::viewChanged, this, &OrderView::optRedraw);
    connect(box(), &PictureBox::moved, this, [this](const PictureBox::Pointer& pointer) {
        // With a button down the pointer may be dragging, so the highlight stays as it is.
        if (pointer.buttons == Qt::NoButton) optFlatHilite(hitAt(pointer));
    });
    // A finger does not hover: it sees what it has caught before it lets go.
    connect(box(), &PictureBox::pressed, this,
            [this](const PictureBox::Pointer& pointer) { optFlatHilite(hitAt(pointer)); });
}

/// The drawing fills the view, so that the marks of a flat pattern have room too.
void OrderView::initView() {
    // A pattern of 200 by 100 in a view of 800 by 400 gets a margin of 30 and a shape of 2. Shown
    // are max(130, 230 / 2) = 130 down and 260 across, starting 30 left of the pattern and 15
    // above it. A pattern without any extent gets a margin of 1, so the scale never becomes zero.
    const Box& pattern = editor.table.box();
    const double across = double{pattern.maxX} - pattern.minX;
    const double down = double{pattern.maxY} - pattern.minY;
    const double larger = std::max(across, down);
    const double margin = larger > 0 ? 0.15 * larger : 1;
    const double shape = static_cast<double>(width()) / std::max(height(), 1);
    const double shownDown = std::max(down + margin, (across + margin) / shape);
    const double shownAcross = shownDown * shape;
    loadDims(pattern.minX + (across - shownAcross) / 2, pattern.minY + (down - shownDown) / 2, shownAcross,
             shownDown);
}

// The length in pattern units that markPixels cover at the present zoom. It shrinks as less of the
// pattern is shown, which keeps marks the same size on the screen.
double OrderView::displayScale() const {
    constexpr int twipsInPixel = 15;
    return markPixels * twipsInPixel * picture().scale().width / std::max(picture().width(), 1.0);
}

Hit OrderView::hitAt(const PictureBox::Pointer& pointer) const {
    return editor.optWhoAmI({pointer.x, pointer.y}, displayScale());
}

void OrderView::optRedraw() {
    // The redraw wipes the highlight. Were it still remembered, the next move over the same mark
    // would count as no change and draw nothing.
    highlighted = {};
    const OrderTable& table = editor.table;
    // Without sections there is no current one to index below.
    if (table.sectionCount() == 0) return;
    picture().isSmooth = table.sectionCount() <= crowd;
    drawRows(table.rows(), editor.currentSectionOnly ? plotColours::lightGrey : plotColours::sewn, 2);
    if (editor.currentSectionOnly)
        drawRows(table.rowsOf(table.sections()[editor.current()]), plotColours::sewn, 2);
    drawTrims();
    optDrawMarks();
    // Must come after the last mark: this is the ground to which cls() returns when a highlight
    // goes.
    picture().keep();
}

void OrderView::drawRows(std::span<const Row> rows, int colour, int width) {
    // The buffer is a member so that its memory serves again at the next drawing; its contents
    // mean nothing between calls.
    lines.resize(rows.size());
    std::ranges::transform(rows, lines.begin(), [](const Row& row) {
        return platform::Line{row.x1, row.y1, row.x2, row.y2};
    });
    picture().drawWidth = width;
    drawManyLines(picture(), lines, {colour, colour});
    picture().drawWidth = 1;
}

void OrderView::drawSewn(std::span<const Row> rows) {
    drawRows(rows, plotColours::blue, 4);
}

void OrderView::drawTrims() {
    const auto& sections = editor.table.sections();
    lines.clear();
    // The trim before section i runs from the end of its predecessor, so n sections give n - 1
    // trims.
    for (std::size_t i = 1; i < sections.size(); ++i)
        lines.push_back(
            {sections[i - 1].end.x, sections[i - 1].end.y, sections[i].start.x, sections[i].start.y});
    picture().drawStyle = platform::DrawStyle::dash;
    picture().drawLines(
        lines, editor.showTrims ? plotColours::trim : Defines::brightenColor(plotColours::trim, 140));
    picture().drawStyle = platform::DrawStyle::solid;
    if (!editor.showTrims) return;
    Sieve sieve(picture(), editor.table.sectionCount(), trimSize);
    // Trim i lies between sections i and i + 1, so the last section has none.
    for (int i = 0; i + 1 < editor.table.sectionCount(); ++i) {
        const MyPoint middle = editor.table.getTrimCenterPoint(i);
        if (sieve.lets(middle)) drawDisc(middle, trimSize, plotColours::trim, plotColours::trim);
    }
}

void OrderView::optDrawMarks() {
    const auto& sections = editor.table.sections();
    const int count = editor.table.sectionCount();
    if (editor.currentSectionOnly) {
        optDrawNumber(editor.current(), plotColours::highlight);
        optDrawEndPoints(sections[editor.current()]);
        return;
    }
    // End points are sieved at twice their size: at a pixel ratio of 1 the square of 16 pixels
    // gets cells of 32.
    Sieve numbers(picture(), count, 1), starts(picture(), count, 2 * startSize),
        ends(picture(), count, 2 * endSize);
    for (const Section& section : sections) {
        // Asked on a line of its own, so that both sieves see every section. If either end is let
        // through, both are drawn, and no start appears without its end.
        const bool showsStart = starts.lets(section.start);
        if (ends.lets(section.end) || showsStart) optDrawEndPoints(section);
    }
    // Numbers come after all end points and so lie above them. In a crowd the lowest number of a
    // cell wins.
    for (int i = 0; i < count; ++i)
        if (numbers.lets(sections[i].numberPlace)) optDrawNumber(i, plotColours::highlight);
}

/// The end is square, so that the two differ by more than their colour.
void OrderView::optDrawEndPoints(const Section& section) {
    const float half = MyMath::toSingle(endSize * displayScale());
    const MyPoint end = section.end;
    picture().fillBox(end.x - half, end.y - half, end.x + half, end.y + half, plotColours::red);
    drawDisc(section.start, startSize, plotColours::green, plotColours::green);
}

void OrderView::optDrawNumber(int section, int rim) {
    const MyPoint place = editor.table.sections()[section].numberPlace;
    drawDisc(place, 1, plotColours::highlight, rim);
    const std::string number = numbers::toText(section + 1);
    // From 1000 on the number has four digits and needs the smaller type to stay within its disc.
    picture().font.setPixelSize(number.size() > 3 ? 14 : 18);
    const QSizeF size = picture().textSize(number);
    picture().foreColour = plotColours::sewn;
    picture().drawText(MyMath::toSingle(place.x - size.width() / 2),
                       MyMath::toSingle(place.y - size.height() / 2), number);
}

void OrderView::drawDisc(MyPoint centre, double size, int colour, int rim) {
    picture().fillStyle = platform::FillStyle::solid;
    picture().fillColour = colour;
    // A rim of another colour is drawn as a ring 3 wide. Width and fill are put back below,
    // because the line drawing counts on them.
    picture().drawWidth = rim == colour ? 1 : 3;
    picture().drawCircle(centre.x, centre.y, MyMath::toSingle(size * displayScale()), rim);
    picture().drawWidth = 1;
    picture().fillStyle = platform::FillStyle::transparent;
}

void OrderView::optFlatHilite(Hit hit) {
    const bool hasMarks = !editor.currentSectionOnly || hit.section == editor.current();
    // With only the current section's marks on show, the number or end of another section is not
    // visible there, so such a hit counts as one on its line.
    if (!hasMarks && hit.kind != Hit::hitNone && hit.kind != Hit::hitTrim) hit.kind = Hit::hitSection;
    // Compared after the change above, so that moving along one line does not repaint at every
    // step.
    if (std::exchange(highlighted, hit) == hit) return;
    picture().cls();
    if (hit.kind == Hit::hitNone) return;
    const Section& section = editor.table.sections()[hit.section];
    if (hit.kind == Hit::hitTrim) {
        drawDisc(editor.table.getTrimCenterPoint(hit.section), trimSize, plotColours::trim, plotColours::red);
    } else if (hit.kind == Hit::hitNumber) {
        optDrawNumber(hit.section, plotColours::red);
    } else if (hit.kind == Hit::hitSection) {
        // A wide band with the thin line on top of it. The band covers the marks, which is why
        // they are drawn again.
        drawRows(editor.table.rowsOf(section), plotColours::highlight, 7);
        drawRows(editor.table.rowsOf(section), plotColours::sewn, 2);
        optDrawMarks();
    } else {
        const MyPoint point = hit.kind == Hit::hitStart ? section.start : section.end;
        // 0.6 is enough to hide the end square, whose corners are 0.4 * 1.414 = 0.57 away from its
        // centre.
        drawDisc(point, 0.6, plotColours::blue, plotColours::blue);
    }
}

}  // namespace sewingOrder
