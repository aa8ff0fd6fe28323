// The developers' bench for the analysis of patterns: it shows a pattern's report, its shell and its edge
// points, and a copy of it in a box whose corners can be moved. The development console opens it.
#pragma once

#include "placement/analysis/PatternCharacterization.h"
#include "ui/controls.h"
#include "ui/Form.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"

#include <QRadioButton>

#include <array>

class QPlainTextEdit;

class frmPatternCharacterization : public Form {
  public:
    frmPatternCharacterization();

  private:
    /// What is shown above the pattern.
    enum class Overlay { transformBox, shell, edgePoints };

    void onLoad() override;
    void onResize() override;

    QLayout* tools();
    QWidget* transformFrame();

    void readPatternFile();
    void resetTransformBox();
    void moveTransformBox(MyPoint to);
    void flipTransformBox(int direction);

    void plotPattern();
    void plotOverlay(Overlay chosen);

    PatternCharacterization characterization;
    std::array<MyPoint, 4> transformBox;
    Overlay overlay = Overlay::transformBox;

    PictureBox* picPattern = new PictureBox(this);
    QPlainTextEdit* txtReport;
    PictureButton* btnReadPattern = new PictureButton("Read Pattern", this);
    PictureButton* btnScatterPlot = new PictureButton("Get Shell", this);
    PictureButton* btnEdgePoints = new PictureButton("Plot Edge Points", this);
    PictureButton* btnSimplify = new PictureButton("Simplify", this);
    PictureButton* btnFlatten = new PictureButton("Flatten", this);
    PictureButton* btnClose = new PictureButton("Close", this);
    ControlArray<QRadioButton> radTrCorner{{"Top Left", "Top Right", "Bottom Right", "Bottom Left", "Move"},
                                           this};
    ControlArray<PictureButton> btnFlipTbox{{"Flip Horizontal", "Flip Vertical"}, this};
    PictureButton* btnResetTbox = new PictureButton("Reset", this);
};
