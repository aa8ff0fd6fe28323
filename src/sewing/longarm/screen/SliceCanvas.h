// The preview of the virtual longarm: the design on a kept picture, and above it the grid, whose handles
// fingers drag.
#pragma once

#include "pattern/PlotLine.h"
#include "sewing/longarm/SingleBox.h"
#include "ui/pictureBox.h"

#include <optional>
#include <span>
#include <vector>

class SliceGrid;

class SliceCanvas : public PictureBox {
    Q_OBJECT

  public:
    explicit SliceCanvas(SliceGrid& itsGrid);

    void showDesign(std::span<const PlotLine> design, std::optional<SingleBox> itsMarginBox);
    void drawOverlay();

  Q_SIGNALS:
    void gridChanged();

  protected:
    void resizeEvent(QResizeEvent* event) override;
    void showEvent(QShowEvent* event) override;

  private:
    void layoutPicture();
    void drawBackground();
    void drawBoundary(MyPoint from, MyPoint handle, bool isHeld);

    SliceGrid& grid;
    std::vector<platform::Line> lines;
    std::optional<SingleBox> marginBox;
    double handleUnit = 1;
};
