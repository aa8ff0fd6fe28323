// The pantograph designer with the largest designs: half a million stitches on a quilt of 110 by 110 inches.
#include "geometry/points/sewingValues.h"
#include "oneDraw.h"
#include "panto/designer/screen/frmPelloran.h"
#include "panto/matrix/duskerFile.h"
#include "panto/stack/stackFile.h"
#include "panto/stack/stackStitches.h"
#include "pattern/files/nativeText.h"
#include "platform/files.h"
#include "platform/paths.h"
#include "ui/PictureButton.h"
#include "ui/zoom/ZoomView.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoningParms.h"

#include <QApplication>
#include <QTemporaryDir>

#include <numbers>

namespace {

// Times three jobs of the pantograph designer against one drawing of the largest design: an edit
// of a stack on screen, the way from a stack to sewing zones, and saving a matrix as a pattern.
// Each benchmark first makes its own workshop, which points the install folder at a temporary one
// and sets the safe area and margins that the designs are made under. The loop pattern is then
// written to a file there and loaded from it, before the timing starts.
struct Workshop {
    Workshop() {
        platform::setInstallFolder(folder.path());
        sewingValues::state.safeAreaWidth = 110;
        ZoneMargins::state.current = {1, 1};
    }
    /// Loops from side to side of a square, their lines about as long as a stitch when that is 5.5 inches
    /// wide.
    static std::string writePattern(int lines) {
        const auto at = [lines](int index) {
            const double share = 1.0 * index / lines;
            // The division is one of integers, so the number of turns is whole: 1250 lines give 12
            // turns, 625 give 6. The pattern therefore ends at the height where it began, at y =
            // 0. Fewer than 100 lines would give no turn and a flat line.
            const double turn = 2 * std::numbers::pi * (lines / 100) * share;
            return MyPoint{static_cast<float>(5.5 * share +
                                              0.4 * std::sin(std::numbers::pi * share) * std::sin(2 * turn)),
                           static_cast<float>(2.75 * std::sin(turn))};
        };
        std::vector<Segment> segments;
        for (int i = 0; i < lines; ++i)
            segments.push_back({.Vx1 = at(i).x, .Vy1 = at(i).y, .Vx2 = at(i + 1).x, .Vy2 = at(i + 1).y});
        std::string path = platform::installFolder() + "loops.kpf";
        platform::writeFile(
            path, nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::everywhere));
        return path;
    }
    /// 20 rows of 20, each row moved by another amount so that none repeats an earlier one.
    PantoQuilt makeStack() {
        // 20 rows of 20 patterns with 1250 lines each make 500,000 lines.
        const std::string path = writePattern(1250);
        PantoQuilt stack(110, 110);
        stack.setRows(20);
        stack.SelectAll();
        stack.setReps(20);
        stack.designer.pantoMode = basicMode;
        stackFile::loadPlainPattern(stack, path, *platform::readFile(path), patterns);
        for (PantoRow& row : stack.allRows())
            row.hMove = static_cast<float>(row.top / 30);
        return stack;
    }

    // Declared before patterns, so the folder is there first and is removed last.
    QTemporaryDir folder;
    PantoWorkFolder patterns;
};

// Compares the whole caption. The screen must have such a button, since the result is dereferenced
// without a look at the end.
PictureButton* buttonOf(QWidget& screen, const char* caption) {
    const auto buttons = screen.findChildren<PictureButton*>();
    return *std::ranges::find_if(
        buttons, [caption](PictureButton* button) { return button->text() == QLatin1String(caption); });
}

void editStack(benchmark::State& state) {
    Workshop workshop;
    PantoQuilt stack = workshop.makeStack();
    const std::string path = platform::installFolder() + "stack.kpf";
    stackFile::savePantoQuiltAsKPF(stack, path);
    frmPelloran screen(path);
    screen.show();
    screen.setGeometry(0, 0, 1280, 800);
    // The screen may fill its design only while events are handled, so the timing waits until
    // there is one. The pass after the loop handles what that has queued.
    while (screen.currentDesign().isEmpty())
        QApplication::processEvents();
    QApplication::processEvents();
    // A reference, so that the loop below sees the picture of the moment and not the first one.
    const platform::Picture& picture = screen.findChild<ZoomView*>()->picture();
    PictureButton* const buttons[] = {buttonOf(screen, "Shorter"), buttonOf(screen, "Taller")};
    int edits = 0;
    for (auto _ : state) {
        const QImage before = picture.image();
        // Shorter and Taller take turns, so the stack does not drift in size however many turns
        // the benchmark makes.
        buttons[edits++ % 2]->click();
        // Paints at once, where update() would leave it to the event loop and out of the time.
        screen.repaint();
        // An edit that leaves the picture as it was would look fast. The error makes the reporter
        // call the measure broken.
        if (before == picture.image()) state.SkipWithError("The stack has not changed.");
    }
    // Below 1: an edit with its repaint has to be quicker than a single plain drawing of all the
    // stitches.
    state.counters["allowed"] = 0.8;
}

void stackToSewing(benchmark::State& state) {
    Workshop workshop;
    PantoQuilt stack = workshop.makeStack();
    ZoningParms::init();
    for (auto _ : state) {
        stackStitches::makePantoQuiltNew(stack);
        // Both steps count as one time, from the stack to the zones. Any answer but "OK" breaks
        // the measure.
        if (QuiltInterfaceHolder::shared().makeZones(110) != "OK") state.SkipWithError("There are no zones.");
    }
    state.counters["points"] = static_cast<double>(QuiltInterfaceHolder::shared().getAllData().size());
    state.counters["allowed"] = 0.6;
}

void matrixAsPattern(benchmark::State& state) {
    Workshop workshop;
    Quennet design;
    design.init(Workshop::writePattern(625), 110, 110);
    // Changed in a copy, which takes effect on the design through refresh.
    MatrixSettings settings = design.settings();
    // About 3.93 inches, a 28th of the quilt's height.
    settings.patternHeight = 110.0F / 28;
    settings.hFlips = "CHECK0";
    settings.stagger = "ODD";
    design.refresh(settings);
    for (auto _ : state) {
        if (!duskerFile::saveAsPattern(design, platform::installFolder() + "matrix.kpf"))
            state.SkipWithError("Nothing was written.");
    }
    state.counters["cells"] = design.layout().numRows * design.layout().numCols;
    state.counters["allowed"] = 1.3;
}

}  // namespace

BENCHMARK(editStack)->Name("editStack/measured")->Unit(benchmark::kMillisecond);
// oneDraw is registered once for each of the three measures, as each needs a baseline under its
// own name.
BENCHMARK(oneDraw)->Name("editStack/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(stackToSewing)->Name("stackToSewing/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("stackToSewing/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(matrixAsPattern)->Name("matrixAsPattern/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("matrixAsPattern/baseline")->Unit(benchmark::kMillisecond);
