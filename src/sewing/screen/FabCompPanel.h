// The fabric compensation tool of the sewing screen: the quilter selects an edge of the placement, shows with
// the needle where it really lies, and the pattern follows.
#pragma once

#include "sewing/placing/PlacementEdits.h"
#include "ui/panel/Panel.h"

#include <functional>
#include <optional>
#include <vector>

class ChoiceGrid;
class NumberField;
class PictureButton;
class QAbstractButton;

class FabCompPanel final : public Panel {
    Q_OBJECT

  public:
    FabCompPanel();

    /// False, and the quilter knows why, when the tool cannot work on this placement.
    static bool mayStart();
    void startFabComp();
    /// On an empty picture.
    static void drawAll();
    /// For the handle bars.
    std::vector<QAbstractButton*> pointButtons() const;

  Q_SIGNALS:
    /// The stitches are those that are to be sewn, and have been drawn.
    void closed();

  private:
    static void fabCompRedraw();
    static std::function<void()> adjusting(std::function<void()> change);
    void fabCompAddAdjustment();
    float getFabCompSmoothFactor() const;
    void fabCompAccept();
    void fabCompCancel();

    PictureButton *btnFabCompAdd, *btnFabCompRemoveLast;
    ChoiceGrid* btnSegMode;
    NumberField* lblSmooth;
    // When the tool was opened
    std::optional<PlacementEdits> before;
    std::vector<MyPoint> borderBefore;
};
