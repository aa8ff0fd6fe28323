// Guides the quilter through pulling the bobbin thread up at the start or the end of a mark: one stitch at
// the point, then a step aside. With the automatic bobbin pull of the sewing settings it does both by itself.
//
//     frmPullBobbin::init(frmPullBobbin::Mode::start, point);
//     Defines::showPullBobbin();
//     if (carriageMove::isStopped()) return;  // nothing may be sewn
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <functional>
#include <string_view>

class QLabel;

class frmPullBobbin : public Form {
  public:
    enum class Mode { start, end };

    /// The point is in inches. Both hold for every showing until the next call.
    static void init(Mode mode, MyPoint point);
    frmPullBobbin();

  private:
    void onLoad() override;
    void onActivate() override;
    bool mayClose(Closer closer) override;

    void loadInstructionImage(std::string_view name, std::string_view words);
    void offer(const PictureButton* wayOn);
    void underStop(std::string_view whatHappens, const std::function<void()>& work);
    void pullAtStart();
    void pullAtEnd();
    void continueAtEnd();
    void leave();

    bool isFirstActivation = true;
    bool isAtWork = false;

    QLabel* imgInstructions;
    QLabel* lblInstructions;
    PictureButton* btnSingleStitch = new PictureButton("Single Stitch", this);
    PictureButton* btnMoveAway = new PictureButton("Move Away", this);
    PictureButton* btnMoveBack = new PictureButton("Move Back", this);
    PictureButton* btnReleaseCarriage = new PictureButton("Release Carriage", this);
    PictureButton* btnBack = new PictureButton("Back", this);
    PictureButton* btnSew = new PictureButton("Sew", this);
    PictureButton* btnContinue = new PictureButton("Continue", this);
};

namespace Defines {

void showPullBobbin();

}  // namespace Defines
