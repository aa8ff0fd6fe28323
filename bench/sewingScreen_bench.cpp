// The sewing screen with the largest design: from a touch, or a stitch, to the finished picture.
#include "carriage/control/carriagePlace.h"
#include "carriage/control/runState.h"
#include "core/asking/fileDialog.h"
#include "core/program/runMode.h"
#include "DesignFile.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "pattern/files/Encryption.h"
#include "pattern/plot/plotObject.h"
#include "sewing/run/stitchLoop.h"
#include "sewing/screen/frmRovanta.h"
#include "sewing/screen/FrontPanelArea.h"
#include "sewing/screen/SewingCanvas.h"
#include "shell/Wiring.h"
#include "ui/touchStyle.h"

#include <QApplication>

#include <filesystem>

namespace {

// The file and the wiring are declared before the screen, so they exist when it is made and are
// destroyed after it. The constructor brings the resources, the mode and the settings into place
// first, then opens the screen, and last touches the four corners.
struct OpenScreen {
    OpenScreen() {
        // Without the recursive option the folders inside would be left out.
        std::filesystem::copy(RESOURCES "/supt", file.folder.filePath(QStringLiteral("supt")).toStdString(),
                              std::filesystem::copy_options::recursive);
        Encryption::state.operatingMode = runMode::simulation;
        applyTouchStyle(*qApp);
        sewingValues::state.safeAreaWidth = 42;
        sewingValues::state.safeAreaHeight = 12;
        SewParameters& settings = SewParameters::shared();
        // Read, changed and saved again, so that a later reading of the same preferences finds the
        // values this benchmark needs.
        settings.readRvPreferences("rvPreferences");
        settings.placementMethod = "Four Points";
        settings.fillMethod = "Stretch";
        settings.stitchesPerInch(20);
        settings.saveRvPreferences("rvPreferences");
        fileDialog::state.fileDialogResult = patternToPlace::state.selectedPatternFile;
        screen.emplace().show();
        screen->setGeometry(0, 0, 1280, 800);
        QApplication::processEvents();
        // Over the whole safe area, so that its stitches are as long as they were made.
        int button = 0;
        // The order of the corners is that of the buttons: 0 to 3 take (1, 1), (41, 1), (1, 11)
        // and (41, 11), an area of 40 by 10.
        for (const MyPoint corner : {MyPoint{1, 1}, MyPoint{41, 1}, MyPoint{1, 11}, MyPoint{41, 11}})
            touchCorner(button++, corner);
    }

    // The carriage must stand at the place before the click, since click() runs the button's
    // handlers at once. The events handled afterwards bring the result to the screen.
    void touchCorner(int button, MyPoint needle) {
        carriagePlace::state.position = needle;
        screen->findChild<FrontPanelArea*>()->btnFp[button]->click();
        QApplication::processEvents();
    }

    DesignFile file;
    Wiring wiring;
    std::optional<frmRovanta> screen;
};

/// One for all turns: reading the design takes longer than any of them.
OpenScreen& atItsPlacement(benchmark::State& state) {
    static std::optional<OpenScreen> open;
    if (!open) {
        open.emplace();
        // Widgets must not outlive the application, and a static object would. This destroys the
        // screen while the application is being taken down.
        qAddPostRoutine([] { open.reset(); });
    }
    // The benchmarks share one screen and may leave another panel behind, so each starts by going
    // back to this one.
    TsUtilities::showFrontPanel("Placement");
    QApplication::processEvents();
    if (plotObject::shared().stitchAry.count() < SegmentArray::mostLines)
        state.SkipWithError("The design is too small.");
    return *open;
}

void cornerToPicture(benchmark::State& state) {
    OpenScreen& open = atItsPlacement(state);
    const platform::Picture& picture = open.screen->findChild<SewingCanvas*>()->box().picture();
    // Static like the screen itself: a second call goes on from the corner's last place, where a
    // fresh 1 could repeat it and change nothing.
    static float x = 1;
    for (auto _ : state) {
        const QImage before = picture.image();
        open.touchCorner(0, {x = x == 1 ? 0.5F : 1, 1});
        if (before == picture.image()) state.SkipWithError("The corner has not moved.");
    }
    state.counters["allowed"] = 2.5;
}

void showSewnStitch(benchmark::State& state) {
    atItsPlacement(state);
    // Prepared once, after the placement is known to be complete; the loop shows the progress
    // alone.
    stitchSupport::prepareForSewing();
    TsUtilities::showFrontPanel("Stop.txt");
    QApplication::processEvents();
    int stitch = 0;
    for (auto _ : state) {
        // Counts from 1 to the last stitch and begins again: with three stitches 1, 2, 3, 1. The
        // count must not be zero, as it is the divisor.
        stitchSupport::showStitchProgress(stitch = stitch % sewingRun::stitchCount() + 1);
        QApplication::processEvents();
    }
    state.counters["allowed"] = 0.05;
}

void changeFrontPanel(benchmark::State& state) {
    atItsPlacement(state);
    // Ends with the panel that atItsPlacement shows, so that the first turn and every step round
    // the ring change the panel.
    constexpr const char* round[] = {"Stop.txt", "Sew Resume.txt", "Align Needle.txt", "Placement"};
    std::size_t next = 0;
    for (auto _ : state) {
        TsUtilities::showFrontPanel(round[next++ % std::size(round)]);
        QApplication::processEvents();
    }
    state.counters["allowed"] = 0.1;
}

}  // namespace

BENCHMARK(cornerToPicture)->Name("cornerToPicture/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("cornerToPicture/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(showSewnStitch)->Name("showSewnStitch/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("showSewnStitch/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(changeFrontPanel)->Name("changeFrontPanel/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("changeFrontPanel/baseline")->Unit(benchmark::kMillisecond);
