/*
 * Drives the batch import window and the filter window as a user would, by pressing their buttons,
 * and judges them by the log, the files written and the resulting filter. The batch tests go
 * through run, which hands over the paths, waits for the end of the import and returns the log as
 * one line. Import happens while events are processed, so a test can step in during the first
 * file. The fixture's install folder collects the converted patterns.
 */
#include "core/text/text.h"
#include "files/dialog/frmBatchFilters.h"
#include "io/designer.h"
#include "io/imports/frmBatchImportStatus.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/metadata/copyrighthandler.h"
#include "platform/clock.h"

#include <QPlainTextEdit>

namespace {

using testing::HasSubstr;
using testing::Not;

constexpr std::string_view corner = "0,0\r\n4,0\r\n4,3\r\n";

class BatchImportTest : public DesignerTest {
  protected:
    /// Returns the log, with single blanks.
    static std::string run(const std::vector<std::string>& paths,
                           const std::function<void(QWidget&)>& duringFirstFile = {}) {
        fileDialog::state.multiFileSelection = text::join(paths, "####");
        frmBatchImportStatus window;
        auto* const log = window.findChild<QPlainTextEdit*>();
        // Has no interval, so it fires whenever the event loop gets to it and can catch the short
        // moment in which the log ends with "importing..".
        QTimer finger;
        finger.callOnTimeout([&] {
            if (!duringFirstFile || !log->toPlainText().endsWith(u"importing..")) return;
            // Stopped before the callback runs, so that events handled inside it can't call it a
            // second time.
            finger.stop();
            duringFirstFile(window);
        });
        finger.start();
        window.show();
        // Both closing lines, the one for a complete batch and the one for a stopped batch,
        // contain these words. The limit of 20 seconds keeps a hanging import from blocking the
        // test run.
        EXPECT_TRUE(
            platform::waitUntil([&] { return log->toPlainText().contains(u" Batch Import "); }, 20'000));
        press(window, "OK");
        EXPECT_FALSE(window.isLoaded());
        // Line ends and runs of blanks become single blanks, which lets the tests compare several
        // log lines as one text.
        return log->toPlainText().simplified().toStdString();
    }
};

TEST_F(BatchImportTest, goesOnBehindDamagedFilesAndTellsWhatBecameOfEach) {
    copyrighthandler::state.currentCopyright = "(c) Ann";
    // Makes a folder with the name that the pattern from blocked.csv would get, so that saving
    // this one file fails.
    install.add(R"(Patterns\Batch\blocked_fCSV.kpf\x)");
    const std::string log =
        run({install.add("Swirl.Csv", corner), install.add("empty.csv"), install.add("bad.dxf", "\1\2"),
             install.add("border.kfb", "none"), install.path("gone.csv"), install.add("blocked.csv", corner),
             install.add("photo.jpg", corner), install.add(R"(more\swirl.csv)", "0,0\r\n1,1\r\n"),
             install.add("Last.xy", "0 0\r\n1 1\r\n")});
    EXPECT_THAT(
        log, testing::StartsWith(
                 "Swirl.Csv SUCCESS empty.csv Error - no useable data bad.dxf Error - invalid pattern data "
                 "border.kfb Error - no useable data gone.csv Error - no source file blocked.csv Error - "
                 "pattern could not be saved photo.jpg Error - no useable data swirl.csv Skipped - same "
                 "name as a file above Last.xy SUCCESS ==="));
    EXPECT_THAT(log, HasSubstr("Batch Import Process COMPLETE"));
    EXPECT_TRUE(answers.questions.empty());
    // Swirl.Csv has 3 points and more\swirl.csv has 2. Finding 3 shows that the later file of the
    // same name, whatever its letter case, didn't replace the earlier one.
    EXPECT_EQ(OlvendPattern::readKPFtoPoints(install.path(R"(Patterns\Batch\swirl_fCSV.kpf)")).size(), 3U);
    EXPECT_NE(install.read(R"(Patterns\Batch\last_fXY.kpf.bmp)"), "");
    // The notice belongs to the design in the designer. It must not get into imported patterns,
    // and the import must not lose it either.
    EXPECT_THAT(install.read(R"(Patterns\Batch\last_fXY.kpf)"), Not(HasSubstr("Ann")));
    EXPECT_EQ(copyrighthandler::state.currentCopyright, "(c) Ann");
}

TEST_F(BatchImportTest, overwritesNothingUnasked) {
    const std::string pattern = R"(Patterns\Batch\A_fcsv.kpf)";
    install.add(pattern, "edited");
    // "Yes" has to come last, as it is the answer that destroys the "edited" text each round
    // starts with. By then b.csv also has a pattern from the "No" round, and the single "Yes" is
    // enough for both files.
    for (const auto& [answer, told] : {std::pair{"Cancel", "Batch Import has been STOPPED"},
                                       std::pair{"No", "a.csv Skipped - imported before b.csv SUCCESS"},
                                       std::pair{"Yes", "a.csv SUCCESS b.csv SUCCESS"}}) {
        EXPECT_EQ(install.read(pattern), "edited");
        const ScriptedAnswers script({answer});
        EXPECT_THAT(run({install.add("a.csv", corner), install.add("b.csv", corner)}), HasSubstr(told));
    }
    EXPECT_NE(install.read(pattern), "edited");
}

TEST_F(BatchImportTest, stopsBehindTheFileInHand) {
    // Stop takes effect after the file in hand, so a.csv is finished and b.csv never begun. OK is
    // pressed too early on purpose: the log must still reach its closing line.
    const auto log = run({install.add("a.csv", corner), install.add("b.csv", corner)}, [](QWidget& window) {
        press(window, "Stop");
        press(window, "OK");
    });
    EXPECT_EQ(log, "a.csv SUCCESS Batch Import has been STOPPED");
    EXPECT_EQ(install.read(R"(Patterns\Batch\b_fCSV.kpf)"), "");
}

TEST_F(BatchImportTest, theChosenTypesBecomeTheFilter) {
    // A press switches a type on or off. DXF with XY and CSV gives "CSV,DXF,XY", whatever the
    // order of pressing. An export may end with no type, but the reading modes keep KPF. In the
    // last case two presses of All Types have also taken DXF away, so QLI joins KPF alone.
    const struct {
        fileDialog::Mode mode;
        const char* before;
        std::vector<const char*> presses;
        const char* after;
    } cases[] = {
        {fileDialog::batchImport, "DXF", {"XY", "CSV"}, "CSV,DXF,XY"},
        {fileDialog::exportPattern, "SVG", {"SVG"}, ""},
        {fileDialog::readPattern, "DXF", {"DXF"}, "KPF"},
        {fileDialog::readPatternAtHome, "DXF", {"All Types", "All Types", "QLI"}, "KPF,QLI"},
    };
    for (const auto& [mode, before, presses, after] : cases) {
        Defines::setFileDialogMode(mode);
        fileDialog::state.fileTypeFilter = before;
        frmBatchFilters window;
        window.show();
        for (const char* button : presses)
            press(window, button);
        press(window, "OK");
        EXPECT_EQ(fileDialog::state.fileTypeFilter, after);
    }
}

}  // namespace
