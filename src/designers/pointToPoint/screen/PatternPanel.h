// The page on which the pattern is chosen that is laid along the path.
#pragma once

#include "designers/pointToPoint/screen/DesignPanel.h"

class ChoiceGrid;
class PictureBox;
class PictureButton;

namespace pointToPoint {

class PatternPanel : public DesignPanel {
    Q_OBJECT

  public:
    explicit PatternPanel(PathDesign& edited);

    void showDesign();
    void choosePattern();

  private:
    void resizeEvent(QResizeEvent* event) override;
    void drawThumbnail();

    PictureBox* picThumb;
    PictureButton* btnNoPattern;
    Panel* fraSpacing;
    ChoiceGrid* btnSpacing;
};

}  // namespace pointToPoint
