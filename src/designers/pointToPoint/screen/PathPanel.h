// The page on which the kind of path is chosen, with the buttons of that kind.
#pragma once

#include "designers/pointToPoint/screen/DesignPanel.h"

class ButtonGrid;
class ChoiceGrid;
class NumberField;
class PictureButton;
class Switch;

namespace pointToPoint {

class PathPanel : public DesignPanel {
    Q_OBJECT

  public:
    explicit PathPanel(PathDesign& edited);

    void showDesign();
    /// What a finger can do now.
    std::string hint() const;
    /// Asks before a path goes that was not sewn.
    bool mayLosePath() const;

  private:
    void selectKind();
    void makePoints(Panel& group);
    void makeLine(Panel& group);
    ChoiceGrid* makeCurve(Panel& group, const std::vector<std::pair<std::string_view, Curve::Point>>& points);
    void makeShape(Panel& group);
    void makeFreeHand(Panel& group);
    void makeConnections(Panel& group);
    void makeConnectionTools(Panel& group);
    void showConnection();
    std::string connectionHint() const;

    QLabel* lblPlacement;
    PictureButton* btnResetAll;
    std::array<Panel*, kindNames.size()> kindFrames{};
    std::array<Panel*, Connection::freeHand + 1> connectionFrames{};
    ButtonGrid *btnPoints, *btnLinePoints, *btnFreeHand, *btnTargetPoints, *btnWizFreeHand;
    ChoiceGrid *btnArc, *btnSpline, *btnConnectionType, *btnHandleSelect;
    NumberField *lblSides, *lblPatternCount;
    Switch *chkOnPoint, *chkClockwise;
};

}  // namespace pointToPoint
