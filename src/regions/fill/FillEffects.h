// The effects that bend the grid of a fill. They move the corners of its cells and nothing else; each starts
// from what the one before has left, except where it sets the corners anew.
#pragma once

#include "regions/fill/FillGrid.h"

namespace fill {

enum class Effect { ripple, wavy, arc, zigZag, skew, scale, twist };

class FillEffects {
  public:
    explicit FillEffects(FillGrid& cells) : grid(cells) {}

    /// The two levels move together, and every effect works along both axes.
    bool levelLock = true;
    /// Half waves across the area, of Ripple and Wavy.
    int rippleCount = 2;
    /// Wavy pinches the lines instead of shifting them.
    bool hInvert = false;
    bool vInvert = false;

    /// Puts both levels to 0. It neither runs the effect nor takes the last one back.
    void choose(Effect chosen);
    Effect effect() const { return current; }
    int levelMin() const;
    int levelMax() const;

    int hLevel() const { return horizontal; }
    int vLevel() const { return vertical; }
    /// Runs the effect.
    void setLevel(Axis axis, int level);
    /// Runs it along the axes of the last run; false before the first.
    bool refresh();

  private:
    /// One of the two ways through the grid: the horizontal pass moves x along the lines between the rows.
    struct Pass {
        Axis axis;
        float MyPoint::*coordinate;
        int level;
        float length;
        int bands;  // cells along a line
        int lines;  // the number of the last line
    };
    std::vector<Pass> passes(Axis axis) const;

    void applyEffect(Axis axis);
    void applyRipple(const Pass& pass);
    void applyWavy(const Pass& pass);
    void applyArc(const Pass& pass);
    void applyZigZag(const Pass& pass);
    void applyTwist();
    void skewGrid(int level, Axis axis);
    void scaleGrid(int level, Axis axis);

    /// Spaces the base corners on a line evenly, in inches from the area's corner.
    void setGridLine(const Pass& pass, int line, double start, double step);
    PreserveFlags getPreserveFlags(int row, int col) const;

    FillGrid& grid;
    Effect current = Effect::ripple;
    int horizontal = 0;
    int vertical = 0;
    std::optional<Axis> lastEffectAxis;
};

}  // namespace fill
