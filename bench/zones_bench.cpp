// What a person waits for between "Sew" and the first zone of a king-size quilt, and for its zone project.
#include "core/files/fileManager.h"
#include "machines/quiltingFrame.h"
#include "oneDraw.h"
#include "platform/paths.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoningParms.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>
#include <cmath>

namespace {

/// 110 x 110 inches on a hoop: 55 x 55 blocks, each a row of its own as the quilt layout hands them over.
struct KingSize {
    // The members exist before this body runs, so the holder is constructed before the install
    // folder is set. The folder has to be set before the lines below it, which ask for its path.
    KingSize() {
        platform::setInstallFolder(folder.path());
        fileManager::createFolder(platform::installFolder() + R"(supt\auxfiles)");
        quiltingFrame::storeType("HOOP");
        ZoneMargins::state.current = ZoneMargins::hoopSize;
        ZoningParms::init();
        // Counts along a row of 55 blocks, then on to the next. Block 57 is 57 % 55 = 2 across and
        // 57 / 55 = 1 down, so its middle is (5, 3). The last middle is (109, 109), which leaves
        // one inch to the edge.
        for (int block = 0; block < 55 * 55; ++block) {
            const MyPoint middle{static_cast<float>(block % 55 * 2 + 1),
                                 static_cast<float>(block / 55 * 2 + 1)};
            const int row = holder.addRow();
            holder.startNewPattern(row);
            // 166 steps of 0.038 end at 6.27, just short of a full turn. Sine and cosine keep the
            // curve within one inch of the middle, so it stays in its block. All blocks together
            // get 3025 * 166 = 502,150 points.
            for (int step = 0; step < 166; ++step) {
                const float turn = 0.038F * static_cast<float>(step);
                holder.addRowPoint(row, {middle.x + std::sin(3 * turn), middle.y + std::cos(2 * turn)});
            }
            holder.closePattern(row);
        }
    }

    // Takes the extents, sets the overall size to the 110 inches of the quilt, clips and finishes,
    // in that order. The benchmarks call it before they make zones or write the project.
    static void finish(QuiltInterfaceHolder& design) {
        design.setPatternExtents();
        design.forceOverAllDims({0, 0, 110, 110});
        design.doFinalClip();
        design.finishQuilt();
    }
    std::string projectFile() const {
        return platform::programPath(folder.filePath(QStringLiteral("king.zpf")));
    }

    // Declared before the holder, so the folder is deleted after the holder is gone.
    QTemporaryDir folder;
    QuiltInterfaceHolder holder;
};

void zoneKingSize(benchmark::State& state) {
    KingSize quilt;
    for (auto _ : state) {
        // Finishing is part of what is timed here, while the two benchmarks below do it once,
        // before their loops.
        KingSize::finish(quilt.holder);
        quilt.holder.makeZones(42);
        std::size_t points = 0;
        ZoneAddress at;
        // The first zone is counted before the address moves on, so the loop has a body that runs
        // at least once.
        do {
            points += quilt.holder.getZoneData(at).size();
        } while (zoneQuilt::shared().getNextZone(at) != "DONE");
        // The blocks hold 502,150 points, so a little may be lost at the borders of zones, but not
        // a whole zone's worth of them.
        if (points < 500000) state.SkipWithError("Points are missing in the zones.");
    }
    state.counters["allowed"] = 0.35;
}

void writeZoneProject(benchmark::State& state) {
    KingSize quilt;
    KingSize::finish(quilt.holder);
    for (auto _ : state)
        fileManager::writeTextFile(quilt.projectFile(), quilt.holder.toStringAll(true));
    state.counters["allowed"] = 1.5;
}

void readZoneProject(benchmark::State& state) {
    KingSize quilt;
    KingSize::finish(quilt.holder);
    // The file has to exist before the loop, which reads it again in each pass.
    fileManager::writeTextFile(quilt.projectFile(), quilt.holder.toStringAll(true));
    for (auto _ : state) {
        const bool isRead = quilt.holder.toObjectAll(fileManager::readTextFile(quilt.projectFile()));
        // Zones are made only from a project that was read. Either failure marks the benchmark as
        // failed, so that a quick failure does not pass for a good time.
        if (!isRead || quilt.holder.makeZones(42) != "OK") state.SkipWithError("The project was not read.");
    }
    state.counters["allowed"] = 1.2;
}

}  // namespace

BENCHMARK(zoneKingSize)->Name("zoneKingSize/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("zoneKingSize/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(writeZoneProject)->Name("writeZoneProject/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("writeZoneProject/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(readZoneProject)->Name("readZoneProject/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("readZoneProject/baseline")->Unit(benchmark::kMillisecond);
