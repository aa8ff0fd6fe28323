// One change in the borders designer, from the touch to the finished picture, with its undo step.
#include "designers/borders/frmBorders.h"
#include "oneDraw.h"
#include "pattern/files/OlvendPattern.h"
#include "platform/paths.h"

#include <QAbstractButton>
#include <QApplication>
#include <QTemporaryDir>

#include <numbers>

namespace {

/// Loops of 2,000 points, from the middle of one end of a box to that of the other.
std::string loops(const char* name, float length, float height) {
    constexpr int points = 2000;
    std::string list;
    for (int i = 0; i < points; ++i) {
        // Dividing by points - 1 lets along run from 0 to exactly 1. The angle then ends at four
        // full turns, where both sines are about 0, so the path goes from (0, 0) to (length, 0)
        // and copies can be joined end to end.
        const float along = static_cast<float>(i) / (points - 1),
                    angle = along * 8 * std::numbers::pi_v<float>;
        // append() returns the list itself, so the colon is in place before the point is added;
        // the first point gets none.
        MyPoint{length * (along + 0.04F * std::sin(2 * angle)), height / 2 * std::sin(angle)}.appendTo(
            list.append(i > 0 ? ":" : ""));
    }
    const std::string path = platform::installFolder() + name;
    OlvendPattern::savePointListAsKPF(path, list);
    return path;
}

void changeBorder(benchmark::State& state, float fillLength, int repeats, double allowed) {
    // Declared before the screen and so destroyed after it: the folder exists as long as the
    // screen does.
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    frmBorders screen;
    screen.show();
    screen.setGeometry(0, 0, 1280, 800);
    BorderObj& border = BorderObj::shared();
    border.design.borderType = BorderType::block;
    border.makeBorderByDesign(110, 4);
    border.readPattern(PatternKind::corner, loops("corner.kpf", 4, 4));
    border.readPattern(PatternKind::fill, loops("fill.kpf", fillLength, 4));
    const auto buttons = screen.findChildren<QAbstractButton*>();
    // Expects a button with exactly this caption among those the screen had when the list was
    // made.
    const auto button = [&](QStringView caption) {
        return *std::ranges::find(buttons, caption, &QAbstractButton::text);
    };
    for (const char16_t* caption : {u"Block", u"Flips", u"Alternate"})
        button(caption)->click();
    // Works off the events of the setup, so that they don't fall into the first round.
    QApplication::processEvents();

    for (auto _ : state) {
        // The same button is clicked in every round. repaint() paints at once instead of queueing
        // the work, which keeps the picture inside the measured time.
        button(u"Alternate")->click();
        screen.repaint();
    }
    // The time depends on the number of fills, so another number would measure a different case.
    if (border.design.fillPatternReps != repeats)
        state.SkipWithError("The border has another number of fills.");
    state.counters["allowed"] = allowed;
}

}  // namespace

// 7 fills of 14.5 make 101.5, and the 250 of 0.408 in the dense case make 102: about the same
// length in many more pieces.
BENCHMARK_CAPTURE(changeBorder, usual, 14.5F, 7, 0.15)
    ->Name("changeBorder/measured")
    ->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("changeBorder/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changeBorder, dense, 0.408F, 250, 1)
    ->Name("changeDenseBorder/measured")
    ->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("changeDenseBorder/baseline")->Unit(benchmark::kMillisecond);
