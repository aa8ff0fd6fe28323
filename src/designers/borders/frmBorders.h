// The borders designer: in five steps the quilter fits a border with its corners to a strip of the quilt, and
// sends it to the sewing screen.
#pragma once

#include "borders/design/BorderEditing.h"
#include "borders/design/sewSelection.h"
#include "ui/Form.h"

#include <memory>

class DesignFrame;
class HandleBarSelector;
class MarkingPanel;
class Panel;
class PictureButton;
class QLabel;

namespace borders {
class BorderView;
class StepPanel;
}  // namespace borders

class frmBorders : public Form {
  public:
    /// Once there is a safe area.
    static void open();

    frmBorders();
    ~frmBorders() override;

  private:
    void onLoad() override;
    bool mayClose(Closer closer) override;
    void onUnload() override;

    void makeBar();
    void makeSteps();
    QWidget* makeStepRow();
    int lastStep() const;
    void showPage(Panel* page);
    void showState();
    std::string warning() const;

    /// Asks about a border that would be lost.
    bool mayLeaveDesign();
    void openDesign();
    bool saveDesign();
    void showFullBorder();
    void sewAll();
    void sewPart();
    void sew(const sewSelection::Lists& chosen, std::string_view event);
    void leaveForSettings();

    BorderEditing editing;
    DesignFrame* frame;
    borders::BorderView* view;
    std::unique_ptr<HandleBarSelector> handleBar;

    struct Step {
        Panel* page;
        borders::StepPanel* panel;
        const char* title;
    };
    std::vector<Step> steps;
    int step = 0;
    Panel* pageMarks;
    MarkingPanel* fraDrawingLayer;
    PictureButton *btnMarks, *btnSewPart, *btnPrevious, *btnNext;
    QLabel* lblStep;
};
