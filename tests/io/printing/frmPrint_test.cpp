/*
 * Works the print screen through its buttons and measures what arrives on paper, by reading the
 * lines back out of the PDF file. readPdf unpacks the page streams and readPage follows their
 * drawing commands into inches. The fixture clears the shared print state around each test and
 * directs the output into a temporary install folder. Steps that must happen while a dialog or a
 * print is running are queued before the press that starts it.
 */
#include "io/printing/frmPrint.h"

#include "io/printing/PrintHandler.h"
#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <QAbstractButton>
#include <QApplication>
#include <QDialog>
#include <QLineEdit>
#include <QPolygonF>
#include <QTransform>

#include <gmock/gmock.h>

namespace {

using namespace PrintHandler;

/// The lines on one page of a PDF file, in inches from its lower left corner.
struct PaperPage {
    QPolygonF crosses;  // the ends of their strokes
    QPolygonF stitches;
};

// In a PDF stream the numbers stand before their operator, so before(1) is the last operand.
// Curves and text are passed over: just the ends of moves and straight lines are kept.
PaperPage readPage(const QByteArray& commands) {
    // Four crosses of two strokes with two ends each give 16. The first 16 ends on a page count as
    // theirs, so the crosses have to be drawn before the stitches.
    constexpr int crossEnds = 16;
    PaperPage page;
    // The stack begins with the step from PDF points to inches, 72 to the inch. q copies the top
    // entry and Q drops it again.
    std::vector<QTransform> scales{QTransform::fromScale(1 / 72.0, 1 / 72.0)};
    const auto words = commands.simplified().split(' ');
    for (qsizetype i = 0; i < words.size(); ++i) {
        const auto before = [&](int places) { return words[i - places].toDouble(); };
        if (words[i] == "q") scales.push_back(scales.back());
        if (words[i] == "Q") scales.pop_back();
        // A new matrix acts before those already in force. Qt multiplies row vectors, so it goes
        // on the left.
        if (words[i] == "cm")
            scales.back() =
                QTransform(before(6), before(5), before(4), before(3), before(2), before(1)) * scales.back();
        if (words[i] == "m" || words[i] == "l")
            (page.crosses.size() < crossEnds ? page.crosses : page.stitches)
                << scales.back().map(QPointF(before(2), before(1)));
    }
    return page;
}

std::vector<PaperPage> readPdf(const std::string& bytes) {
    const auto file = QByteArray::fromStdString(bytes);
    std::vector<PaperPage> pages;
    // The search text is 10 characters long, so at is moved by 10 to the first byte of the stream.
    for (qsizetype at = 0; (at = file.indexOf(">>\nstream\n", at)) >= 0;) {
        at += 10;
        const QByteArray packed = file.mid(at, file.indexOf("endstream", at) - at);
        // A zlib stream starts with an x. qUncompress wants a big-endian length of four bytes in
        // front of it, for which 65536 is given as a size hint.
        const QByteArray commands =
            packed.startsWith('x') ? qUncompress(QByteArray("\0\1\0\0", 4) + packed) : "";
        if (commands.contains(" cm")) pages.push_back(readPage(commands));
    }
    return pages;
}

class PrintTest : public testing::Test {
  protected:
    // The state outlives a single test, so it is cleared before the printer is set up. The install
    // folder, being a member, already exists here, and the real path lies inside it.
    PrintTest() {
        state = {};
        printer().setOutputFileName(platform::realPath("out.pdf"));
    }
    ~PrintTest() override { state = {}; }

    static void open(frmPrint& screen) {
        screen.show();
        platform::sleep(0);
    }
    static QString range(const frmPrint& screen) {
        return screen.findChild<QAbstractButton*>(QStringLiteral("lblPrintRange"))->text();
    }

    TemporaryInstallFolder install;
    ScriptedAnswers answers;
};

TEST_F(PrintTest, tenInchesAreTenInchesAcrossTheCrossesOfTheSheets) {
    // Ten inches need two steps of 7 as well as two of 9.5, so either orientation gives 2 x 2
    // sheets.
    for (const auto& [way, step] :
         {std::pair{"Portrait", QSizeF(7, 9.5)}, std::pair{"Landscape", QSizeF(9.5, 7)}}) {
        SCOPED_TRACE(way);
        // The file of the first round would otherwise still be there in the second, and the
        // program would ask before replacing it.
        platform::removeFile("out.pdf");
        frmPrint screen(prepareSizedJob({{0, 0, 10, 0}, {10, 0, 10, 10}, {10, 10, 0, 10}, {0, 10, 0, 0}}));
        open(screen);
        press(screen, way);
        press(screen, "Markers");
        press(screen, "Print Pattern");
        const auto pages = readPdf(install.read("out.pdf"));
        ASSERT_EQ(pages.size(), 4U);

        // The sheets are laid cross upon cross, as a quilter does it.
        QPolygonF whole;
        for (int sheet = 0; sheet < 4; ++sheet) {
            // The strokes reach a quarter inch beyond the centres of the crosses, and the distance
            // between the centres is the step from sheet to sheet.
            const QRectF tile = pages[sheet].crosses.boundingRect().adjusted(0.25, 0.25, -0.25, -0.25);
            EXPECT_NEAR(tile.width(), step.width(), 0.02);
            EXPECT_NEAR(tile.height(), step.height(), 0.02);
            EXPECT_FALSE(pages[sheet].stitches.empty());
            const int column = sheet % 2, row = sheet / 2;
            // PDF heights grow upwards, so bottom() of the rectangle is the upper edge on paper
            // and a lower row moves by a negative amount. In portrait, sheet 3 is shifted by 7 and
            // -9.5.
            whole << pages[sheet].stitches.translated(column * tile.width() - tile.left(),
                                                      -row * tile.height() - tile.bottom());
        }
        EXPECT_NEAR(whole.boundingRect().width(), 10, 0.02);
        EXPECT_NEAR(whole.boundingRect().height(), 10, 0.02);
        // The square now has its centre at 5, -5. The larger of the two distances from there is 5
        // anywhere on its outline and less inside, so a stray line would show.
        for (const QPointF point : whole)
            ASSERT_NEAR(std::max(std::abs(point.x() - 5), std::abs(point.y() + 5)), 5, 0.02);
    }
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(PrintTest, theSheetsFollowTheSetUpAndTheFinger) {
    frmPrint screen(prepareSizedJob({{0, 0, 6, 9}}));
    open(screen);
    EXPECT_EQ(range(screen), u"1-1");
    // The press below does not return until the dialog is closed, so the answer is queued first.
    // Naming QDialog::done bypasses an override in the dialog's own class, and the orientation set
    // here stays.
    QTimer::singleShot(0, [] {
        setOrientation(Orientation::landscape);
        qobject_cast<QDialog*>(QApplication::activeModalWidget())->QDialog::done(QDialog::Accepted);
    });
    press(screen, "Printer");
    // Landscape has a step of 7 in height, so the line of 9 inches needs a second sheet.
    EXPECT_EQ(range(screen), u"1-2");

    // The lower edge is dragged from 9 up to 6, which fits within one step of 7 again.
    auto* preview = screen.findChild<PictureBox*>();
    for (const auto& [type, y] : {std::pair{QEvent::MouseButtonPress, 9}, std::pair{QEvent::MouseMove, 6},
                                  std::pair{QEvent::MouseButtonRelease, 6}}) {
        const QPointF place = preview->positionOf(3, y);
        QMouseEvent event(type, place, place, Qt::LeftButton, Qt::LeftButton, {});
        QApplication::sendEvent(preview, &event);
    }
    EXPECT_EQ(range(screen), u"1-1");
}

TEST_F(PrintTest, theSheetsHaveTheBlockLinesIfTheyAreWanted) {
    frmPrint screen(prepareQuiltJob({{1, 1, 4, 4}}, 4, 4, 2, 2));
    open(screen);
    const auto countEnds = [&] {
        platform::removeFile("out.pdf");
        press(screen, "Print Pattern");
        return readPdf(install.read("out.pdf")).at(0).stitches.size();
    };
    const auto withLines = countEnds();
    press(screen, "Block Lines");
    // Blocks of 2 in a quilt of 4 x 4 have lines at 0, 2 and 4 in both directions, with two ends
    // each, which makes 12. The 16 ends that readPage counts as crosses are missing from both
    // counts and cancel out.
    EXPECT_EQ(withLines - countEnds(), 2 * (3 + 3));
}

TEST_F(PrintTest, aFileIsReplacedOnlyByAWholePrintThatWasWanted) {
    install.add("out.pdf", "old");
    frmPrint screen(prepareSizedJob({{0, 0, 20, 30}}));
    open(screen);
    press(screen, "Print Map");
    EXPECT_EQ(answers.questions.size(), 1U);

    const ScriptedAnswers agreeing({"Yes", "Yes"});
    // This runs while the print is under way: the screen must refuse to close, and the stop must
    // leave the old file as it was.
    QTimer::singleShot(0, [&screen] {
        EXPECT_FALSE(screen.unload());
        press(screen, "Stop");
    });
    press(screen, "Print Pattern");
    EXPECT_EQ(install.read("out.pdf"), "old");

    // The folder does not exist, so the print cannot be written and the last message has to be the
    // failure.
    printer().setOutputFileName(platform::realPath(R"(missing\out.pdf)"));
    press(screen, "Print Pattern");
    EXPECT_EQ(agreeing.questions.back().message, "Print failure, check printer settings..");
}

TEST_F(PrintTest, withoutAPrinterTheMapGoesToAFile) {
    // Clearing the state takes away the file name that the fixture had set, so the program has to
    // ask for one.
    state = {};
    printer().setOutputFormat(QPrinter::PdfFormat);
    frmPrint screen(prepareQuiltJob({{1, 1, 59, 79}}, 60, 80, 10, 10));
    open(screen);
    // The handler has to be in place before the press, which waits until the keyboard is closed.
    const ModalWindow keyboard("frmKeyBoard", [](QWidget& window) {
        window.findChild<QLineEdit*>()->setText(QStringLiteral("Map"));
        press(window, "Enter");
    });
    press(screen, "Print Map");
    // The map is printed as a picture. Its dictionary is not packed, so the text can be found in
    // the raw file.
    EXPECT_THAT(install.read(R"(Prints\Map.pdf)"), testing::HasSubstr("/Subtype /Image"));
}

}  // namespace
