// The pattern designer with a large design: from a touch to the finished picture.
#include "designers/patternDesigner/designer.h"
#include "designers/patternDesigner/screen/DesignPicture.h"
#include "designers/patternDesigner/screen/frmCorvanel.h"
#include "oneDraw.h"
#include "platform/paths.h"

#include <QApplication>
#include <QTemporaryDir>

namespace {

// Measures two touches in the pattern designer, dragging a node and ending a stroke in sketch
// mode, by emitting the signals of the picture and then processing events until the screen has
// caught up. Both start from a designer opened on 50,000 lines in a temporary install folder, in
// the mode that the benchmark passes in. The layer and the undo stack are shared state of
// ArrayHandler, and the benchmarks read them to check that the touch had its effect.
struct OpenDesigner {
    explicit OpenDesigner(void (*mode)()) {
        platform::setInstallFolder(folder.path());
        // The screen is optional so that it can be made here, after the install folder is set; a
        // plain member would be constructed before this body runs.
        screen.emplace().show();
        screen->setGeometry(0, 0, 1280, 800);
        picture = screen->findChild<DesignPicture*>();
        std::vector<Segment> design;
        const auto stitches = wanderingStitches();
        // Moves the point (21, 6) to the origin and enlarges by 50, so (42, 12) becomes (1050,
        // 300). There must be at least 50,000 stitches for first().
        for (const PlotLine& line : std::span(stitches).first(50'000))
            design.push_back(editing::makeLine({(line.x1 - 21) * 50, (line.y1 - 6) * 50},
                                               {(line.x2 - 21) * 50, (line.y2 - 6) * 50}));
        patternDesigner::perform([&] {
            ArrayHandler::setTopLayer(design);
            mode();
        });
        settle();
    }

    // The event carries the place twice, in the units of the design and as the pixel that the
    // picture's present scale gives for it.
    PictureBox::Pointer at(MyPoint place) const {
        return {place.x,        place.y,        picture->picture().toPixel(place.x, place.y),
                Qt::LeftButton, Qt::LeftButton, {}};
    }

    /// Drawing, showing and painting each wait for the one before.
    static void settle() {
        for (int round = 0; round < 3; ++round)
            QApplication::processEvents();
    }

    QTemporaryDir folder;
    std::optional<frmCorvanel> screen;
    DesignPicture* picture;
};

void dragNode(benchmark::State& state) {
    OpenDesigner open(patternDesigner::setEditMode);
    // Presses exactly on the first end of a line in the middle of the design, so that there is a
    // node to grab.
    Q_EMIT open.picture->pressed(open.at(ArrayHandler::topLayer()[25'000].vertex1()));
    float y = 500;
    Q_EMIT open.picture->moved(open.at({0, y}));
    for (auto _ : state) {
        // The sign changes each time, so every round moves the node by 1,000 units and none
        // repeats the last position.
        Q_EMIT open.picture->moved(open.at({0, y = -y}));
        open.settle();
    }
    // After the loop y holds the last target, and some line must start within 1 of that height.
    if (std::ranges::none_of(ArrayHandler::topLayer(),
                             [y](const Segment& line) { return std::fabs(line.Vy1 - y) < 1; }))
        state.SkipWithError("No node has moved.");
    state.counters["allowed"] = 0.05;
}

void endStroke(benchmark::State& state) {
    OpenDesigner open(patternDesigner::setSketchMode);
    float x = 300;
    for (auto _ : state) {
        const int steps = ArrayHandler::state.undoStack.stackPointer();
        // Pressed and released at one place, on alternating sides of the middle: first at -300,
        // then at 300.
        const auto finger = open.at({x = -x, 500});
        Q_EMIT open.picture->pressed(finger);
        Q_EMIT open.picture->released(finger);
        open.settle();
        // Checked in each round, as a stroke that leaves the undo stack alone would skip part of
        // the work.
        if (steps == ArrayHandler::state.undoStack.stackPointer())
            state.SkipWithError("There is no undo step.");
    }
    state.counters["allowed"] = 2;
}

}  // namespace

BENCHMARK(dragNode)->Name("dragNode/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("dragNode/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(endStroke)->Name("endStroke/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("endStroke/baseline")->Unit(benchmark::kMillisecond);
