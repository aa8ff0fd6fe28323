// The quilt on the layout screen, where fingers select its blocks. The stitching is kept on a picture of its
// own, so that selecting plots nothing anew.
#pragma once

#include "ui/pictureBox.h"
#include "zones/model/DesignBox.h"

#include <array>

class PictureButton;
struct Block;
struct Cell;

class QuiltCanvas : public PictureBox {
    Q_OBJECT

  public:
    QuiltCanvas();

    void replot();
    void redrawBlocks();

    /// The selected blocks fill the picture, and take no touches. It ends when none is left.
    void setZoomed(bool isOn);
    bool isZoomed() const { return zoomView; }

  Q_SIGNALS:
    void selectionChanged();

  protected:
    void resizeEvent(QResizeEvent* event) override;
    void showEvent(QShowEvent* event) override;

  private:
    DesignBox wantedArea();
    void sizeQuiltPicture();
    void placeCornerButtons();
    void clearSurroundings();
    void drawHeaders();
    void drawBlock(Cell cell);
    void drawTriangleMarks(const Block& block);
    void drawSelectionRect();

    void press(const Pointer& pointer);
    void follow(const Pointer& pointer);
    void release(const Pointer& pointer);

    platform::Picture picStage;
    std::array<PictureButton*, 4> btnCorner{};
    DesignBox shown;
    float pixel = 1;  // in inches
    bool zoomView = false;
    bool isPressed = false;
    bool isPlotting = false;
};
