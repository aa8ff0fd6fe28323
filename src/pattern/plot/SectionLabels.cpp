/*
 * Measures where the section numbers and trims stand, draws them, and finds which one lies at a
 * place. computeSectionLabels has to run before the rest and again when the sections change, as
 * drawing and the tests for marks use the stored positions. Label n belongs to section n in the
 * order of the lines, whatever its place in the sewing order. Drawing and testing a number use the
 * same multiple of markUnit, so it is hit where it is seen.
 */
#include "pattern/plot/SectionLabels.h"

#include "core/text/numbers.h"
#include "geometry/points/singleSegment.h"
#include "pattern/placeOnPath.h"
#include "pattern/plot/plotDisplay.h"

#include <algorithm>

using platform::Picture;

namespace {

// In the unit of marks.
constexpr float numberRadius = 3;
constexpr float trimRadius = 2;

MyPoint middleOf(const PlotLine& line) {
    return {(line.x1 + line.x2) / 2, (line.y1 + line.y2) / 2};
}

void drawRing(Picture& picture, MyPoint centre, double radius) {
    centre.plotMe(picture, plotColours::red, "circle", MyMath::toSingle(radius), false);
}

void drawCentred(Picture& picture, MyPoint centre, std::string_view text) {
    const QSizeF size = picture.textSize(text);
    // A text of 20 by 10 around (50, 50) is placed at (40, 45).
    picture.drawText(MyMath::toSingle(centre.x - size.width() / 2),
                     MyMath::toSingle(centre.y - size.height() / 2), text);
}

// The number, from 1, of the first mark that fits; 0 for none.
template <typename Marks, typename Test>
int firstThat(const Marks& marks, Test&& test) {
    const auto found = std::find_if(marks.begin(), marks.end(), test);
    return found == marks.end() ? 0 : static_cast<int>(found - marks.begin()) + 1;
}

}  // namespace

// The array must have been analysed since its last change, because the sections serve as indexes
// into its lines. At a locScale of 0.5 a number stands halfway along its section.
void SectionLabels::computeSectionLabels(const SegmentArray& array, double locScale) {
    labelPoints.clear();
    trimLines.clear();
    for (const Section& section : array.info.sections) {
        labelPoints.push_back(placeOnPath(array.linesOf(section), locScale));
        if (section.first == 0) continue;
        const MyPoint from = array.lines[section.first - 1].end();
        const MyPoint to = array.lines[section.first].start();
        trimLines.push_back({from.x, from.y, to.x, to.y});
    }
}

void SectionLabels::drawSectionNumbers(Picture& picture, const sectionInfo& info, int highlighted) const {
    constexpr int yellow = 0x00FFFF;
    const float radius = MyMath::toSingle(numberRadius * markUnit(picture));
    // The texts are drawn in the picture's own colour, so it is changed for them and put back at
    // the end.
    const int foreColour = picture.foreColour;
    picture.foreColour = plotColours::red;
    for (int number = 1; const MyPoint& label : labelPoints) {
        label.plotMe(picture, yellow, "circle", radius, true);
        // The info comes from the caller and may not have a section for each stored label; such a
        // label keeps its circle without a number.
        if (const Section* section = info.section(number))
            drawCentred(picture, label, numbers::toText(section->seqNum));
        if (number++ == highlighted) drawRing(picture, label, radius);
    }
    picture.foreColour = foreColour;
}

void SectionLabels::drawTrims(Picture& picture, int highlighted) const {
    for (int number = 1; const PlotLine& trim : trimLines) {
        drawTrim(picture, trim.start(), trim.end());
        if (number++ == highlighted) drawRing(picture, middleOf(trim), trimRadius * markUnit(picture));
    }
}

int SectionLabels::amIaSectionNumber(const Picture& picture, MyPoint place) const {
    const double reach = numberRadius * markUnit(picture);
    return firstThat(labelPoints,
                     [&](MyPoint label) { return MyMath::distancePoints(place, label) <= reach; });
}

int SectionLabels::amIaTrim(const Picture& picture, MyPoint place) const {
    const double reach = trimRadius * markUnit(picture);
    return firstThat(trimLines, [&](const PlotLine& trim) {
        return MyMath::distancePoints(place, middleOf(trim)) < reach;
    });
}

int amIaSection(const Picture& picture, const SegmentArray& array, MyPoint place) {
    const double reach = markUnit(picture);
    return firstThat(array.info.sections, [&](const Section& section) {
        const auto lines = array.linesOf(section);
        return std::any_of(lines.begin(), lines.end(), [&](const PlotLine& line) {
            const singleSegment segment{line.x1, line.y1, line.x2, line.y2};
            // A negative result counts as too far away. Where sections overlap, the earlier one is
            // returned, even if a later one is nearer.
            return segment.distanceFromPoint(place.x, place.y, reach) >= 0;
        });
    });
}
