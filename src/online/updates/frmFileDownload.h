// Fetches a file while it shows how far it has come: for the updates and for the online help.
//
//     if (frmFileDownload::fetch(address, path)) ...
//
// The file appears only when it has arrived whole. After a failure, which the window reports itself, or a
// stop, an older file of that name is as it was.
#pragma once

#include "ui/Form.h"

#include <string>

class PictureButton;
class QLabel;
class QProgressBar;

class frmFileDownload : public Form {
  public:
    /// An address and a program path. Or several: "#" and addresses joined by ",", and as many folders.
    frmFileDownload(std::string downloadSource, std::string downloadTarget);

    /// Shows the window until the transfer has ended; true when all has arrived.
    static bool fetch(const std::string& downloadSource, const std::string& downloadTarget);

    bool downloadSucceeded = false;

  private:
    void onActivate() override;
    bool mayClose(Closer closer) override;

    bool downloadFile(const std::string& address, const std::string& path);
    bool downloadFileList();
    bool goOn(long long received, long long total);
    bool fail(const std::string& reason);

    std::string source, target;
    bool downloadStarted = false, isTransferring = false, wantsToStop = false;
    qint64 startTime = 0;
    QLabel *lblTitle, *lblFileName, *lblSize, *lblTransferred, *lblRemaining, *lblRate;
    QProgressBar* picProg;
    PictureButton* btnCancel;
};
