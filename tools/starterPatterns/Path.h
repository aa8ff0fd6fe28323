// The line of a design while it is drawn: lines, arcs and curves, each beginning where the last one ended. In
// inches, x to the right and y upwards; directions in degrees, 0 to the right and 90 upwards.
#pragma once

#include <functional>
#include <optional>
#include <vector>

struct Point {
    double x = 0, y = 0;

    Point operator+(Point other) const { return {x + other.x, y + other.y}; }
    Point operator-(Point other) const { return {x - other.x, y - other.y}; }
    Point operator*(double factor) const { return {x * factor, y * factor}; }
};

double length(Point vector);
double directionOf(Point vector);
/// So far in a direction.
Point polar(double direction, double distance);
Point turned(Point point, double degrees);

/// A place that a curve passes, and in which direction if that matters.
struct Knot {
    Knot(Point place, std::optional<double> heading = {}) : at(place), direction(heading) {}
    Knot(double x, double y, std::optional<double> heading = {}) : at{x, y}, direction(heading) {}

    Point at;
    std::optional<double> direction;
};

class Path {
  public:
    struct Piece {
        enum Shape { line, arc, curve } shape;
        Point start, handle1, handle2, end;  // handle 1 of an arc lies in its middle
    };

    explicit Path(Point start = {}, std::optional<double> direction = {}) : last(start), heading(direction) {}

    Point start() const { return pieces.empty() ? last : pieces.front().start; }
    Point end() const { return last; }
    const std::vector<Piece>& getPieces() const { return pieces; }
    /// So many steps for each piece.
    std::vector<Point> points(int steps) const;

    // Drawing on

    /// What follows leaves in this direction, or in whatever suits it: a corner.
    Path& turn(std::optional<double> direction = {});
    Path& line(Point end);
    /// Part of a circle about a centre; counter-clockwise for a positive angle.
    Path& arc(Point centre, double degrees);
    /// The smoothest curve through all knots. It goes on in the direction of what came before.
    Path& curve(const std::vector<Knot>& knots);
    /// The curve that a formula describes, in so many pieces.
    Path& formula(const std::function<Point(double)>& at, double from, double to, int count);
    /// Another line, moved so that it begins here.
    Path& add(const Path& other);

    // The same line elsewhere

    Path moved(Point by) const;
    Path turnedBy(double degrees) const;
    Path upsideDown() const;
    Path leftToRight() const;
    /// From its end to its start.
    Path reversed() const;
    /// The line was drawn along the x axis and now follows another line. Beyond its ends that goes on as in
    /// the next repeat, or straight on if it has turned by then. Arcs cannot be bent.
    Path along(const Path& spine) const;

  private:
    Path mapped(const std::function<Point(Point)>& rule) const;
    void addPiece(const Piece& piece);

    std::vector<Piece> pieces;
    Point last;
    std::optional<double> heading;  // none: free
};

/// How long a line is.
double lengthOf(const Path& path);
