// The placement screen with the largest design: from a touch to the finished picture.
#include "machine/carriage/carriagePlace.h"
#include "oneDraw.h"
#include "pattern/files/nativeText.h"
#include "placement/screen/frmPlacement.h"
#include "placement/screen/PlacementView.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <QApplication>
#include <QTemporaryDir>

namespace {

struct OpenScreen {
    OpenScreen() {
        std::vector<Segment> segments;
        for (const PlotLine& line : wanderingStitches())
            segments.emplace_back().makeSeg(Segment::line, line.x1, line.y1, 0, 0, 0, 0, line.x2, line.y2, 0);
        platform::setInstallFolder(folder.path());
        const std::string path = platform::installFolder() + "design.kpf";
        platform::writeFile(
            path, nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::everywhere));
        // Over the whole safe area, so that its stitches are as long as they were made.
        patternToPlace::state = {path, ExtentsTracker::of({{1, 1}, {41, 11}})};
        screen.emplace().show();
        screen->setGeometry(0, 0, 1280, 800);
        QApplication::processEvents();
        view = screen->findChild<brevant::PlacementView*>();
    }

    QTemporaryDir folder;
    std::optional<frmPlacement> screen;
    brevant::PlacementView* view;
};

void cornerToPicture(benchmark::State& state) {
    OpenScreen open;
    float x = 1;
    for (auto _ : state) {
        const QImage before = open.view->picture().image();
        const PictureBox::Pointer finger{.x = x, .y = 1, .pixel = {}, .buttons = {}, .modifiers = {}};
        carriagePlace::state.position = {x = x == 1 ? 0.5F : 1, 1};
        Q_EMIT open.view->tapped(finger);
        open.screen->repaint();
        if (before == open.view->picture().image()) state.SkipWithError("The corner has not moved.");
    }
    state.counters["allowed"] = 2.5;
}

void zoomPlacement(benchmark::State& state) {
    OpenScreen open;
    for (auto _ : state) {
        open.view->setZoomLevel(1 - open.view->zoomLevel());
        open.screen->repaint();
    }
    state.counters["allowed"] = 1.2;
}

}  // namespace

BENCHMARK(cornerToPicture)->Name("cornerToPicture/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("cornerToPicture/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(zoomPlacement)->Name("zoomPlacement/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("zoomPlacement/baseline")->Unit(benchmark::kMillisecond);
