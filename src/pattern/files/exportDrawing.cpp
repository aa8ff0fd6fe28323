/*
 * Builds two kinds of drawing as text in memory. A DXF starts with its tables, then gets a LINE
 * for neighbouring points of the path and ends with the entities of the notice; y changes sign,
 * since DXF counts upwards and the path downwards. An SVG takes two passes over the segments: the
 * first flattens them to find their extents, the second sends them through SvgPath, which scales
 * and centres them by those extents.
 */
#include "pattern/files/exportDrawing.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/curves/arcFlattener.h"
#include "geometry/points/ExtentsTracker.h"
#include "pattern/files/arcSplines.h"
#include "platform/encoding.h"

#include <algorithm>
#include <vector>

namespace Export {

namespace {

void addGroup(std::string& file, std::string_view code, std::string_view value) {
    file.append(code).append(text::lineEnd).append(value).append(text::lineEnd);
}

void addNumber(std::string& file, std::string_view code, float value) {
    file.append(code).append(text::lineEnd);
    numbers::appendExact(file, value);
    file += text::lineEnd;
}

// The line type and the text style of the notice, without which strict programs refuse the drawing.
void addTables(std::string& file) {
    // The 70 after a table's name counts its entries: two line types, one layer, one style. HIDDEN
    // is a dash of 0.25 and a gap of 0.125, so 73 gives 2 elements and 40 their sum, 0.375. Layer
    // 0 is the one writeDxf puts its lines on.
    constexpr std::string_view groups[][2] = {
        {"0", "SECTION"},   {"2", "TABLES"},     {"0", "TABLE"},     {"2", "LTYPE"},  {"70", "2"},
        {"0", "LTYPE"},     {"2", "CONTINUOUS"}, {"70", "0"},        {"3", "Solid"},  {"72", "65"},
        {"73", "0"},        {"40", "0"},         {"0", "LTYPE"},     {"2", "HIDDEN"}, {"70", "0"},
        {"3", "_ _ _ _ _"}, {"72", "65"},        {"73", "2"},        {"40", "0.375"}, {"49", "0.25"},
        {"49", "-0.125"},   {"0", "ENDTAB"},     {"0", "TABLE"},     {"2", "LAYER"},  {"70", "1"},
        {"0", "LAYER"},     {"2", "0"},          {"70", "0"},        {"62", "7"},     {"6", "CONTINUOUS"},
        {"0", "ENDTAB"},    {"0", "TABLE"},      {"2", "STYLE"},     {"70", "1"},     {"0", "STYLE"},
        {"2", "ARIAL"},     {"70", "0"},         {"40", "0"},        {"41", "1"},     {"50", "0"},
        {"71", "0"},        {"42", "0.1"},       {"3", "arial.ttf"}, {"4", ""},       {"0", "ENDTAB"},
        {"0", "ENDSEC"}};
    for (const auto& [code, value] : groups)
        addGroup(file, code, value);
}

std::string toXml(std::string_view text) {
    // The ampersand goes first, otherwise the one in &lt; would be escaped again and turn into
    // &amp;lt;. Quotes stay, so the result fits between tags but not into an attribute.
    auto result = text::replaceAll(platform::toBytes(platform::toCharacters(text)), "&", "&amp;");
    result = text::replaceAll(result, "<", "&lt;");
    return text::replaceAll(result, ">", "&gt;");
}

ExtentsTracker measure(std::span<const Segment> segments) {
    ExtentsTracker extents;
    extents.init();
    std::vector<MyPoint> points;
    for (const Segment& segment : segments) {
        // Points on the curve are measured, not its handles, which may lie outside it.
        arcFlattener::getLineTypesPoints(points, segment, 50);
        for (const MyPoint point : points)
            extents.updatePointExtents(point);
    }
    return extents;
}

// Path data: a stroke begins wherever a segment does not start where the last one ended.
class SvgPath {
  public:
    std::string data;

    // The longer side fills the square and the other is centred. With extents of 20 by 10 and a
    // size of 100 the scale is 5, and the drawing leaves 25 free above and below. The longer side
    // must be above 0.
    SvgPath(const ExtentsTracker& extents, float size)
        : centre(extents.getCenterPoint()),
          scale(size / std::max(extents.getSides().width, extents.getSides().height)),
          middle(size / 2) {}

    void add(const Segment& segment) {
        if (segment.linetype == Segment::arc) {
            std::vector<Segment> curves;
            appendArcSplines(curves, segment);
            for (const Segment& curve : curves)
                add(curve);
            return;
        }
        const bool isCurve = segment.linetype == Segment::spline || segment.linetype == Segment::parabola;
        if (!isCurve && segment.linetype != Segment::line) return;
        // At the first segment `last` is not the end of anything yet, so empty data alone asks for
        // the M.
        if (data.empty() || last != segment.vertex1()) addPoints("M", {segment.vertex1()});
        if (isCurve)
            addPoints("C", {segment.handle1(), segment.handle2(), segment.vertex2()});
        else
            addPoints("L", {segment.vertex2()});
        last = segment.vertex2();
    }

  private:
    void addPoints(std::string_view command, std::initializer_list<MyPoint> points) {
        data += command;
        for (const MyPoint point : points) {
            // The first point follows its letter directly, later ones follow a blank, as in C1,2
            // 3,4 5,6.
            if (data.back() != command.back()) data += ' ';
            numbers::append(data, (point.x - centre.x) * scale + middle);
            data += ',';
            numbers::append(data, (point.y - centre.y) * scale + middle);
        }
    }

    MyPoint centre;
    float scale;
    float middle;
    MyPoint last;
};

}  // namespace

std::string writeDxf(std::span<const MyPoint> path, std::string_view notice) {
    std::string file;
    file.reserve(path.size() * 80 + notice.size() + 1000);
    addTables(file);
    addGroup(file, "0", "SECTION");
    addGroup(file, "2", "ENTITIES");
    // Points A, B, break, C, D give the lines AB and CD. A path of fewer than two points gives
    // none.
    for (std::size_t i = 1; i < path.size(); ++i) {
        if (path[i - 1] == breakPoint || path[i] == breakPoint) continue;
        addGroup(file, "0", "LINE");
        addGroup(file, "8", "0");
        addNumber(file, "10", path[i - 1].x);
        addNumber(file, "20", -path[i - 1].y);
        addNumber(file, "11", path[i].x);
        addNumber(file, "21", -path[i].y);
    }
    // The line end is added here, so the notice must come without one: an empty line would upset
    // the pairs of code and value.
    if (!notice.empty()) file.append(notice).append(text::lineEnd);
    addGroup(file, "0", "ENDSEC");
    addGroup(file, "0", "EOF");
    return file;
}

std::string writeSvg(std::span<const Segment> segments, float size, std::string_view notice) {
    const auto extents = measure(segments);
    const auto [width, height] = extents.getSides();
    // Has to precede SvgPath, which divides by this side. A level line passes, as one side above 0
    // is enough.
    if (!(std::max(width, height) > 0)) return {};
    SvgPath path(extents, size);
    for (const Segment& segment : segments)
        path.add(segment);
    const std::string side = numbers::toText(size);
    std::string file = R"(<svg xmlns="http://www.w3.org/2000/svg" width=")" + side + R"(" height=")" + side +
                       R"(" viewBox="0 0 )" + side + ' ' + side + "\">";
    file += text::lineEnd;
    if (!notice.empty()) file.append("<desc>").append(toXml(notice)).append("</desc>").append(text::lineEnd);
    file.append(R"(<path fill="none" stroke="black" d=")").append(path.data).append("\"/>");
    return file.append(text::lineEnd).append("</svg>").append(text::lineEnd);
}

}  // namespace Export
