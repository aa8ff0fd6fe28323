// The one screen on which patterns and quilt maps are printed. It shows a job (see PrintJob.h) with its
// sheets; the user chooses what of it goes onto the paper, and how.
#pragma once

#include "io/printing/printPreview.h"
#include "ui/Form.h"
#include "ui/pictureBox.h"

#include <functional>

class ChoiceGrid;
class DesignFrame;
class Panel;
class PictureButton;
class QLineEdit;
class ZoomView;

namespace PrintHandler {
struct Destination;
}

class frmPrint : public Form {
  public:
    explicit frmPrint(PrintHandler::Job job);

  private:
    using Print = std::function<bool(const PrintHandler::Printout& printout,
                                     const PrintHandler::Destination& destination)>;

    void onLoad() override;
    bool mayClose(Closer) override { return !isPrinting; }
    bool eventFilter(QObject* watched, QEvent* event) override;

    void makeOptions(Panel& group);
    void makeSheetControls(Panel& group);

    void layoutSheets();
    void showHint();
    void redrawPreview();
    void redrawPagingOverlay();

    void pagingMouseDown(const PictureBox::Pointer& pointer);
    void pagingMouseMove(const PictureBox::Pointer& pointer);
    void pagingMouseUp();

    void askForRange();
    void printPattern();
    void printQuiltMap();
    void send(const Print& print);

    PrintHandler::Printout printout;
    PrintHandler::PrintWindow printWindow;
    PrintHandler::GrabHandle grabHandle;
    std::optional<MyPoint> finger;  // while it is down
    bool isPrinting = false;
    bool isStopped = false;

    DesignFrame* frame;
    ZoomView* picPrintPic;
    ChoiceGrid* optOrientation = nullptr;
    PictureButton* lblPrintRange = nullptr;
    QLineEdit* txtPrintCaption = nullptr;
};
