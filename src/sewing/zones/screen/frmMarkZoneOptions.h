// Leads the quilter from mark to mark of the zone just sewn. It stands at the foot of the sewing screen, on
// whose picture the marks are drawn.
#pragma once

#include "platform/clock.h"
#include "sewing/zones/ZoneMarking.h"
#include "ui/Form.h"

class ChoiceGrid;
class PictureBox;
class PictureButton;
class QLabel;
class QLayout;

class frmMarkZoneOptions : public Form {
  public:
    /// "DONE", "CANCEL", or without showing anything "BYPASSED" for a zone that has no marks.
    static std::string markNextZone(ZoneAddress sewn, const std::string& nextZoneScreen);

    frmMarkZoneOptions(ZoneMarking& marksToMake, std::string screenOfNextZone);

  private:
    void onLoad() override;
    void onResize() override { drawCloseUp(); }
    bool mayClose(Closer closer) override;
    void onUnload() override;

    QLayout* makeCloseUp();
    QLayout* makeControls();
    QLayout* makeAnswers();
    void standAtFoot();
    void act(const std::function<void()>& work);
    void refreshMarks();
    void drawCloseUp();
    void drawMarksOnSewingScreen() const;
    void flashDone();

    ZoneMarking& marking;
    std::string nextZoneScreen;
    std::string zoneMarkingResult = "CANCEL";
    bool isAtWork = false;
    int flashesLeft = 0;
    platform::Timer firstMove, flasher;

    PictureBox* picMarkLabel = nullptr;
    QLabel *lblMark = nullptr, *lblDone = nullptr;
    ChoiceGrid* btnMarkingMode = nullptr;
    PictureButton *btnStitch = nullptr, *btnPullBobbin = nullptr, *btnOK = nullptr;
};
