/*
 * Draws a finished Printout on paper or into a PDF, with the settings of one shared QPrinter.
 * Setup and orientation change that printer, and chooseDestination() tells where the print goes.
 * printPattern() and printQuiltMap() wrap their drawing in a Document, which send() passes to the
 * printer or to a file. A Page turns inches into dots, so the drawing is the same for both ways.
 * Outcome keeps a stop by the user apart from a failure, so that a stop brings no message.
 */
#include "io/printing/PrintHandler.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/fileNames.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "pattern/segmentStore.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "ui/brightenColor.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/Veil.h"

#include <QCoreApplication>
#include <QDialogButtonBox>
#include <QPainter>
#include <QPrintDialog>
#include <QPushButton>
#include <QTemporaryDir>

#include <array>

namespace PrintHandler {

namespace {

/// A sheet of paper, in inches from its upper left corner.
class Page {
  public:
    // Holds only a reference, so a Page passed by value still draws with the same painter, which
    // must outlive it.
    explicit Page(QPainter& itsPainter) : painter(itsPainter) {}

    void drawLines(std::vector<QLineF> lines, int colour) {
        constexpr int dotsWide = 10;
        for (QLineF& line : lines)
            line = {dots(line.p1()), dots(line.p2())};
        // Red is in the lowest byte and blue in the third: 0x0000FF gives red, 0xFF0000 gives
        // blue. The pen width is in dots, like the converted lines.
        painter.setPen(QPen(QColor(colour & 0xFF, colour >> 8 & 0xFF, colour >> 16 & 0xFF), dotsWide,
                            Qt::SolidLine, Qt::RoundCap));
        painter.drawLines(lines.data(), static_cast<int>(lines.size()));
    }
    /// By its upper left corner.
    void drawText(QPointF place, std::string_view text) {
        QFont font;
        font.setPointSize(10);
        painter.setFont(font);
        painter.setPen(Qt::black);
        // QPainter places text by its baseline, so the ascent is added to make the place the upper
        // left corner.
        painter.drawText(dots(place) + QPointF(0, painter.fontMetrics().ascent()), displayText(text));
    }
    void drawImage(const QRectF& place, const QImage& image) {
        // Without this hint Qt may store the image in a PDF as JPEG, which blurs thin lines.
        painter.setRenderHint(QPainter::LosslessImageRendering);
        painter.drawImage(QRectF(dots(place.topLeft()), dots(place.bottomRight())), image);
    }

  private:
    QPointF dots(QPointF inches) const {
        // At 600 dots per inch, 0.25 inch becomes 150 dots. The result counts from the corner of
        // the paper only because both ways of sending call setFullPage(true).
        return {inches.x() * painter.device()->logicalDpiX(), inches.y() * painter.device()->logicalDpiY()};
    }

    QPainter& painter;
};

std::vector<QLineF> registrationCrosses(const SheetLayout& layout) {
    constexpr double arm = 0.25, inset = SheetLayout::tileInset;
    std::vector<QLineF> lines;
    // Four crosses, at the corners of a rectangle that is one sheet step wide and high.
    for (const double x : {inset, inset + layout.sheetStepX()})
        for (const double y : {inset, inset + layout.sheetStepY()}) {
            lines.emplace_back(x - arm, y, x + arm, y);
            lines.emplace_back(x, y - arm, x, y + arm);
        }
    return lines;
}

/// From the corner of the paper.
std::vector<QLineF> linesFrom(const Area& paper, std::span<const platform::Line> lines) {
    std::vector<QLineF> placed;
    for (const auto& [x1, y1, x2, y2] : lines)
        placed.push_back(QLineF(x1, y1, x2, y2).translated(-paper.minX, -paper.minY));
    return placed;
}

/// Those with an end on the paper, from its corner.
std::vector<QLineF> linesOn(const Area& paper, std::span<const platform::Line> lines) {
    // The edges belong to the paper, so a short line that ends exactly on the border between two
    // sheets is drawn on both.
    const auto isOn = [&paper](double x, double y) {
        return x >= paper.minX && x <= paper.maxX && y >= paper.minY && y <= paper.maxY;
    };
    std::vector<QLineF> found;
    for (const auto& [x1, y1, x2, y2] : lines)
        if (isOn(x1, y1) || isOn(x2, y2))
            found.push_back(QLineF(x1, y1, x2, y2).translated(-paper.minX, -paper.minY));
    return found;
}

void drawSheet(Page page, const Printout& printout, int sheet) {
    const SheetLayout& layout = printout.layout;
    const Area paper = layout.page(sheet);
    page.drawLines(registrationCrosses(layout), ArrayHandler::state.lineColor);
    // Block lines are not filtered by linesOn(): a long one can cross the sheet with both ends off
    // it. The painter cuts off what lies outside.
    if (printout.options.showBlockLines)
        page.drawLines(linesFrom(paper, printout.job.blockLines), blockLineColour);
    if (printout.options.showPatternMarkers)
        page.drawLines(linesOn(paper, patternMarkers(printout.job.extents)), plotColours::red);
    const auto stitches = linesOn(paper, printout.printStitches);
    std::array<std::vector<QLineF>, 2> shades;
    // With showStitch the stitches on this sheet take turns: of five, numbers 0, 2 and 4 go to the
    // first shade, 1 and 3 to the second. Otherwise all go to the first.
    for (std::size_t i = 0; i < stitches.size(); ++i)
        shades[printout.options.showStitch ? i % 2 : 0].push_back(stitches[i]);
    const int colour = preferences::state.prexLINECOLOR;
    // The brightened shade goes down first, so that the plain line colour lies on top where two
    // stitches meet.
    page.drawLines(std::move(shades[1]), Defines::brightenColor(colour, 200));
    page.drawLines(std::move(shades[0]), colour);
    page.drawText({0.75, layout.sheetStepY() + 0.75},
                  "Sheet " + numbers::toText(sheet) + ":    " + printout.caption);
}

void drawMapSheet(Page page, const Printout& printout) {
    const SheetLayout& layout = printout.layout;
    const QImage map = drawQuiltMap(printout);
    // The map grows or shrinks until one side fills the step. With steps of 7.5 by 10 inches, a
    // map of 800 by 400 pixels becomes 7.5 by 3.75 inches, and is then centred on the page.
    const QSizeF size =
        QSizeF(map.size()).scaled(layout.sheetStepX(), layout.sheetStepY(), Qt::KeepAspectRatio);
    const QPointF corner((layout.pageWidth - size.width()) / 2, (layout.pageHeight - size.height()) / 2);
    page.drawImage({corner, size}, map);
    page.drawText({corner.x(), layout.sheetStepY() + 1}, "Quilt Map Layout:    " + printout.caption);
}

enum class Outcome { printed, stopped, failed };

struct Document {
    std::size_t pageCount;
    std::function<void(Page page, std::size_t index)> drawPage;
    std::function<bool()> isStopped;
};

// Each sheet is a job of its own, with time for the printer to take it, and for a person to stop the rest.
Outcome sendToPrinter(const Document& document) {
    constexpr int millisecondsBetweenSheets = 3000;
    printer().setFullPage(true);
    // The wait comes before each sheet but the first, so a single sheet goes out at once and
    // isStopped() is not asked for it.
    for (std::size_t index = 0; index < document.pageCount; ++index) {
        if (index > 0 && platform::waitUntil(document.isStopped, millisecondsBetweenSheets))
            return Outcome::stopped;
        // A new painter for each sheet: begin() opens a print job and end() closes it, which hands
        // the sheet over before the wait.
        QPainter painter;
        if (!painter.begin(&printer())) return Outcome::failed;
        document.drawPage(Page(painter), index);
        if (!painter.end() || printer().printerState() == QPrinter::Error) return Outcome::failed;
    }
    return Outcome::printed;
}

Outcome sendToFile(const Document& document, const std::string& path) {
    // The order of declaration matters. On an early return the painter goes first, while its
    // printer still lives, then the printer, and last the folder, which deletes the draft with it.
    const QTemporaryDir folder;
    QPrinter draft(QPrinter::HighResolution);
    draft.setOutputFileName(folder.filePath(QStringLiteral("draft.pdf")));
    // The draft printer starts with its own defaults, so paper, orientation and colour mode are
    // copied from the shared one before the painter begins.
    draft.setPageSize(printer().pageLayout().pageSize());
    draft.setPageOrientation(printer().pageLayout().orientation());
    draft.setColorMode(printer().colorMode());
    draft.setFullPage(true);
    QPainter painter;
    if (!folder.isValid() || !painter.begin(&draft)) return Outcome::failed;
    for (std::size_t index = 0; index < document.pageCount; ++index) {
        // Gives events their turn, so that isStopped() can already know of a stop asked for during
        // the last page.
        platform::sleep(0);
        if (document.isStopped()) return Outcome::stopped;
        if (index > 0 && !draft.newPage()) return Outcome::failed;
        document.drawPage(Page(painter), index);
    }
    // Only end() completes the PDF; read before that, the draft would lack its last part.
    painter.end();
    // Of a full disk only the missing end tells.
    const auto bytes = platform::readFile(platform::programPath(draft.outputFileName()));
    // A PDF closes with the mark %%EOF, so a draft without it was cut short.
    const bool isWhole = bytes && bytes->rfind("%%EOF") != std::string::npos;
    // The chosen file is touched only here, with the whole content at hand. A stop or a failure
    // while drawing leaves an older file as it was.
    return isWhole && platform::writeFile(path, *bytes) ? Outcome::printed : Outcome::failed;
}

Outcome send(const Document& document, const Destination& destination) {
    return destination.file.empty() ? sendToPrinter(document) : sendToFile(document, destination.file);
}

bool printsToFile() {
    return printer().outputFormat() == QPrinter::PdfFormat;
}

std::string printFolder() {
    std::string folder = Defines::installed(R"(Prints\)");
    fileManager::createFolder(folder);
    return folder;
}

/// The dialog prints nothing, whatever its button says.
void renameAcceptButton(QPrintDialog& dialog) {
    for (const auto* buttons : dialog.findChildren<QDialogButtonBox*>(Qt::FindDirectChildrenOnly))
        if (QPushButton* accept = buttons->button(QDialogButtonBox::Ok))
            accept->setText(QStringLiteral("OK"));
}

std::string askForFile() {
    const std::string name =
        Utils::showKeyboardInput("", "There is no printer. Name the PDF file to print to:");
    // A blank answer counts as giving up and brings no message; a refused name brings one. The
    // caller gets an empty path for both.
    if (text::trim(name).empty()) return {};
    // "map" becomes "map.pdf", while "map.PDF" is kept.
    const bool hasExtension = text::equalIgnoringCase(fileManager::getExtension(name), "pdf");
    const auto path = platform::confinedPath(printFolder(), hasExtension ? name : name + ".pdf");
    if (!path) TsUtilities::tsMessageBox("", "A file cannot have this name.", "OK");
    return path.value_or(std::string());
}

}  // namespace

QPrinter& printer() {
    if (!state.printer) {
        state.printer = std::make_unique<QPrinter>(QPrinter::HighResolution);
        // Qt falls back to PDF output when it finds no printer. The paper size is then set here,
        // as no driver supplies one.
        if (state.printer->outputFormat() == QPrinter::PdfFormat)
            state.printer->setPageSize(QPageSize(QPageSize::Letter));
        // It must go while its driver is still there.
        qAddPostRoutine([] { state = {}; });
    }
    return *state.printer;
}

bool printerSetup(QWidget* owner) {
#ifdef Q_OS_WIN
    if (printsToFile()) {  // Windows has no dialog for that.
        TsUtilities::tsMessageBox("", "There is no printer. You can print to a PDF file.", "OK");
        return false;
    }
#endif
    // The dialog wants the name of a file, and has no keys to type one.
    const bool needsName = printsToFile() && printer().outputFileName().isEmpty();
    // Only a stopgap for the dialog, remembered in needsName so that it can be taken back.
    if (needsName) printer().setOutputFileName(platform::realPath(printFolder() + "Print.pdf"));
    QPrintDialog dialog(&printer(), owner);
    dialog.setWindowTitle(QStringLiteral("Print Setup"));
    dialog.setOptions(QAbstractPrintDialog::PrintToFile | QAbstractPrintDialog::PrintShowPageSize);
    renameAcceptButton(dialog);
    dialog.setAttribute(Qt::WA_StyledBackground);  // or it would have no edge
    Veil veil(*owner);
    veil.show();
    if (dialog.exec() != QDialog::Accepted) {
        // If the stopgap stayed after a cancel, chooseDestination() would take it for the user's
        // choice and not ask for a name.
        if (needsName) printer().setOutputFileName({});
        return false;
    }
    if (printer().isValid()) return true;
    TsUtilities::tsMessageBox("Printer Settings Error", "Exiting Print, printer settings error..", "OK");
    return false;
}

Orientation orientation() {
    const bool isLandscape = printer().pageLayout().orientation() == QPageLayout::Landscape;
    return isLandscape ? Orientation::landscape : Orientation::portrait;
}

void setOrientation(Orientation orientation) {
    printer().setPageOrientation(orientation == Orientation::landscape ? QPageLayout::Landscape
                                                                       : QPageLayout::Portrait);
}

std::string destinationName() {
    if (!printsToFile()) return storedText(printer().printerName());
    const QString file = printer().outputFileName();
    return file.isEmpty() ? "PDF file" : fileManager::getFileName(platform::programPath(file));
}

std::optional<Destination> chooseDestination() {
    // An engaged Destination with an empty file means the printer; giving up is the empty optional
    // below. Callers must keep the two apart.
    if (!printsToFile()) return Destination{};
    const QString chosen = printer().outputFileName();
    const std::string file = chosen.isEmpty() ? askForFile() : platform::programPath(chosen);
    if (file.empty() || !TsUtilities::mayOverwrite(file)) return {};
    return Destination{file};
}

bool printPattern(const Printout& printout, std::span<const int> sheets, const Destination& destination,
                  const std::function<bool()>& isStopped) {
    if (sheets.empty()) return false;
    // The index counts the chosen sheets, not those of the layout: with sheets 2 and 5, index 1
    // draws sheet 5.
    const auto draw = [&](Page page, std::size_t index) { drawSheet(page, printout, sheets[index]); };
    const Outcome outcome = send({sheets.size(), draw, isStopped}, destination);
    // A stop also returns false, but silently, since the user asked for it.
    if (outcome == Outcome::failed)
        TsUtilities::tsMessageBox("Exit Print", "Print failure, check printer settings..", "OK");
    return outcome == Outcome::printed;
}

bool printQuiltMap(const Printout& printout, const Destination& destination) {
    const auto draw = [&](Page page, std::size_t) { drawMapSheet(page, printout); };
    // The single page can't be stopped, so any other outcome than printed is a failure.
    if (send({1, draw, [] { return false; }}, destination) == Outcome::printed) return true;
    TsUtilities::tsMessageBox("Printing Error", "Print failure, check printer settings", "OK");
    return false;
}

}  // namespace PrintHandler
