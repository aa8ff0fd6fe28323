// The page of the placement screen on which several patterns, outlines and marks are captured one by one, to
// be sewn in one run.
#pragma once

#include "sewing/placementScreen/Captures.h"
#include "ui/panel/Panel.h"

class PictureButton;
class QLabel;
class Switch;

namespace brevant {

class Placing;

class MultiPanel : public Panel {
    Q_OBJECT

  public:
    explicit MultiPanel(Placing& itsPlacing);

    /// As the switch does it: with an explanation, or a question before captures are lost.
    void switchMulti(bool isOn);

  Q_SIGNALS:
    void gotIt();

  private:
    void makeButtons();
    void capturePattern();
    void captureMarks();
    void captureOnce(Path path);
    bool hasCapturesToRemove() const;
    void removeLast();
    void removeAll();
    void showState();

    Placing& placing;
    Switch* chkMultiPlace;
    QLabel* lblAbout;
    Panel* fraMultiPlacement;
    PictureButton* btnNext = nullptr;
};

}  // namespace brevant
