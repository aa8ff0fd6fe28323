// The copies of a pattern that lie along a path, one between each two of its laid points, and what each has
// of its own.
#pragma once

#include "designers/pointToPoint/paths.h"
#include "geometry/points/ExtentsTracker.h"
#include "platform/drawTypes.h"

#include <string>

namespace pointToPoint {

struct PatternAttributes {
    bool selected = true;
    bool hFlip = false, vFlip = false;
    float rotation = 0;  // degrees, clockwise
    float scaleX = 1, scaleY = 1;

    bool operator==(const PatternAttributes&) const = default;
};

class Copies {
  public:
    enum class Spacing {
        byEnds,   // the pattern's ends lie on the laid points
        centered  // its width reaches from one to the other
    };
    Spacing spacing = Spacing::byEnds;
    /// One for each laid point, so the last belongs to no copy.
    std::vector<PatternAttributes> patternAttributes;

    // The pattern

    /// Of any file that can be imported. False when it has nothing to lay, which the user has been told; then
    /// nothing has changed. Sets the spacing that suits the pattern.
    bool readPattern(const std::string& path);
    bool setPattern(const std::string& name, Path points);
    void removePattern();
    bool hasPattern() const { return !name.empty(); }
    const std::string& patternName() const { return name; }
    /// About the origin, with the longer side 1.
    const Path& patternPoints() const { return pattern; }
    /// One that ends near its start cannot be laid by its ends.
    bool isOpen() const;

    // The copies

    /// Those that were there keep their own. New ones are selected and as the pattern is.
    void lay(Path points);
    const Path& laidPath() const { return laid; }
    int count() const;

    /// Of the copies that are selected, or of the others.
    void appendLines(std::vector<platform::Line>& lines, bool areSelected) const;
    /// All in sewing order, with a break wherever they do not meet.
    Path placedPoints() const;

    // Changing those that are selected

    void selectAll(bool isSelected);
    void selectAlternate();
    enum Axis { horizontal, vertical };
    void flip(Axis axis);
    void resetFlips();
    /// 0 turns them back.
    void rotateSelected(float delta);
    /// One step, 1 or -1. Locked, the other side follows.
    void resize(Axis axis, int direction, bool isLocked);
    void resetSizes();

  private:
    struct Placing;
    Placing placeCopy(int copy) const;
    bool runsBackwards(int copy) const;
    bool isLaidByEnds() const;

    std::string name;
    Path pattern;
    ExtentsTracker::EndPoints ends;  // as patternEnds tells them
    float patternWidth = 0, patternHeight = 0;
    Path laid;
};

}  // namespace pointToPoint
