// The quilt layout with 500,000 lines: from a touch to the finished picture, and on to sewing.
#include "geometry/points/sewingValues.h"
#include "oneDraw.h"
#include "pattern/files/nativeText.h"
#include "platform/files.h"
#include "platform/paths.h"
#include "quilt/blocks/blockCommands.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/QuiltAxis.h"
#include "quilt/blocks/quiltOutput.h"
#include "quilt/layout/frmMorvane.h"
#include "quilt/layout/QuiltCanvas.h"
#include "sewing/zones/ZoneManagement.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoningParms.h"

#include <QApplication>
#include <QTemporaryDir>

namespace {

using namespace QuiltCtl;

/// Two patterns in turns, all blocks selected.
void layOut(int blocks, float side) {
    // The grid and the quilt come first, since the patterns are placed in its blocks. The install
    // folder must be set before the call, because the pattern files are written there.
    buildQuiltGrid();
    setupQuilt(QuiltAxis::makeQuilt({blocks, side}, {blocks, side}));
    const auto stitches = wanderingStitches();
    // Shares about 500,000 lines among the blocks: 14 by 14 gives 500,000 / 196 = 2551 for each,
    // 50 by 50 gives 200.
    const auto count = static_cast<std::size_t>(500'000 / (blocks * blocks));
    for (const std::size_t first : {std::size_t{0}, count}) {
        std::vector<Segment> segments;
        for (const PlotLine& line : std::span(stitches).subspan(first, count))
            segments.emplace_back().makeSeg(Segment::line, line.x1, line.y1, 0, 0, 0, 0, line.x2, line.y2, 0);
        const std::string path = platform::installFolder() + (first == 0 ? "one.kpf" : "other.kpf");
        platform::writeFile(
            path, nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::everywhere));
        // Read, select, place, in that order: the placing works on the blocks selected at that
        // moment, with the pattern just read.
        PatternCtl::readPatternForBlock(path);
        selectBlockRange(Selecting::checkerBoard);
        applyToSelectedBlocks(Operation::place);
    }
    selectBlockRange(Selecting::select);
}

// The folder is declared before the screen and so outlives it. In the constructor it becomes the
// install folder before anything else, as layOut writes its patterns there.
struct OpenScreen {
    OpenScreen() {
        platform::setInstallFolder(folder.path());
        screen.emplace(frmMorvane::Launch::design).show();
        screen->setGeometry(0, 0, 1280, 800);
        layOut(14, 8);
        QApplication::processEvents();
    }

    QTemporaryDir folder;
    std::optional<frmMorvane> screen;
};

void blockCommand(benchmark::State& measure) {
    OpenScreen open;
    for (auto _ : measure) {
        applyToSelectedBlocks(Operation::rotateBy, 15);
        // Painted at once, so the drawing is timed together with the command.
        open.screen->repaint();
    }
    measure.counters["allowed"] = 0.4;
}

void selectBlocks(benchmark::State& measure) {
    OpenScreen open;
    auto* canvas = open.screen->findChild<QuiltCanvas*>();
    const auto fingerAt = [](float place) {
        return PictureBox::Pointer{.x = place, .y = place, .pixel = {}, .buttons = {}, .modifiers = {}};
    };
    // The drag begins with one press outside the timing, and the loop then sends nothing but
    // moves.
    Q_EMIT canvas->pressed(fingerAt(1));
    float place = 100;
    for (auto _ : measure) {
        // Alternates between 110 and 100, so that each move differs from the one before and
        // changes the selection's frame.
        Q_EMIT canvas->moved(fingerAt(place = 210 - place));
        canvas->picture().refresh();
    }
    // Without this check a press that began no drag would pass as a very fast one.
    if (!selection.rubberBand) measure.SkipWithError("Nothing was dragged.");
    measure.counters["allowed"] = 0.05;
}

// Needs no screen: the quilt goes from its blocks to the holder and from there into zones. The
// parameters are set anew in each turn.
void quiltToSewing(benchmark::State& measure) {
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    layOut(50, 4);
    ZoneMargins::setCurrent(0.8F, 0.8F);
    for (auto _ : measure) {
        ZoningParms::init();
        PatternCtl::loadQuiltIntoHolder();
        // makeZones is itself part of the measured work, not just a check. The patterns are
        // counted when it answers OK, and 2500 stands for one in each of the 50 by 50 blocks.
        if (ZoneManagement::makeZones() != "OK" || QuiltInterfaceHolder::shared().patterns().size() != 2500)
            measure.SkipWithError("The quilt was not zoned.");
    }
    measure.counters["allowed"] = 0.8;
}

}  // namespace

BENCHMARK(quiltToSewing)->Name("quiltToSewing/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("quiltToSewing/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(blockCommand)->Name("blockCommand/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("blockCommand/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(selectBlocks)->Name("selectBlocks/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("selectBlocks/baseline")->Unit(benchmark::kMillisecond);
