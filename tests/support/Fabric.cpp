/*
 * Keeps one rigid motion, a turn and a shift of complex numbers, between places of the quilt and
 * of the machine, and compares two sets of lines. Stitches and marks arrive in machine places and
 * are stored in quilt places, under the motion that the last lay has set. The comparison walks
 * along one set in small steps and asks a grid of squares whether the other set is near, then does
 * the same the other way round.
 */
#include "support/Fabric.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <sstream>

namespace {

std::complex<double> number(MyPoint point) {
    return {point.x, point.y};
}

MyPoint pointOf(std::complex<double> z) {
    return {static_cast<float>(z.real()), static_cast<float>(z.imag())};
}

// Projects the point on the line and clamps the share to its two ends: for (0, 0) to (2, 0) and
// the point (3, 0) the share 6 / 4 becomes 1, and the distance is 1. The tiny addend keeps a line
// without length from dividing by zero; it then counts as its first end.
double distance(const PlotLine& line, MyPoint point) {
    const double dx = line.x2 - line.x1, dy = line.y2 - line.y1;
    const double along = std::clamp(
        ((point.x - line.x1) * dx + (point.y - line.y1) * dy) / (dx * dx + dy * dy + 1e-18), 0.0, 1.0);
    return std::hypot(line.x1 + along * dx - point.x, line.y1 + along * dy - point.y);
}

/// Lines by the squares of the quilt that they pass.
class Finder {
  public:
    // Enters a line in each square that its bounding box, widened by the reach, touches. So passes
    // need look only in the one square of its point.
    Finder(const std::vector<PlotLine>& lines, double reach) : tolerance(reach) {
        for (const PlotLine& line : lines)
            for (int x = square(std::min(line.x1, line.x2) - reach);
                 x <= square(std::max(line.x1, line.x2) + reach); ++x)
                for (int y = square(std::min(line.y1, line.y2) - reach);
                     y <= square(std::max(line.y1, line.y2) + reach); ++y)
                    squares[{x, y}].push_back(line);
    }
    bool passes(MyPoint point) const {
        const auto found = squares.find({square(point.x), square(point.y)});
        return found != squares.end() && std::ranges::any_of(found->second, [&](const PlotLine& line) {
                   return distance(line, point) <= tolerance;
               });
    }

  private:
    // Squares have sides of one half. Rounding down matters below zero: -0.2 gives -1, where a
    // bare cast would give 0 and merge two squares.
    static int square(double place) { return static_cast<int>(std::floor(2 * place)); }

    double tolerance;
    std::map<std::pair<int, int>, std::vector<PlotLine>> squares;
};

/// The places, a tenth of an inch apart, at which lines leave the others: the first few, and how many.
std::string strays(const std::vector<PlotLine>& lines, const std::vector<PlotLine>& others,
                   double tolerance) {
    const Finder finder(others, tolerance);
    std::ostringstream places;
    int count = 0;
    for (const PlotLine& line : lines) {
        // A line of length 0.25 gets three places, at 1/6, 1/2 and 5/6 of its length; one without
        // length still gets one.
        const int steps = 1 + static_cast<int>(10 * std::hypot(line.x2 - line.x1, line.y2 - line.y1));
        for (int i = 0; i < steps; ++i) {
            const auto share = (static_cast<float>(i) + 0.5F) / static_cast<float>(steps);
            const MyPoint place{std::lerp(line.x1, line.x2, share), std::lerp(line.y1, line.y2, share)};
            if (finder.passes(place)) continue;
            // Lists the 1st, 11th, 21st stray and so on, twenty at most, while the count goes on
            // to the end.
            if (count++ % 10 == 0 && count < 200) places << " (" << place.x << ", " << place.y << ')';
        }
    }
    return count == 0 ? "" : std::to_string(count) + " places, such as" + places.str();
}

}  // namespace

void Fabric::lay(MyPoint onQuilt, MyPoint onMachine, double degrees) {
    turn = std::polar(1.0, degrees * std::numbers::pi / 180);
    // Solves turn * onQuilt + shift = onMachine for the shift. With (1, 0) laid on (5, 5) at 90
    // degrees, the turned place is (0, 1) and the shift (5, 4).
    shift = number(onMachine) - turn * number(onQuilt);
}

MyPoint Fabric::toMachine(MyPoint onQuilt) const {
    return pointOf(turn * number(onQuilt) + shift);
}

MyPoint Fabric::toQuilt(MyPoint onMachine) const {
    return pointOf((number(onMachine) - shift) / turn);
}

void Fabric::sew(MyPoint from, MyPoint to) {
    // Converted at once, so a later lay does not move what has been sewn.
    const MyPoint start = toQuilt(from), end = toQuilt(to);
    thread.push_back({start.x, start.y, end.x, end.y});
}

std::optional<MyPoint> Fabric::markFor(MyPoint onQuilt) const {
    const auto apart = [&](MyPoint mark) { return std::abs(number(mark) - number(onQuilt)); };
    const auto nearest = std::ranges::min_element(marks, {}, apart);
    // Without marks the search returns the end, which must be ruled out before it is read. A mark
    // at exactly 0.25 is already too far.
    return nearest != marks.end() && apart(*nearest) < 0.25 ? std::optional(*nearest) : std::nullopt;
}

std::string Fabric::toText() const {
    std::ostringstream text;
    // The count comes first because nothing else parts the marks from the lines. The turn and the
    // shift are not written, so a fabric that was read needs a new lay.
    text << marks.size() << '\n';
    for (const MyPoint& mark : marks)
        text << mark.x << ' ' << mark.y << '\n';
    for (const PlotLine& line : thread)
        text << line.x1 << ' ' << line.y1 << ' ' << line.x2 << ' ' << line.y2 << '\n';
    return text.str();
}

Fabric Fabric::read(std::string_view text) {
    std::istringstream numbers{std::string(text)};
    Fabric fabric;
    std::size_t count = 0;
    numbers >> count;
    fabric.marks.resize(count);
    for (MyPoint& mark : fabric.marks)
        numbers >> mark.x >> mark.y;
    for (PlotLine line; numbers >> line.x1 >> line.y1 >> line.x2 >> line.y2;)
        fabric.thread.push_back(line);
    return fabric;
}

testing::AssertionResult isSewnAsDesigned(const std::vector<PlotLine>& thread,
                                          const std::vector<PlotLine>& design, double tolerance) {
    // Two empty sets would have no strays and pass as equal.
    if (thread.empty() || design.empty()) return testing::AssertionFailure() << "There is nothing to see.";
    // A stitch cuts off the tip of a narrow curve.
    const std::string missing = strays(design, thread, 2 * tolerance),
                      foreign = strays(thread, design, tolerance);
    if (missing.empty() && foreign.empty()) return testing::AssertionSuccess();
    return testing::AssertionFailure()
           << "\nDesigned, but not sewn: " << missing << "\nSewn, but not designed: " << foreign;
}
