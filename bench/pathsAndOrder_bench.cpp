// The sewing-order editor and the point-to-point screen with the largest design: from a touch to the picture.
#include "designers/pointToPoint/screen/frmPointToPoint.h"
#include "oneDraw.h"
#include "platform/paths.h"
#include "sewing/order/screen/frmOptimize.h"
#include "sewing/order/screen/OrderView.h"

#include <QApplication>
#include <QTemporaryDir>

namespace {

// Times a touch on two screens, from the handling to the finished repaint, against one plain
// drawing of the largest design. Each benchmark builds its screen with the data or adds them
// afterwards, and opens it here at a fixed size, so that the first layout and painting are over
// before the loop. The loop then acts on the screen and repaints it at once.
void open(Form& screen, const QTemporaryDir& folder) {
    platform::setInstallFolder(folder.path());
    screen.show();
    screen.setGeometry(0, 0, 1280, 800);
    QApplication::processEvents();
}

void reorderSection(benchmark::State& state) {
    constexpr int rowsInSection = 100;
    std::vector<sewingOrder::Row> rows;
    for (const PlotLine& line : wanderingStitches()) {
        const int number = static_cast<int>(rows.size());
        rows.push_back(sewingOrder::Row::of(line, number + 1));
        // Moves the start of rows 0, 100, 200 and so on by 0.05 inches, away from the end of the
        // row before. These gaps part the sections.
        if (number % rowsInSection == 0) rows.back().x1 += 0.05F;
    }
    const QTemporaryDir folder;
    frmOptimize screen(std::move(rows), {});
    open(screen, folder);
    auto* view = screen.findChild<sewingOrder::OrderView*>();
    std::size_t section = 0;
    for (auto _ : state) {
        // 1237 and 4000 have no common factor, so all 4000 sections have their turn before one
        // comes again: 1237, 2474, 3711, 948. The table must hold at least that many.
        const MyPoint start = screen.table().sections()[section = (section + 1237) % 4000].start;
        Q_EMIT view->tapped({.x = start.x,
                             .y = start.y,
                             .pixel = {},
                             .button = Qt::LeftButton,
                             .buttons = {},
                             .modifiers = {}});
        screen.repaint();
    }
    state.counters["allowed"] = 0.8;
}

void layAlongPath(benchmark::State& state) {
    pointToPoint::Path loops;
    for (int i = 0; i < 2500; ++i) {
        const float along = static_cast<float>(i) / 2499;
        // 628.3 is about 200 pi and 314.16 about 100 pi: 50 waves up and down, with 50 points to
        // each.
        loops.push_back({along + 0.4F * std::sin(628.3F * along), 8 * std::sin(314.16F * along)});
    }
    const QTemporaryDir folder;
    frmPointToPoint screen(42, 12);
    open(screen, folder);
    pointToPoint::PathDesign& design = screen.design;
    design.copies.setPattern("loops", loops);
    design.setKind(pointToPoint::Kind::spline);
    // 200 copies of 2500 points make half a million.
    design.setCount(200);
    design.activePoint = pointToPoint::Curve::H1;
    float y = 0;
    for (auto _ : state) {
        // y goes from 12 to 0 and back, so no press repeats the place of the one before.
        design.press({15, y = 12 - y});
        screen.showDesign();
        screen.repaint();
        if (design.copies.count() != 200) state.SkipWithError("The copies were not laid.");
    }
    state.counters["allowed"] = 0.6;
}

}  // namespace

BENCHMARK(reorderSection)->Name("reorderSection/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("reorderSection/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(layAlongPath)->Name("layAlongPath/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("layAlongPath/baseline")->Unit(benchmark::kMillisecond);
