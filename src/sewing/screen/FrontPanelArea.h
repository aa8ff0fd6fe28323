// The front panel as it is seen: the title and the buttons of fpManager's current screen. The main set stands
// at the top, the second one at the foot. Stop is a button of its own, always in the same place.
#pragma once

#include "sewing/frontPanel/TsFrontPanel.h"
#include "ui/controls.h"
#include "ui/PictureButton.h"

#include <map>

class QLabel;

class FrontPanelArea final : public QWidget {
    Q_OBJECT

  public:
    FrontPanelArea();

    void showCurrentScreen();
    void changeTitle(const std::string& title);
    /// 0 takes it away.
    void showZoneNumber(int number);
    void offerMoreInfo(bool isOffered);

    void loadButtonImage(int button);
    void changeButtonImage(int button, const std::string& fileName);
    void setButtonEnables();
    /// Accents the button that is to be touched next.
    void showNextStep();

    ControlArray<PictureButton> btnFp{TsFrontPanel::buttonCount, this};

  Q_SIGNALS:
    void touched(int button);
    /// As the finger comes down.
    void stopTouched();
    void zoneNumberTouched();
    void moreInfoTouched();

  private:
    /// Of one name; those that have no file are empty.
    struct Pictures {
        std::string normal, pressed, disabled;
    };

    void resizeEvent(QResizeEvent* event) override;
    void placeButtons();

    QWidget* fraTitle = new QWidget(this);
    QLabel* lblScreenTitle;
    PictureButton* lblZoneNumber = new PictureButton;
    PictureButton* btnMoreInfo = new PictureButton("More Info");
    PictureButton* btnStop = new PictureButton("Stop", this);
    std::map<std::string, Pictures> pictures;  // looking for a file that is not there takes long
};
