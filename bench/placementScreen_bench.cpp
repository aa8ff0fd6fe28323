// The placement screen with the largest design: from a touch to the finished picture.
#include "carriage/control/carriagePlace.h"
#include "core/program/runMode.h"
#include "DesignFile.h"
#include "pattern/files/Encryption.h"
#include "sewing/placementScreen/frmPlacement.h"
#include "sewing/placementScreen/PlacementView.h"

#include <QApplication>

namespace {

// The members are destroyed in reverse order, so the screen goes before the file it was opened
// with. The view is a child of the screen and belongs to it: the pointer is good just as long as
// the screen is.
struct OpenScreen {
    OpenScreen() {
        Encryption::state.operatingMode = runMode::simulation;
        // Over the whole safe area, so that its stitches are as long as they were made.
        patternToPlace::state.handOverPlacement = ExtentsTracker::of({{1, 1}, {41, 11}});
        screen.emplace().show();
        screen->setGeometry(0, 0, 1280, 800);
        // Handles the events that showing and resizing have queued, so that they do not fall into
        // the first timed turn.
        QApplication::processEvents();
        view = screen->findChild<brevant::PlacementView*>();
    }

    DesignFile file;
    std::optional<frmPlacement> screen;
    brevant::PlacementView* view;
};

void cornerToPicture(benchmark::State& state) {
    OpenScreen open;
    float x = 1;
    for (auto _ : state) {
        // Kept to prove at the end of the turn that the picture has changed; taking and comparing
        // it is part of the measured time.
        const QImage before = open.view->picture().image();
        const PictureBox::Pointer finger{.x = x, .y = 1, .pixel = {}, .buttons = {}, .modifiers = {}};
        // Swaps between 0.5 and 1, so that no turn repeats the last position: x goes 1, 0.5, 1.
        // The finger above was made with the value before the swap.
        carriagePlace::state.position = {x = x == 1 ? 0.5F : 1, 1};
        Q_EMIT open.view->tapped(finger);
        // Paints at once, where update() would put the painting off until after the turn.
        open.screen->repaint();
        if (before == open.view->picture().image()) state.SkipWithError("The corner has not moved.");
    }
    state.counters["allowed"] = 0.5;
}

void zoomPlacement(benchmark::State& state) {
    OpenScreen open;
    for (auto _ : state) {
        // Level 0 becomes 1 and then 0 again, so the turns alternate between two views.
        open.view->setZoomLevel(1 - open.view->zoomLevel());
        open.screen->repaint();
    }
    state.counters["allowed"] = 0.45;
}

}  // namespace

BENCHMARK(cornerToPicture)->Name("cornerToPicture/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("cornerToPicture/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(zoomPlacement)->Name("zoomPlacement/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("zoomPlacement/baseline")->Unit(benchmark::kMillisecond);
