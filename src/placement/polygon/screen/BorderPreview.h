// The picture of the shape dialog: a pattern with its base border, which a finger moves, turns and scales.
// What a drag does depends on the area in which it begins.
#pragma once

#include "placement/polygon/BaseBorder.h"
#include "ui/pictureBox.h"

class PolygonPlacement;

class BorderPreview : public PictureBox {
  public:
    explicit BorderPreview(PolygonPlacement& shown);

    /// Forgets all drags.
    void resetTransform();

    struct Handle;

  private:
    void resizeEvent(QResizeEvent* event) override;

    void drawBackground();
    void drawHandles();
    void redrawBorder(const BaseBorder::Fitting& fitting, BaseBorder::LockEdge lockEdge = {});
    double drawScale();
    const Handle* hitHandle(const Pointer& pointer);

    void beginDrag(const Pointer& pointer);
    void drag(const Pointer& pointer);
    void endDrag();

    PolygonPlacement& placement;
    BaseBorder::Fitting totals, withDrag;
    const Handle* dragged = nullptr;
    MyPoint down;
};
