// The firmware loader: compares what runs in the motor controller with the file that came with an update, and
// loads that file. It does so by itself at the start; opened by hand, it also loads a file of one's choice.
#pragma once

#include "carriage/link/firmware/firmwareDownload.h"
#include "carriage/link/firmware/rvUpdate.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

class QLabel;
class QProgressBar;

class frmFWloader final : public Form, private DownloadView {
  public:
    enum class Mode { byHand, automatic };
    explicit frmFWloader(Mode how);
    ~frmFWloader() override;

    /// Its name says which device it is for. It is read from the updates folder, wherever it was picked.
    void selectFirmwareFile(std::string_view path);

    bool hasStartedBootloader = false;

  private:
    /// What runs in a device, and the file for it.
    struct Facts {
        QLabel *model, *date, *fileName, *fileDate;
    };

    QWidget* makeCard(std::string_view heading, const std::string& port, Facts& facts);
    QWidget* makeProgress();
    void onLoad() override;
    void onActivate() override;

    void check();
    bool FT_VersonCheck();
    void offerUpdate();
    void browse(const char* filter);
    void update(FTutils::Target target, const std::string& fileName);
    void enableButtons(bool areEnabled);

    std::string titleOfMessages() const override;
    void showStatus(const std::string& status) override;
    void showLinesRemaining(int remaining, int all) override;
    void showCarriageGuide() override;
    bool loaderClosed() const override { return !isLoaded(); }

    const Mode mode;
    rvUpdate::UpdateList files;
    bool isChecked = false;

    Facts motor{}, display{};
    QLabel *lblVerdict, *lblWarning, *lblUpdate = nullptr, *lblStatus = nullptr, *lblLineCount = nullptr;
    QProgressBar* progressBar = nullptr;
    QWidget* fraProgress;
    PictureButton* btnMotor = new PictureButton("Load Motor", this);
    PictureButton* btnDisplay = new PictureButton("Load Display", this);
    PictureButton* btnAbout = new PictureButton("About", this);
    PictureButton* btnExit = new PictureButton("Exit", this);
};

namespace rvUpdate {

/// After the link has opened: the check, and the update if one is due. After an update the program has to
/// end, which is asked for in programEnd.h.
void runFirmwareLoader();
void showFirmwareLoader();

}  // namespace rvUpdate
