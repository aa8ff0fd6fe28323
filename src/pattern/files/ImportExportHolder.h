// What a pattern passes through on its way from or to a foreign format. It is held in three forms: as lines
// and curves (the primitives), as straight lines only (the segments) and as one path of points (the serial
// list). A reader fills one of them, a writer takes the one it needs, and one becomes another only when
// asked.
#pragma once

#include "geometry/curves/Segment.h"
#include "pattern/Flatten.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class ImportExportHolder {
  public:
    /// Its colour and source segment come from the flat lines; imports leave both at 0.
    using Line = Flatten::FlatLine;

    // Primitives, numbered from 0

    /// Also forgets the boxes of a full border.
    void initPrimAry();
    void addPrim(const Segment& segment) { primitives.push_back(segment); }
    /// The number of the last one: -1 when there is none.
    int getPrimCount() const { return static_cast<int>(primitives.size()) - 1; }
    const Segment& getPrimitive(int number) const { return primitives[number]; }
    std::span<const Segment> getPrimitives() const { return primitives; }

    // Segments, numbered from 1

    /// The extents stay as they are until the first segment comes.
    void initSegAry() { segments.clear(); }
    void addSeg(double x1, double y1, double x2, double y2, int colour = 0, int source = 0);
    int getSegCount() const { return static_cast<int>(segments.size()); }
    /// What an import leaves in Flatten::state.flatLineCount, which never says more than that table can hold.
    int getFlatLineCount() const;
    /// Nothing beyond the last one.
    std::optional<Line> getSegment(int number) const;
    std::span<const Line> getSegments() const { return segments; }

    /// For segments that come an end or a coordinate at a time. The first two make that segment the last one,
    /// the next four write into the last.
    void addPoint1(double x, double y, int number);
    void addPoint2(double x, double y, int number);
    void addX1(double x) { segments.back().x1 = widenX(x); }
    void addY1(double y) { segments.back().y1 = widenY(y); }
    void addX2(double x) { segments.back().x2 = widenX(x); }
    void addY2(double y) { segments.back().y2 = widenY(y); }
    void incrScount() { segments.emplace_back(); }
    void decrScount() { segments.pop_back(); }
    MyPoint getPoint1(int number) const { return segments[number - 1].start(); }
    MyPoint getPoint2(int number) const { return segments[number - 1].end(); }

    struct Extents {
        double minX = 0, maxX = 0;
        double minY = 0, maxY = 0;

        double centreX() const { return (minX + maxX) / 2; }
        double centreY() const { return (minY + maxY) / 2; }
    };
    /// Of the segments, as they were added.
    const Extents& GetExtents() const { return extents; }
    void forceInitMinMax();

    /// A square that is as large as the longer side of the extents.
    struct RvBorder {
        double width = 0, height = 0;
        double xOffset = 0, yOffset = 0;
    };
    RvBorder getRvBorderInfo() const;

    // The serial list, numbered from 1: points, with breaks where the needle is up

    void initSerCount() { serialPoints.clear(); }
    /// A break at the start of the list or behind another one is left out.
    void addSerPoint(MyPoint point);
    /// Takes a line of a text: "x,y", whatever follows them, or "BREAK"; "RESET" empties the list. Quotes do
    /// not count. Any other line keeps the points before and behind it apart.
    void addSerPointLine(std::string_view line);
    int getSerCount() const { return static_cast<int>(serialPoints.size()); }
    /// "x,y" or "BREAK".
    std::string getSerPoint(int number) const;
    std::span<const MyPoint> getSerPoints() const { return serialPoints; }
    /// As one text with blanks between the points: as they are, with "#" for a break, when the size is -1.
    /// Else fitted into a square of that size at (0, 0), with " # "; then "FALSE" for a list without extent.
    std::string toString(int size) const;

    // One form from another

    void primsToSegs();
    /// Also forgets the boxes of a full border.
    void segsToPrims();
    /// Breaks the path wherever a segment does not start at the very place where the last one ended. Without
    /// segments the list stays as it was.
    void segsToSerial();
    void serToSegs();

    /// Makes lines of any kind the primitives, and nothing else.
    template <typename Lines>
    void copySegAryToHolder(const Lines& lines) {
        primitives.clear();
        for (const auto& line : lines)
            addLine({line.x1, line.y1}, {line.x2, line.y2});
    }
    /// Makes the pieces of a point list both the segments and the primitives.
    void pointListToIeHolder(std::string_view list);

    // Files

    /// Writes the primitives as a native pattern file, with the notice of the design in hand, and makes its
    /// thumbnail. With `force`, or without primitives, they are first made from the segments. An empty holder
    /// writes nothing. False when the file could not be written, or would have more segments than can be read
    /// again; then an old one is as it was.
    bool saveHolderAsKPF(const std::string& path, bool force = false);

    /// The pattern of a full-border file as a point list; its boxes go into ieHolder::state. Empty when the
    /// file is none, which the user is then told unless `silent`.
    static std::string importKFB(std::string_view path, bool silent = false);

    // What an import has to tell

    void clearText() { textLog.clear(); }
    void appendText(std::string_view line);
    const std::string& getText() const { return textLog; }

    /// The last segment goes to the debug log while that is on.
    void addSegsToDebug() const;
    /// The ends of the segments, one a line, for a window to show.
    std::string showPointsAry() const;

  private:
    float widenX(double x);
    float widenY(double y);
    void addLine(MyPoint start, MyPoint end);

    std::vector<Segment> primitives;
    std::vector<Line> segments;
    std::vector<MyPoint> serialPoints;  // an empty point stands for a line that was none
    Extents extents;
    std::string textLog;
};

namespace ieHolder {

struct State {
    /// The one through which the imports and exports of all screens go. Whoever only saves a file makes a
    /// holder of his own.
    ImportExportHolder shared;
    /// The corners of the outer and the inner box of the full border read last, joined by ":". The placement
    /// screen offers full borders only while it is not empty.
    std::string fullBorderBoxText;
};
inline State state;

}  // namespace ieHolder
