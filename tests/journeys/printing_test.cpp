/*
 * Prints patterns to PDF, so that no printer is needed, and imports a CSV drawing into the
 * library. The output format is set before the print screen is opened. The tests check the files
 * left in the folder and the window to which each screen returns.
 */
#include "io/printing/PrintHandler.h"
#include "journeys/Journey.h"

TEST_F(Journey, printsAPatternWithoutAPrinter) {
    then([] { PrintHandler::printer().setOutputFormat(QPrinter::PdfFormat); });
    touch("Print");
    chooseFile(R"(Block\Garden Snail)");
    expectText("2 sheets");
    touch("Printer");
#ifdef Q_OS_WIN
    expectText("There is no printer");
    touch("OK");
#else
    touch("Cancel");
#endif
    setNumber("Stitches per Inch", "14");
    // Narrows the range from both sheets to the second alone, so the page tree of the PDF must
    // count one page.
    touch("1-2");
    enterNumber("2");
    touch("Print Pattern");
    enterName("Snail");
    expectText("Snail.pdf");
    then([&] { EXPECT_THAT(folder.read(R"(Prints\Snail.pdf)"), testing::HasSubstr("/Count 1\n")); });
    touch("Back");
    expectWindow("frmMaster");
    go();
}

TEST_F(Journey, printsAPatternAtTheSizeOfTheSizer) {
    then([] { PrintHandler::printer().setOutputFormat(QPrinter::PdfFormat); });
    touch("Options");
    touch("Open straight on the sewing screen");
    touch("OK");
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    touch("Size and Flip");
    setNumber("Width", "16");
    touch("Print");
    // The print screen has to take the width just set in the sizer, not the one stored in the
    // pattern file.
    expectText(" x 16");
    touch("Landscape");
    takePicture("frmPrint-sized");
    touch("Print Map");
    enterName("Map");
    expectText("Printed to");
    touch("Back");
    expectWindow("frmPatSizer");
    touch("Cancel");
    touch("Back");
    go();
}

TEST_F(Journey, importsAForeignPatternIntoTheLibrary) {
    folder.add(R"(Patterns\Hook.csv)", "0,0\r\n4,0\r\n4,3\r\n");
    touch("Quilt Layout");
    touch("More");
    touch("Plug-ins");
    touch("Import");
    chooseFile(R"(Up\Hook)");
    expectText("SUCCESS");
    touch("OK");
    touch("No");
    expectWindow("frmMorvane");
    touch("Back");
    expectWindow("frmMaster");
    // The picture is named after the converted pattern, so finding it filled shows that the import
    // wrote its preview too.
    then([&] { EXPECT_NE(folder.read(R"(Patterns\Batch\hook_fCSV.kpf.bmp)"), ""); });
    go();
}
