// The settings of the machine: its frame, the sewing machine, the safe area and how large zones are. It
// leaves in core/program/settingsAction.h what has changed; whoever opened it then asks what has to follow.
#pragma once

#include "core/program/programEnd.h"
#include "ui/controls.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <QLabel>

#include <string>
#include <string_view>

class QTextEdit;

class frmSettings : public Form {
  public:
    frmSettings();

  private:
    enum Setting { frameStyle, sewingMachine, safeArea, zoneScale };
    /// What is shown of the settings, as it is compared.
    struct Values {
        std::string frame, machine, area, zones;
    };

    QWidget* makeCard(Setting setting, std::string_view heading);
    void showSettings();
    void showHelp(Setting setting);
    void showWarnings();

    void change(Setting setting);
    void changeFrameStyle();
    void changeSafeArea();
    void changeZoneScale();
    void collectChanges();
    static Values readValues();

    ControlArray<QLabel> lblValue{4, this};
    ControlArray<PictureButton> btnChange{{"Change", "Change", "Change", "Change"}, this};
    ControlArray<PictureButton> btnHelp{4, this};
    QTextEdit* txtWarning;
    PictureButton* btnWarnings = new PictureButton("Show Settings", this);
    PictureButton* btnResetDoNotShows = new PictureButton("Reset 'Do Not Shows'", this);
    PictureButton* btnOK = new PictureButton("OK", this);
    Values remembered = readValues();
    const std::string earlierRequest = programEnd::state.restartRequest;  // still waiting for the home screen
};
