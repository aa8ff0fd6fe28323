/*
 * Lets the user set up a print job and sends it off. Everything chosen gathers in printout: the
 * switches write its options, the stitch field its stitches, and the dragged window its layout.
 * The preview draws from it in two layers, the design seldom and the sheets with each change of
 * the window. Both ways of printing go through send, which hands a copy of printout to the
 * function that prints.
 */
#include "io/printing/frmPrint.h"

#include "core/text/numbers.h"
#include "help/panel/screenHelp.h"
#include "io/printing/PrintHandler.h"
#include "machines/SewParameters.h"
#include "online/analytics/Analytics.h"
#include "platform/placeNames.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"
#include "ui/touchStyle.h"
#include "ui/zoom/ZoomView.h"

#include <QLineEdit>
#include <QScopedValueRollback>

#include <utility>

using PrintHandler::Destination;
using PrintHandler::Orientation;
using PrintHandler::Printout;

frmPrint::frmPrint(PrintHandler::Job job)
    : Form("frmPrint", "Print Setup            " + PrintHandler::sizeText(job)),
      printWindow(job.bounds),
      frame(new DesignFrame(*this, "Print Setup")),
      picPrintPic(new ZoomView) {
    // The job is moved only here, because the initialisers above still read its size and its
    // bounds. From now on only printout.job may be used.
    printout.job = std::move(job);
    frame->setSubtitle(PrintHandler::sizeText(printout.job));
    PictureButton* const btnPrinterSetup = frame->addAction("Printer", "print-setup", [this] {
        if (PrintHandler::printerSetup(this)) layoutSheets();
    });
    btnPrinterSetup->setToolTip(QStringLiteral("Start the 'Print Setup' dialog box."));
    frame->addAction("Print Map", "print-map", [this] { printQuiltMap(); })
        ->setToolTip(QStringLiteral("Print the pattern map."));
    PictureButton* const btnPrintPattern = frame->on(DesignFrame::sew, [this] { printPattern(); });
    btnPrintPattern->setText(QStringLiteral("Print Pattern"));
    btnPrintPattern->setToolTip(QStringLiteral("Begin printing the pattern."));
    ImageLoader::loadPic(*btnPrintPattern, "print-pattern");
    frame->button(DesignFrame::back)->setToolTip(QStringLiteral("Exit Printing"));

    Panel* const page = frame->addPage("Printing");
    makeOptions(*page->addGroup("Show"));
    makeSheetControls(*page->addGroup("Sheets"));

    // Here a finger moves the print window, and the whole job stays in sight.
    frame->setDrawing(static_cast<QWidget*>(picPrintPic));
    picPrintPic->zoomBar()->hide();
    picPrintPic->setZoomFactors("1");
    picPrintPic->mouseLocked = true;
    picPrintPic->picture().isSmooth = true;
    picPrintPic->picture().font.setPointSize(14);
    connect(picPrintPic->box(), &PictureBox::pressed, this, &frmPrint::pagingMouseDown);
    connect(picPrintPic->box(), &PictureBox::moved, this, &frmPrint::pagingMouseMove);
    connect(picPrintPic->box(), &PictureBox::released, this, &frmPrint::pagingMouseUp);
    const platform::Scale scale = PrintHandler::previewScale(printout.job);
    picPrintPic->loadDims(scale.left, scale.top, scale.width, scale.height);
    connect(picPrintPic, &ZoomView::viewChanged, this, &frmPrint::redrawPreview);
    // This first layout fills in the orientation, the range and the readout, so it has to come
    // after makeSheetControls has created those controls.
    layoutSheets();
}

// Each switch keeps a reference to its option and writes straight into it. The options passed here
// belong to printout, a member of the form, so they are there for as long as the form is.
void frmPrint::makeOptions(Panel& group) {
    const auto add = [&](std::string_view caption, bool& option, const char* tip) {
        Switch* const chkOption = group.add(new Switch(caption));
        chkOption->setChecked(option);
        chkOption->setToolTip(QLatin1String(tip));
        connect(chkOption, &Switch::clicked, this, [this, &option](bool isOn) {
            option = isOn;
            // Only Paging changes the hint, but all switches share this handler.
            showHint();
            picPrintPic->redraw();
        });
    };
    auto& options = printout.options;
    add("Stitching", options.showStitch,
        "Selects whether pattern is to appear as 'stitched' or as a continuous line.");
    add("Block Lines", options.showBlockLines, "Selects whether to display and print the block borders.");
    add("Paging", options.showPaging, "Selects whether to display the paging lines.");
    add("Markers", options.showPatternMarkers, "");

    auto* const lblStitchCount = group.add(
        new NumberField("Stitches per Inch",
                        {.lower = 8, .upper = 30, .step = 1, .decimals = 0, .title = "Stitches Per Inch"}));
    // The one place where stitches are cut, whether the number was typed or stepped. It shows the
    // number, cuts the job's lines anew from the originals, and has the picture redrawn. Cutting
    // from job.lines rather than from the last stitches lets the user go from 30 back to 8 without
    // any loss.
    const auto cut = [this, lblStitchCount](double perInch) {
        lblStitchCount->setValue(perInch);
        printout.printStitches = PrintHandler::makePrintStitches(printout.job, numbers::toInt32(perInch));
        picPrintPic->redraw();
    };
    connect(lblStitchCount, &NumberField::changed, this, cut);
    // The machine's setting may lie beyond the limits, and comes back to them step by step.
    lblStitchCount->onStep = [cut, lblStitchCount](int direction) {
        cut(lblStitchCount->value() + direction);
    };
    // Without this first cut printStitches would be empty, and the preview would show no pattern
    // until the field is touched.
    cut(SewParameters::shared().stitchesPerInch());
}

void frmPrint::makeSheetControls(Panel& group) {
    optOrientation = group.add(new ChoiceGrid(2, {{"Portrait", ""}, {"Landscape", ""}}));
    // The index of the choice is cast to Orientation, so the captions must stay in the order of
    // that enum: 0 is portrait, 1 landscape. The orientation has to be set before layoutSheets,
    // which reads it back from PrintHandler.
    connect(optOrientation, &ChoiceGrid::chose, this, [this](int index) {
        PrintHandler::setOrientation(static_cast<Orientation>(index));
        layoutSheets();
    });

    group.addNote("Print Pages (1-4, 5,11..)");
    lblPrintRange = group.add(new PictureButton);
    setLook(lblPrintRange, "value");
    lblPrintRange->setFixedHeight(48);
    lblPrintRange->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    lblPrintRange->setObjectName(QStringLiteral("lblPrintRange"));
    lblPrintRange->setToolTip(QStringLiteral("Select which page numbers are to be printed."));
    connect(lblPrintRange, &PictureButton::clicked, this, &frmPrint::askForRange);

    group.addNote("Sheet Caption");
    txtPrintCaption = group.add(new QLineEdit(displayText(PrintHandler::sizeText(printout.job))));
    txtPrintCaption->setCursorPosition(0);
    // The form watches the field itself, so that a touch on it opens the on-screen keyboard in
    // eventFilter.
    txtPrintCaption->installEventFilter(this);
}

void frmPrint::onLoad() {
    addScreenHelp(*frame, "PRINTER");
}

// The watched object is not compared with anything: the caption field is the one on which this
// screen installs the filter. Another widget watched in the same way would open the caption
// keyboard too. An empty answer leaves the caption as it was, and the event goes on to the base
// class in either case.
bool frmPrint::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() == QEvent::MouseButtonRelease) {
        const std::string typed =
            Utils::showKeyboardInput(storedText(txtPrintCaption->text()), "Sheet Caption");
        if (!typed.empty()) txtPrintCaption->setText(displayText(typed));
    }
    return Form::eventFilter(watched, event);
}

// The preview

void frmPrint::layoutSheets() {
    // Run after each change of the window, the orientation or the printer. The orientation is
    // asked for anew each time, since the printer dialog may have changed it, and the choice on
    // the screen follows it.
    const Orientation orientation = PrintHandler::orientation();
    printout.layout = PrintHandler::layoutSheets(printWindow.area(), orientation);
    const int count = printout.layout.sheetCount();
    optOrientation->setChosen(static_cast<int>(orientation));
    // A range that was typed before is replaced by all sheets, because the same numbers may now
    // mean other parts of the design.
    lblPrintRange->setText(displayText("1-" + numbers::toText(count)));
    frame->setReadout(numbers::toText(count) + (count == 1 ? " sheet, " : " sheets, ") +
                      PrintHandler::destinationName());
    showHint();
    redrawPagingOverlay();
}

void frmPrint::showHint() {
    frame->setHint(printout.options.showPaging ? "Drag the blue frame to print only a part."
                                               : "Turn on Paging to see the sheets.");
}

void frmPrint::redrawPreview() {
    PrintHandler::drawDesign(picPrintPic->picture(), printout);
    // The design is kept before the overlay is drawn, as the overlay starts with cls and never
    // draws the design again itself. This spares drawing all stitches at every step of a finger.
    picPrintPic->picture().keep();
    redrawPagingOverlay();
}

void frmPrint::redrawPagingOverlay() {
    platform::Picture& picture = picPrintPic->picture();
    picture.cls();
    // This comes after cls, so that turning Paging off also removes what was drawn of the sheets.
    if (!printout.options.showPaging) return;
    PrintHandler::drawPagingOverlay(picture, printout.layout);
    PrintHandler::drawGrabHandle(picture, printWindow.area(), grabHandle);
    // While a finger drags the window the sheets may change at every step, so their numbers wait
    // until it is lifted.
    if (!finger) PrintHandler::drawSheetNumbers(picture, printout.layout);
}

void frmPrint::pagingMouseDown(const PictureBox::Pointer& pointer) {
    if (!printout.options.showPaging) return;
    // That finger has a value is what marks a drag. The edges found here stay held until the
    // release, even when the finger gets away from them.
    finger = MyPoint{pointer.x, pointer.y};
    grabHandle = printWindow.hitTestWindow(pointer.x, pointer.y);
    redrawPagingOverlay();
}

void frmPrint::pagingMouseMove(const PictureBox::Pointer& pointer) {
    // A pointer that moves without being pressed only shows what it would take hold of. The
    // overlay is redrawn when that changes, not at every move.
    if (!finger) {
        const auto under = printWindow.hitTestWindow(pointer.x, pointer.y);
        if (std::exchange(grabHandle, under) != under) redrawPagingOverlay();
        return;
    }
    // Only the way since the last event is passed on, so finger has to be brought up to date
    // afterwards. From 3 to 3.4 and then to 3.9 the steps are 0.4 and 0.5; measured from 3 each
    // time, the first part would count twice.
    printWindow.moveWindowEdges(grabHandle, pointer.x - finger->x, pointer.y - finger->y);
    finger = MyPoint{pointer.x, pointer.y};
    // A step may have been refused. Laying out only a changed window also keeps a typed range when
    // the finger merely touches the picture.
    if (printWindow.area() != printout.layout.window) layoutSheets();
}

void frmPrint::pagingMouseUp() {
    // Cleared before the redraw, which would otherwise leave out the sheet numbers.
    finger.reset();
    grabHandle = {};
    redrawPagingOverlay();
}

// Printing

void frmPrint::askForRange() {
    const std::string range = Utils::showKeypadInput("Print Range (e.g. 1-4,5,11 etc)", "", "paging",
                                                     numbers::toText(printout.layout.sheetCount()), "1");
    // The text is stored as it was typed, and sheetsOf takes it apart when printing starts. An
    // empty answer keeps the old range.
    if (!range.empty()) lblPrintRange->setText(displayText(range));
}

void frmPrint::printPattern() {
    Analytics::add("PRINT:pattern");
    const auto sheets = PrintHandler::sheetsOf(storedText(lblPrintRange->text()));
    // Capturing sheets by reference is sound because send calls the function before it returns.
    // The inner function lets the printing ask, as it goes along, whether the user has stopped it.
    send([&](const Printout& copy, const Destination& destination) {
        return PrintHandler::printPattern(copy, sheets, destination, [this] { return isStopped; });
    });
}

void frmPrint::printQuiltMap() {
    Analytics::add("PRINT:map");
    send(PrintHandler::printQuiltMap);
}

void frmPrint::send(const Print& print) {
    if (isPrinting) return;
    // Set before the destination is asked for, so a second press during that dialog or during
    // printing does nothing, and mayClose keeps the form open. It falls back to false on every way
    // out, a cancelled choice included.
    const QScopedValueRollback printing(isPrinting, true);
    const auto destination = PrintHandler::chooseDestination();
    if (!destination) return;
    printout.caption = storedText(txtPrintCaption->text());
    // A stop from an earlier run would otherwise end this one at once.
    isStopped = false;
    const StopCover fraMessage(this, "Sending to Printer..", [this] { isStopped = true; });
    // A copy, so that all sheets are of one layout whatever happens between them.
    if (!print(Printout(printout), *destination)) return frame->setWarning("The print was not finished.");
    frame->setHint(destination->file.empty() ? "Sent to the printer."
                                             : platform::withPlaceNames("Printed to " + destination->file));
}
