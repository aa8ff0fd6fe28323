// The drawing of the point-to-point screen: the safe area with the path and its copies. It hands the finger
// on to the design, and pans when that has no use for a drag.
#pragma once

#include "designers/pointToPoint/PathDesign.h"
#include "ui/zoom/ZoomView.h"

namespace pointToPoint {

class PathView : public ZoomView {
    Q_OBJECT

  public:
    explicit PathView(PathDesign& shown);

    /// While it is not set the finger only pans, and the handles of the path are not shown.
    bool isEditing = true;
    /// Of what was drawn last.
    bool leavesTheArea() const { return isOutside; }

  Q_SIGNALS:
    void edited();

  private:
    MyPoint placeOf(const PictureBox::Pointer& pointer) const;
    bool takesDrags() const;
    void redrawView();
    void drawLaidPath();
    void drawCopies();
    void drawHandles(const Curve& curve, bool isSpline, Curve::Point active);
    void drawConnection();
    void drawTargetOverlay();
    void drawPath(const Path& path, int colour, int width);
    void drawSewn(int colour, int width);
    void drawPointMarker(MyPoint place, int colour, double size);
    void drawCursor(const std::optional<MyPoint>& place);

    PathDesign& design;
    std::vector<platform::Line> lines;
    bool isOutside = false;
};

}  // namespace pointToPoint
