// The drawing of the edge-to-edge wizard: the safe area with the edges of the fabric, the row and the nodes
// by which both are set. In simulation it also has the needle, which a finger moves.
#pragma once

#include "carriage/control/CarriageCursor.h"
#include "ui/zoom/ZoomView.h"

#include <functional>
#include <optional>
#include <span>

class WizardRow;

class RowView : public ZoomView {
  public:
    explicit RowView(const WizardRow& shown);

    /// With what belongs to a page. Only the pages about the design can be zoomed.
    void showPage(std::string_view newPage);
    bool isZoomAllowed() const;

    /// True when the touch has set a node; the radius is that of the nodes.
    std::function<bool(MyPoint touch, float radius)> onTap;

    /// From where the move began to here; nothing takes the line away.
    void trackMoveLine(std::optional<MyPoint> place);
    void blinkCursor();

  private:
    void draw();
    void drawRow(std::span<const MyPoint> points, int colour, float dy = 0);
    void drawFabricEdges();
    void drawEdgePoints();
    void drawBox();
    void drawNode(MyPoint place, bool isSet);
    void drawEndMarks(MyPoint start, MyPoint end);
    float dotSize() const;
    void follow(const PictureBox::Pointer& pointer);
    void tap(const PictureBox::Pointer& pointer);
    void moveCursor(MyPoint place);

    const WizardRow& row;
    std::string page;
    LineMark linMove;
    CarriageCursor lblCursor;
    QPoint touchedAt;
    bool isLeadingNeedle = false;
};
