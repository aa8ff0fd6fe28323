// The fill designer with its finest grid: from a step of an effect's level to the finished picture.
#include "oneDraw.h"
#include "service/fullFillScreen/frmFullFill.h"

#include <QApplication>

namespace {

// Times a change of an effect's level in the full fill screen, including the new path and its
// painting. The screen is opened and set up once: the tile takes its radius from a cell of the
// grid before the rows are raised to 48.
void renderFill(benchmark::State& state) {
    frmFullFill screen;
    screen.show();
    screen.setGeometry(0, 0, 1280, 800);
    QApplication::processEvents();
    fill::FullFill& design = screen.design;
    design.tile = fill::makeShapeTile("Shell", design.grid.cell(0, 0).radius());
    design.grid.setRowCount(48);
    design.effects.choose(fill::Effect::wavy);
    for (auto _ : state) {
        // Alternates between 1 and 2, so that each round has a real change to render.
        design.effects.setLevel(fill::Axis::horizontal, design.effects.hLevel() == 1 ? 2 : 1);
        screen.renderFill();
        screen.repaint();
    }
    if (design.path().size() != std::size_t{8064} * 84) state.SkipWithError("The fill is not the finest.");
    state.counters["allowed"] = 1.1;
}

}  // namespace

BENCHMARK(renderFill)->Name("renderFill/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("renderFill/baseline")->Unit(benchmark::kMillisecond);
