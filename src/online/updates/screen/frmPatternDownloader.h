// Lists the sets of patterns on the pattern server and fetches those that are chosen. The help menu opens it.
#pragma once

#include "ui/Form.h"

class QLabel;
class QListWidget;

class frmPatternDownloader : public Form {
  public:
    frmPatternDownloader();

  private:
    void onActivate() override;
    /// While a download runs, closing stops that.
    bool mayClose(Closer closer) override;

    void selectNewest();
    void downloadSelected();

    QListWidget* lstPatternList;
    QWidget* fraControls;
    QLabel *lblSet, *lblPattern, *lblStatus;
    bool firstActivation = true;
    bool isDownloading = false;
    bool isStopped = false;
};
