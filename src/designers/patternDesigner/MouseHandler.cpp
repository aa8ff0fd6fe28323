/*
 * Turns a press into the tool of the current design mode; the tool then gets moves and a release,
 * or a tap alone. Sketching and hanging mirrors share a stroke that lays lines node by node, the
 * two edit modes drag a picked point or draw a selection band, and the remaining mode drags a
 * handle of the transform box. Where a tool can, it stores the finished part with keep, so that a
 * move draws only what changes. Tools hold a reference to the picture, which must outlive them.
 */
#include "designers/patternDesigner/MouseHandler.h"

#include "core/text/numbers.h"
#include "designers/editing/designDrawing.h"
#include "designers/editing/Mirroring.h"
#include "designers/editing/sketching.h"
#include "designers/editing/transformBox.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "pattern/segmentStore.h"
#include "platform/picture.h"

#include <QScopedValueRollback>

using namespace editing;
using platform::Picture;

namespace MouseHandler {

namespace {

// The segments in leftOut are not drawn, so that a tool can draw them itself while they move.
void redrawAll(Picture& picture, std::span<const int> leftOut = {}) {
    PatDisplay::restoreBackground(picture);
    ArrayHandler::redrawPattern(picture, leftOut);
}

/// Lays one line after another behind the finger, with a rubber line from the last node.
class StrokeTool : public Tool {
  public:
    StrokeTool(Picture& target, Place press, std::span<const Segment> lines, NodeSpacing itsSpacing)
        : picture(target),
          pressed(press),
          pen(strokeStart(lines, press)),
          spacing(itsSpacing),
          isFirst(lines.empty()) {}

    bool move(Place to) override {
        picture.cls();
        // Until a node is due only the rubber line changes. A new line is drawn and kept before
        // the rubber line, which must not become part of the kept picture.
        if (spacing.isDue(pen, to)) {
            if (!layTo(to)) return false;
            drawLast();
            picture.keep();
        }
        ArrayHandler::drawSegments(picture, std::array{makeLine(pen, to.point())}, plotColours::blue);
        return true;
    }

    void release(Place at) override {
        // The last stretch is laid even when it is shorter than the spacing. A finger still on the
        // last node would give a line without length, and after a refused line no other is tried.
        if (!isFull && pen != at.point()) layTo(at);
        if (hasLaid) {
            state.firstTap.reset();
            finish();
        }
        ArrayHandler::pointSnap();
    }

    void tap() override {
        // The pen starts where strokeStart puts it, which may be away from the finger, so a tap
        // can lay a line from there to the press. If it lays none and there were no lines before,
        // the point is remembered for autoContinuous.
        release(pressed);
        if (isFirst && !hasLaid && preferences::state.autoContinuous) state.firstTap = pressed.point();
    }

  protected:
    Picture& picture;

  private:
    virtual bool lay(MyPoint from, Place to) = 0;
    virtual void drawLast() = 0;
    virtual void finish() {}

    bool layTo(Place to) {
        // The pen moves on before the outcome is known, so it stands at the new place even when
        // the line is refused.
        isFull = !lay(std::exchange(pen, to.point()), to);
        // Stays true when a later line is refused, so release still finishes the lines laid before
        // it.
        hasLaid |= !isFull;
        return !isFull;
    }

    Place pressed;
    MyPoint pen;
    NodeSpacing spacing;
    bool isFirst;
    bool hasLaid = false;
    bool isFull = false;
};

class SketchTool : public StrokeTool {
  public:
    SketchTool(Picture& target, Place press)
        : StrokeTool(target, press, ArrayHandler::topLayer(), state.nodeSpacing) {}

  private:
    bool lay(MyPoint from, Place to) override { return ArrayHandler::addSketchSegment(from, to); }
    void drawLast() override {
        // Or every node would keep the mark of the pattern's end.
        const QScopedValueRollback withoutNodes(state.showsVertices, false);
        // The new line is the last in the store: with 12 segments only index 11 is drawn, over the
        // kept picture.
        ArrayHandler::drawWithReflections(picture, std::array{ArrayHandler::state.segmentCount - 1});
    }
    void finish() override { ArrayHandler::dropShortEnd(); }
};

class HangMirrorsTool : public StrokeTool {
  public:
    HangMirrorsTool(Picture& target, Place press)
        : StrokeTool(target, press, ArrayHandler::mirrors(), state.mirrorNodeSpacing) {}

  private:
    bool lay(MyPoint from, Place to) override {
        return Mirroring::addMirror(from, to.point(), state.currentMirrorType);
    }
    // Unlike a sketched line, a new mirror has the background and the whole pattern drawn again.
    void drawLast() override { redrawAll(picture); }
};

using SelectInBox = void (*)(Place corner, Place otherCorner);

class RubberBandTool : public Tool {
  public:
    RubberBandTool(Picture& target, Place press, SelectInBox selector)
        : picture(target), corner(press), select(selector) {}

    bool move(Place to) override {
        picture.cls();
        // The width stays with the picture, so it is put back to 1 for whatever is drawn next.
        picture.drawWidth = 2;
        picture.drawBox(corner.point().x, corner.point().y, to.point().x, to.point().y, plotColours::blue);
        picture.drawWidth = 1;
        return true;
    }

    void release(Place at) override {
        select(corner, at);
        ArrayHandler::pointSnap();
    }

    // Both corners are the press, so the band has no extent.
    void tap() override { release(corner); }

  private:
    Picture& picture;
    Place corner;
    SelectInBox select;
};

/// Drags the point that was picked, and all that is selected. A tap selects it as a band around it would.
class DragPointsTool : public Tool {
  public:
    // The first step is measured from the picked point itself, not from the press, which may lie a
    // little beside it.
    DragPointsTool(Picture& target, Grab picked, SelectInBox selector)
        : picture(target), grab(picked), last(picked.place), select(selector) {}

    bool move(Place to) override {
        // Waits for the first move, so a tap redraws nothing here. It must run before the points
        // move, because it lists the moving segments and keeps a picture without them.
        if (!std::exchange(hasMoved, true)) begin();
        ArrayHandler::moveSelectedPoints(moving, grab, last, to);
        // When mirrors move, the kept picture no longer serves and everything is drawn again at
        // each move. Otherwise the moving segments and their reflections are enough.
        if (movesMirrors) {
            Mirroring::moveSelectedMirrorPoints(last, to);
            redrawAll(picture);
        } else {
            picture.cls();
            ArrayHandler::drawWithReflections(picture, moving);
        }
        last = to;
        return true;
    }

    void release(Place) override {
        ArrayHandler::clearPickedPoints();
        ArrayHandler::pointSnap();
    }

    void tap() override {
        // The pick is dropped first, so that the selection is left to the band. For a point at
        // 100, 50 that band runs from 99, 49 to 101, 51.
        ArrayHandler::clearPickedPoints();
        const Place at = grab.place;
        select({at.x - 1, at.y - 1}, {at.x + 1, at.y + 1});
        ArrayHandler::pointSnap();
    }

  private:
    /// What stays where it is gets drawn once.
    void begin() {
        moving = ArrayHandler::movingSegments();
        movesMirrors = grab.isVertex() && Mirroring::hasMovingMirrors();
        redrawAll(picture, moving);
        picture.keep();
    }

    Picture& picture;
    Grab grab;
    Place last;
    SelectInBox select;
    std::vector<int> moving;
    bool movesMirrors = false;
    bool hasMoved = false;
};

class BoxTool : public Tool {
  public:
    BoxTool(Picture& target, Place press, Boxors::BoxPoint point)
        : picture(target), last(press), held(point) {}

    bool move(Place to) override {
        // Each drag is a step from the place before, so last must follow the finger. The envelope
        // is applied once, at release, and a tap changes nothing.
        Boxors::dragBox(held, std::exchange(last, to), to);
        PatDisplay::restoreBackground(picture);
        Boxors::drawBox(picture);
        return true;
    }

    void release(Place) override { Boxors::applyEnvelope(); }
    void tap() override {}

  private:
    Picture& picture;
    Place last;
    Boxors::BoxPoint held;
};

std::unique_ptr<Tool> pointTool(Picture& picture, Place press, Grab grab, SelectInBox select) {
    // A point under the finger goes before a band; the band starts only where nothing was picked.
    if (grab) return std::make_unique<DragPointsTool>(picture, grab, select);
    return std::make_unique<RubberBandTool>(picture, press, select);
}

std::unique_ptr<Tool> boxTool(Picture& picture, Place press) {
    if (state.boxMode == BoxMode::none) return nullptr;
    const Boxors::BoxPoint point = Boxors::hitBoxPoint(press);
    return point.kind == Boxors::BoxPoint::nothing ? nullptr
                                                   : std::make_unique<BoxTool>(picture, press, point);
}

}  // namespace

Place snapped(Place place) {
    const auto onGrid = [](int value) {
        // Divides as double, since a division of whole numbers would cut off the fraction before
        // toInt32 could see it. The result is a whole multiple of unitsToAnInch.
        return numbers::toInt32(static_cast<double>(value) / unitsToAnInch) * unitsToAnInch;
    };
    return state.snapsToGrid ? Place{onGrid(place.x), onGrid(place.y)} : place;
}

std::unique_ptr<Tool> press(Picture& picture, Place at) {
    switch (state.designMode) {
        case Mode::sketch:
            return std::make_unique<SketchTool>(picture, snapped(at));
        case Mode::hangMirrors:
            return std::make_unique<HangMirrorsTool>(picture, snapped(at));
        case Mode::edit:
            // Points are sought at the true place of the finger; only new lines start from the
            // grid.
            return pointTool(picture, at, ArrayHandler::findPointAt(at), ArrayHandler::boxSelectSegments);
        case Mode::adjustMirrors:
            return pointTool(picture, at, Mirroring::findMirrorPointAt(at), Mirroring::boxSelectMirrors);
        case Mode::tool:
            break;
    }
    return boxTool(picture, at);
}

}  // namespace MouseHandler
