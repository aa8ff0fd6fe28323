// All that the point-to-point screen holds: a path of one of seven kinds over the safe area, and the copies
// of a pattern along it. Without a pattern the path itself is sewn.
#pragma once

#include "designers/pointToPoint/Connection.h"
#include "designers/pointToPoint/Copies.h"

#include <string_view>

namespace pointToPoint {

enum class Kind { points, line, arc, spline, shape, freeHand, connections };
inline constexpr std::array<std::string_view, 7> kindNames{
    "Point to Point", "Line", "Arc", "Spline", "Shape", "Free Hand", "Connections"};
std::optional<Kind> kindNamed(std::string_view name);

inline constexpr int mostPatterns = 200;
inline constexpr int mostSides = 400;

class PathDesign {
  public:
    PathDesign(float areaWidth, float areaHeight);

    const float width, height;
    Copies copies;
    Connection& connection = state.connection;

    Kind kind() const { return placement; }
    std::string_view kindName() const { return kindNames[static_cast<std::size_t>(placement)]; }
    /// Begins an empty path of that kind, or the straight curve or the shape that it starts with.
    void setKind(Kind newKind);
    bool isCurve() const { return placement == Kind::spline || placement == Kind::arc; }
    /// Whether the number of copies can be chosen.
    bool hasCount() const { return isCurve() || placement == Kind::line || placement == Kind::freeHand; }

    const Path& path() const { return pathPoints; }
    int count() const { return patternCount; }
    void setCount(int count);

    // The finger on the drawing.

    void press(MyPoint place);
    /// False when nothing has changed.
    bool drag(MyPoint place);
    void release(MyPoint place);

    // Points and lines: the drawing is tapped first, and the button takes that place.

    std::optional<MyPoint> releasePoint;
    enum Edit { add, first, last, removeLast, removeAll };
    void editPointList(Edit edit);

    // Splines and arcs

    const Curve& curve() const { return splinePoints; }
    /// The one that the next press moves.
    Curve::Point activePoint = Curve::V1;
    /// Brings the active point to the last press.
    void takePressPoint();
    void resetCurve();

    const Shape& shape() const { return polygon; }
    void makeShape(Shape newShape);

    // Free hand

    bool isCapturing() const { return freeHandOn || connection.isCapturing(); }
    void startFreeHand();
    /// Completes whatever is being drawn by hand.
    void stopCapture();
    void smoothFreeHand();

    /// See Copies::readPattern.
    bool choosePattern(const std::string& path);
    void removePattern();

    /// One that is neither the last that was sewn nor that with which its kind begins.
    bool hasUnsewnPath() const;
    bool hasOutput() const;
    /// What is sewn, with breaks where the needle is up.
    Path buildOutput() const;

    // The session file: see sessionFile.cpp.

    void readSession();
    /// False when it could not be written.
    bool saveSession() const;

  private:
    void buildLaidPath();
    void flattenCurve();
    Path drawnPath() const;

    Kind placement = Kind::points;
    Path pathPoints, keptPath;
    int patternCount = 20;
    Curve splinePoints;
    Shape polygon;
    bool freeHandOn = false;
    std::optional<MyPoint> pressPoint;
};

}  // namespace pointToPoint
