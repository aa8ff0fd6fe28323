// Imports the files that were chosen in the file dialog, and tells line by line what became of each.
#pragma once

#include "ui/Form.h"

#include <span>
#include <string>

class BatchImport;
class PictureButton;
class QLabel;
class QPlainTextEdit;

class frmBatchImportStatus : public Form {
  public:
    frmBatchImportStatus();

    /// Those of fileDialog::state.multiFileSelection. The window does it by itself when it has appeared.
    void importBatch();

  private:
    void onActivate() override;
    /// Closing it during the run stops the run.
    bool mayClose(Closer) override;

    /// Returns what there is to say at the end.
    std::string importFiles(BatchImport& batch, std::span<const std::string> paths);
    void replaceLastLine(const QString& line);
    void showOK();

    bool hasRun = false;
    bool isRunning = false;
    bool batchStopRequested = false;

    QPlainTextEdit* txtStatus;
    QLabel *lblImportingFile, *lblFileNumber, *lblOfTotal;
    PictureButton* btnStop;
};
