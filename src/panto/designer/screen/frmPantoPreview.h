// Shows the pattern of PatternFiler::previewPatternFile() in rows of repeats. The pattern designer opens it.
#pragma once

#include "panto/designer/PantoPreview.h"
#include "ui/Form.h"

class NumberField;
class PictureBox;

class frmPantoPreview : public Form {
  public:
    frmPantoPreview();

  private:
    void onLoad() override;
    void onResize() override { drawPreview(); }
    void drawPreview();

    PantoPreview preview;
    PictureBox* picCanv;
    NumberField* rowSpacing;
};
