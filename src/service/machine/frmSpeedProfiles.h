// Shows how fast a machine that smooths its stitches will sew each one of the placed pattern, beside the
// angles that decide it. plotObject::setSpeedSMOOTH("SHOW") opens it.
#pragma once

#include "pattern/plot/plotNeighbours.h"
#include "ui/Form.h"

#include <string>

class QLabel;
class SpeedChart;

class frmSpeedProfiles final : public Form {
  public:
    frmSpeedProfiles();
    /// See SpeedProfilesScreen.
    void setData(std::string_view elements);

  private:
    void turnTo(int stitch);

    SpeedChart *angles, *speeds;
    QLabel* lblRange;
    QWidget *btnEarlier, *btnLater;
    int stitchCount = 0, firstStitch = 0;
};

/// Stands for the screen while that is closed.
class SpeedProfilesViewer final : public SpeedProfilesScreen {
  public:
    void setData(const std::string& elements) override;
    void showModal() override;

  private:
    std::string waiting;
    frmSpeedProfiles* open = nullptr;
};
