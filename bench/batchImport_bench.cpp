// 500 small foreign files become patterns with thumbnails, through the real window, against reading each and
// writing two files of those sizes whole.
#include "core/asking/fileDialog.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "io/imports/frmBatchImportStatus.h"
#include "pattern/files/exportText.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/paths.h"
#include "ui/touchStyle.h"

#include <QDir>
#include <QPlainTextEdit>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>
#include <cmath>

namespace {

// Times a batch import of generated pattern files through its status window against a plain read
// of the same sources with two writes for each. Both benchmarks share one set of sources, built at
// the first use and kept until the program ends, and both empty the library folder off the clock
// before each round. The import takes its list of files from the shared state of the file dialog,
// which is filled before the first window opens.
constexpr int fileCount = 500;
constexpr int pointCount = 200;
const std::string library = R"(Patterns\Batch\)";

struct Stick {
    Stick() {
        // instance() returns a QCoreApplication pointer, so the cast needs the running application
        // to be a QApplication.
        applyTouchStyle(*static_cast<QApplication*>(QApplication::instance()));
        platform::setInstallFolder(folder.path());
        std::vector<MyPoint> flower;
        for (int i = 0; i < pointCount; ++i) {
            // A rose curve with the radius sin(5 * turn): at i = 50 the turn is about 1.571, the
            // radius 1 and the point about (0, 1).
            const float turn = 6.2832F * static_cast<float>(i) / pointCount;
            flower.push_back({std::cos(turn) * std::sin(5 * turn), std::sin(turn) * std::sin(5 * turn)});
        }
        const char* const formats[] = {"CSV", "HQF", "QLI", "TXT", "XY"};
        for (int i = 0; i < fileCount; ++i) {
            // The formats take turns, 100 files of each: number 7 has 7 % 5 = 2 and becomes
            // "Flower 7.QLI".
            paths.push_back(platform::installFolder() + "Flower " + std::to_string(i) + '.' + formats[i % 5]);
            platform::writeFile(paths.back(), Export::writeText(flower, "", formats[i % 5]));
        }
    }

    QTemporaryDir folder;
    std::vector<std::string> paths;
};

const std::vector<std::string>& sources() {
    static const Stick stick;
    return stick.paths;
}

void emptyLibrary(benchmark::State& state) {
    state.PauseTiming();
    QDir(platform::realPath(library)).removeRecursively();
    fileManager::createFolder(platform::installFolder() + library);
    state.ResumeTiming();
}

void importFiles(benchmark::State& state) {
    fileDialog::state.multiFileSelection = text::join(sources(), "####");
    for (auto _ : state) {
        emptyLibrary(state);
        frmBatchImportStatus window;
        window.show();
        const auto* log = window.findChild<QPlainTextEdit*>();
        // More than 500 text blocks end the wait, which says nothing of the outcome. Hence the
        // count of SUCCESS below, which must be exactly 500.
        platform::waitUntil([log] { return log->blockCount() > fileCount; }, 600'000);
        if (log->toPlainText().count(u"SUCCESS") != fileCount) state.SkipWithError("Not all were imported");
    }
    state.counters["allowed"] = 3;
}

void copyFiles(benchmark::State& state) {
    // Builds the sources before the clock runs, and with them sets the install folder.
    sources();
    const std::string thumbnail(21'222, 'B');
    for (auto _ : state) {
        emptyLibrary(state);
        for (const std::string& path : sources()) {
            const std::string copy = library + fileManager::getFileName(path);
            platform::writeFile(copy, *platform::readFile(path));
            platform::writeFile(copy + ".bmp", thumbnail);
        }
    }
}

// Real time decides here, so that waiting and work on other threads count too.
BENCHMARK(importFiles)->Name("importBatch/measured")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(copyFiles)->Name("importBatch/baseline")->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
