// The window of the plot tester (see plotTester.h). Dragging a box over the plot zooms into it. No screen
// opens it.
#pragma once

#include "service/console/PathAnimation.h"
#include "ui/controls.h"
#include "ui/Form.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/pictureMarks.h"

#include <array>

class QCheckBox;
class QComboBox;
class QLabel;
class QLineEdit;
class QPlainTextEdit;
class QRadioButton;

class frmPlotTester : public Form {
  public:
    explicit frmPlotTester(std::string_view message = {});

    void resetZoom();

  private:
    void onResize() override;

    QLayout* plotSide();
    QWidget* toolSide();

    void plotPasted(const std::string& list);
    void plotSimplified();
    void plotDebugData();
    /// Fitted to the window, unless that is switched off.
    void plotList(bool fit);
    void plotPath(const std::string& list, bool fit);
    void fitTo(const std::vector<MyPoint>& path);
    void drawMarkers();
    /// Of the section and of the line drawn last.
    void showIndex(const std::string& place);
    PointListUtils::PathLook chosenLook() const;
    int chosenDelay() const;

    void showBox(const PictureBox::Pointer& corner);
    void zoomToBox(const PictureBox::Pointer& release);

    bool isPreview;
    platform::Scale homeScale;
    PictureBox::Pointer press;

    QWidget* plotRoom = new QWidget(this);  // the plot is the largest square in it
    PictureBox* pic = new PictureBox(plotRoom);
    std::array<LineMark, 4> dragBox{LineMark(pic), LineMark(pic), LineMark(pic), LineMark(pic)};
    PathAnimation animation;

    QLabel *lblMsg, *lblIndex;
    ControlArray<QLabel> lblDim{{"", "", "", "", ""}, this};
    PictureButton* btnResetZoom = new PictureButton("Reset Zoom", this);
    PictureButton* btnClose = new PictureButton("Close", this);
    QPlainTextEdit* txtPasteAndPlot;
    ControlArray<PictureButton> btnPasteAndPlot{
        {"Paste and Plot", "x", "Simplify", "Paste and Plot Debug Data"}, this};
    PictureButton* btnRePlot = new PictureButton("Re-Plot Pattern", this);
    PictureButton* btnShowData = new PictureButton("Show Data", this);
    PictureButton* btnShowDataRaw = new PictureButton("Show Raw Data", this);
    QCheckBox *chkInit, *chkAlternateColors, *chkShowIndex;
    ControlArray<QRadioButton> radColor{{"Black", "Blue", "Red", "Green", "Magenta"}, this};
    ControlArray<QRadioButton> radWidth{{"1", "2", "3", "4", "5"}, this};
    QComboBox* cmbSleepNumber;
    ControlArray<QLineEdit> txtEncTPI{{"365.7143", "2285.714"}, this};
};
