// Has the safe area measured anew for a zone project that was made for another one. No screen opens it.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/Form.h"

#include <string>

class PictureButton;
class QLabel;

class frmZoneFileManager : public Form {
  public:
    enum class Step { introduction, topLeft, bottomRight };

    /// Of the project: its zones as fractions of its safe area, and that in inches.
    frmZoneFileManager(MyPoint zoneFractions, MyPoint safeAreaNeeded, Step first = Step::introduction);

    /// Takes the project's safe area and zone size over when the measured area has room for them, and closes.
    /// Else it offers to measure again.
    void checkSafeAreaForZoneFile();
    /// It is made when it is missing.
    static std::string getZoneFilesFolder();

    bool wasCancelled = false;

  private:
    void onLoad() override { showStep(step); }
    bool mayClose(Closer closer) override;

    void showStep(Step next);
    void takeTopLeft();
    void takeBottomRight();
    void cancel();

    MyPoint zoneSize, needed;
    Step step;
    QLabel *imgStep, *lblInstructions, *lblZoneDims;
    PictureButton *btnCancel, *btnNext;
};
