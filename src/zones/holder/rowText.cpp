/*
 * Turns a row of a design into the tagged text block of a zone project and back. For a row that is
 * no duplicate, write stores the pattern starts, their boxes and the points, and read takes the
 * same tags and gives nothing as soon as they disagree. Where write has led patterns on to their
 * neighbours, it lists them in LEDON, and read takes those joins out again. header and blocks cut
 * a whole project into views of its text, so that text has to outlive them.
 */
#include "zones/holder/rowText.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListClipping.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListings.h"
#include "pattern/files/Encryption.h"

#include <cmath>

namespace rowText {

using xmiUtils::makeTag;
using xmiUtils::viewTag;

namespace {

std::string countText(std::size_t count) {
    return numbers::toText(static_cast<std::int64_t>(count));
}

/// Leads each pattern on to the start of the next one where that is near, and lists those that it has.
RowData mergeCloseJoins(const RowData& row, std::vector<std::string>& ledOn) {
    RowData merged;
    merged.points.reserve(row.points.size() + row.patterns.size());
    for (std::size_t i = 0; i < row.patterns.size(); ++i) {
        const auto path = row.patternPoints(i);
        // isPlace keeps a break mark at either end from being measured as if it were a position.
        if (!merged.points.empty() && !path.empty() && isPlace(merged.points.back()) &&
            isPlace(path.front()) && MyMath::distancePoints(merged.points.back(), path.front()) < 0.25F) {
            // The copied point goes in before the next start is noted, so it belongs to the
            // earlier pattern, and that pattern's box has to grow with it or readPatterns could
            // refuse the row. With near patterns of 3 and 4 points, the points become 3 + 1 + 4 =
            // 8, the starts 0 and 4, and ledOn gets "0".
            merged.points.push_back(path.front());
            merged.patterns.back().box.widen(path.front());
            ledOn.push_back(countText(merged.patterns.size() - 1));
        }
        // Each pattern of the row gives one here, even an empty one, so an index in ledOn holds
        // before and after the merge.
        merged.patterns.push_back({merged.points.size(), row.patterns[i].box});
        merged.points.insert(merged.points.end(), path.begin(), path.end());
    }
    return merged;
}

void appendPatterns(std::string& block, const RowData& row) {
    // The room that other readers make for the points.
    constexpr std::size_t step = 10000;
    std::vector<std::string> starts, boxes;
    for (const RowData::Pattern& pattern : row.patterns) {
        starts.push_back(countText(pattern.start));
        boxes.push_back(pattern.box.toString());
    }
    // PSIZE is the first multiple of step above the number of points, never equal to it: 0 and
    // 9999 points give 10000, and 10000 give 20000.
    block += makeTag(text::join(starts, ","), "PATBREAKS") + "\r\n" +
             makeTag(text::join(boxes, ","), "PATEXTENTS") + "\r\n" +
             makeTag(countText((row.points.size() / step + 1) * step), "PSIZE") + "\r\n";
}

/// Older projects have a breakPoint for every break, also where only an edge has made it. So that is what a
/// cut mark is in the text, and the other way round.
std::vector<MyPoint> swappedBreaks(std::vector<MyPoint> points) {
    // The two marks trade places, so a second pass restores the first list. That is why
    // appendPoints and readPoints both call this, and why neither can drop it alone.
    for (MyPoint& point : points)
        if (isPenUp(point)) point = point == breakPoint ? PointListUtils::cutMark : breakPoint;
    return points;
}

void appendPoints(std::string& block, const RowData& row) {
    appendPatterns(block, row);
    // PATIDX carries the number of points, which read compares with what it gets out of ROWDATA.
    block += makeTag(countText(row.points.size()), "PATIDX") + "\r\n<ROWDATA>";
    block += Utils::pointsToHashList(swappedBreaks(row.points));
    block += "</ROWDATA>";
}

/// Unlike a point list, this takes nothing for a break that is none.
std::optional<std::vector<MyPoint>> readPoints(std::string_view list) {
    // Declared out here because list views this text until the loop below is done.
    std::string unveiled;
    if (list.find(':') != std::string_view::npos) list = unveiled = Encryption::unscrambleText(list);
    const auto skip = [&list](char separator) {
        if (!list.starts_with(separator)) return false;
        list.remove_prefix(1);
        return true;
    };
    std::vector<MyPoint> points;
    // "1,2#3,4" gives (1,2) and (3,4). A '#' is demanded before each point but the first, and a
    // missing number or separator ends the reading with nothing. An empty list is valid and gives
    // no points.
    while (!list.empty()) {
        MyPoint point;
        if (!points.empty() && !skip('#')) return std::nullopt;
        if (!numbers::takeFloat(list, point.x) || !skip(',') || !numbers::takeFloat(list, point.y))
            return std::nullopt;
        points.push_back(point);
    }
    return swappedBreaks(std::move(points));
}

bool areAlike(const DesignBox& a, const DesignBox& b) {
    // Empty boxes have crossed edges, for which the containment test below would mean nothing, so
    // they match only each other. Other boxes may differ by about 0.01 at each edge.
    if (a.isEmpty() || b.isEmpty()) return a.isEmpty() == b.isEmpty();
    return a.grown(0.01F).contains(b) && b.grown(0.01F).contains(a);
}

/// Measures the patterns anew and holds that against the stored boxes, which shows up a wrong start. Older
/// projects have spare boxes between those that count.
bool readPatterns(RowData& row, const std::vector<int>& starts, const std::vector<DesignBox>& boxes) {
    if (starts.empty()) return row.points.empty();
    // Starts may repeat, and the last may equal the number of points; such patterns are empty.
    // Sorted from 0 they cannot be negative, which the casts rely on.
    if (starts.front() != 0 || !std::ranges::is_sorted(starts) ||
        static_cast<std::size_t>(starts.back()) > row.points.size())
        return false;
    // All starts go in before a pattern is measured, since a pattern stores no end of its own and
    // the next start has to supply it.
    for (const int start : starts)
        row.patterns.push_back({static_cast<std::size_t>(start), RowData::noBox});
    auto stored = boxes.begin();
    for (std::size_t i = 0; i < row.patterns.size(); ++i) {
        const DesignBox box = row.patterns[i].box = RowData::boxAround(row.patternPoints(i));
        // The search goes on behind the last match, so the order counts and no box serves twice.
        // With patterns A and B and stored boxes A, X, B, the X is skipped; without the B the row
        // is refused.
        stored =
            std::find_if(stored, boxes.end(), [&](const DesignBox& other) { return areAlike(box, other); });
        if (stored == boxes.end()) return false;
        ++stored;
    }
    return true;
}

/// Takes the joins of mergeCloseJoins out again. A pattern that has grown by one may no longer fit the zone
/// in which it was, and a quilt that is half sewn would be cut in other places.
bool partJoins(RowData& row, const std::vector<int>& ledOn) {
    if (ledOn.empty()) return true;
    RowData parted;
    parted.points.reserve(row.points.size());
    // next moves only when its index comes up, so a repeated, unsorted or too high index leaves it
    // short of the end, and the result is false.
    auto next = ledOn.begin();
    for (std::size_t i = 0; i < row.patterns.size(); ++i) {
        auto path = row.patternPoints(i);
        if (next != ledOn.end() && *next == static_cast<int>(i)) {
            // A pattern that was led on needs a point to give back and a pattern behind it.
            if (path.empty() || i + 1 == row.patterns.size()) return false;
            // With 8 points, starts 0 and 4 and ledOn 0, the first pattern shrinks from 4 points
            // to 3 and the second then starts at 3. The box is measured afresh, as the dropped
            // point may have set an edge.
            path = path.first(path.size() - 1);
            ++next;
        }
        parted.patterns.push_back({parted.points.size(), RowData::boxAround(path)});
        parted.points.insert(parted.points.end(), path.begin(), path.end());
    }
    row.points = std::move(parted.points);
    row.patterns = std::move(parted.patterns);
    return next == ledOn.end();
}

}  // namespace

std::string write(const RowData& row, bool clearBreaks) {
    std::string block = makeTag(row.dims.rounded(4).toString(), "ROWDIMS") + "\r\n" +
                        makeTag(numbers::toText(row.dupIdx), "DUPIDX") + "\r\n" +
                        makeTag(numbers::toText(row.dupOffset), "DUPOFFSET") + "\r\n";
    if (row.isDupRow()) {
        // A duplicate gets pattern tags without starts or boxes, and neither PATIDX nor ROWDATA.
        // read returns before it would look for them.
        appendPatterns(block, {});
        block += text::lineEnd;
    } else if (clearBreaks && row.patterns.size() > 1) {
        std::vector<std::string> ledOn;
        appendPoints(block, mergeCloseJoins(row, ledOn));
        if (!ledOn.empty()) block += "\r\n" + makeTag(text::join(ledOn, ","), "LEDON");
    } else {
        appendPoints(block, row);
    }
    return block;
}

std::optional<RowData> read(std::string_view block) {
    const auto dims = DesignBox::read(viewTag(block, "ROWDIMS"));
    const auto dupIdx = readIndex(viewTag(block, "DUPIDX"));
    if (!dims || !dupIdx || *dupIdx < -1) return std::nullopt;
    RowData row;
    row.dims = *dims;
    row.dupIdx = *dupIdx;
    if (row.isDupRow()) {
        const auto offset = viewTag(block, "DUPOFFSET");
        if (!numbers::isNumber(offset)) return std::nullopt;
        row.dupOffset = numbers::toFloat(offset);
        return row;
    }
    auto points = readPoints(viewTag(block, "ROWDATA"));
    const auto starts = readIndexes(viewTag(block, "PATBREAKS"));
    const auto boxes = patternBoxes(block);
    // A missing or unreadable PATIDX is unequal to every count, so it refuses the row just as a
    // wrong count does.
    if (!points || !starts || !boxes ||
        readIndex(viewTag(block, "PATIDX")) != static_cast<int>(points->size()))
        return std::nullopt;
    row.points = std::move(*points);
    const auto ledOn = readIndexes(viewTag(block, "LEDON"));
    // The stored boxes were made with the joining points in, so readPatterns has to see these
    // before partJoins removes them.
    if (!readPatterns(row, *starts, *boxes) || !ledOn || !partJoins(row, *ledOn)) return std::nullopt;
    return row;
}

std::string report(const RowData& row) {
    const auto line = [](const std::string& value, const std::string& name) {
        return "  " + makeTag(value, name) + "\r\n";
    };
    std::string starts, boxes;
    for (std::size_t i = 0; i < row.patterns.size(); ++i) {
        starts += line(countText(row.patterns[i].start), "PATBREAK" + countText(i));
        boxes += line(row.patterns[i].box.toString(), "PATEXT" + countText(i));
    }
    return line(countText(row.points.size()), "POINTS") + starts + "\r\n" + boxes + "\r\n" +
           line(numbers::toText(row.dupIdx), "DUPROW") + "  " +
           makeTag(numbers::toText(row.dupOffset), "DUPOFFSET");
}

std::string_view header(std::string_view project) {
    // Without a "<ROW0>", find gives npos and the whole text counts as header.
    return project.substr(0, project.find("<ROW0>"));
}

std::vector<std::string_view> blocks(std::string_view project) {
    std::vector<std::string_view> found;
    for (;;) {
        // The number asked for is how many were found so far, so a gap ends the list: ROW0, ROW1
        // and ROW3 give two blocks.
        const auto block = viewTag(project, "ROW" + countText(found.size()));
        if (block.empty()) return found;
        found.push_back(block);
        project.remove_prefix(static_cast<std::size_t>(block.data() - project.data()) + block.size());
    }
}

std::vector<DesignBox> envelopes(std::string_view project, std::size_t rowCount) {
    std::vector<DesignBox> boxes;
    for (const auto entry : text::split(viewTag(header(project), "QROWDIMS"), "~")) {
        // Entries are parted by "~" because a box has commas of its own. One bad entry empties the
        // list, so a caller can index a list that is not empty by row.
        const auto box = DesignBox::read(entry);
        if (!box) return {};
        boxes.push_back(*box);
    }
    if (boxes.size() != rowCount) return {};
    return boxes;
}

std::optional<std::vector<DesignBox>> patternBoxes(std::string_view block) {
    const auto edges = text::split(viewTag(block, "PATEXTENTS"), ",");
    // Four numbers make a box: 8 give two boxes, 6 give nothing.
    if (edges.size() % 4 != 0 || !std::ranges::all_of(edges, numbers::isNumber)) return std::nullopt;
    std::vector<DesignBox> boxes;
    for (std::size_t i = 0; i < edges.size(); i += 4) {
        boxes.push_back({numbers::toFloat(edges[i]), numbers::toFloat(edges[i + 1]),
                         numbers::toFloat(edges[i + 2]), numbers::toFloat(edges[i + 3])});
    }
    return boxes;
}

std::optional<int> readIndex(std::string_view number) {
    if (!numbers::isNumber(number)) return std::nullopt;
    return numbers::toInt(number);
}

std::optional<std::vector<int>> readIndexes(std::string_view list) {
    std::vector<int> indexes;
    for (const auto number : text::split(list, ",")) {
        const auto index = readIndex(number);
        if (!index) return std::nullopt;
        indexes.push_back(*index);
    }
    return indexes;
}

}  // namespace rowText
