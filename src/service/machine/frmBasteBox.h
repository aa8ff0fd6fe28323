// The basting tool: the quilter guides the machine by hand while it makes single stitches at a steady beat.
// The tool box of the sewing screen opens it.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

class NumberField;
class QLabel;

class frmBasteBox final : public Form {
  public:
    frmBasteBox();

    /// Whether the chosen machine has the tool.
    static bool isOffered();

  private:
    void onLoad() override;
    void onUnload() override;

    void setBasting(bool isOn);
    void beat();
    void stitch();

    bool autoBasting = false;
    bool isBeating = false, isStitching = false;
    NumberField* numSpeed;
    QLabel* lblStitchBeat;
    PictureButton* btnAutoBaste = new PictureButton({}, this);
    PictureButton* btnSingleStitch = new PictureButton("single stitch", this);
};
