// The drawing of the sewing-order editor: sections, trims, end points and numbers, and what is under the
// pointer.
#pragma once

#include "sewing/order/OrderEditor.h"
#include "ui/zoom/ZoomView.h"

namespace sewingOrder {

class OrderView : public ZoomView {
    Q_OBJECT

  public:
    explicit OrderView(const OrderEditor& shown);

    Hit hitAt(const PictureBox::Pointer& pointer) const;
    /// Above the pattern, until the next redraw.
    void drawSewn(std::span<const Row> rows);

  private:
    void resizeEvent(QResizeEvent*) override { initView(); }
    /// Shows the whole pattern.
    void initView();
    void optRedraw();
    void optFlatHilite(Hit hit);
    void drawRows(std::span<const Row> rows, int colour, int width);
    void drawTrims();
    void optDrawMarks();
    void optDrawEndPoints(const Section& section);
    void optDrawNumber(int section, int rim);
    void drawDisc(MyPoint centre, double size, int colour, int rim);
    double displayScale() const;

    const OrderEditor& editor;
    Hit highlighted;
    std::vector<platform::Line> lines;
};

}  // namespace sewingOrder
