// Opening a folder full of patterns in the file dialog, against the bare listing of the folder and loading
// one page of thumbnails.
#include "core/files/fileManager.h"
#include "files/dialog/FileGrid.h"
#include "files/dialog/FileList.h"
#include "platform/paths.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QImage>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>
#include <filesystem>
#include <string>
#include <vector>

namespace {

// Times opening a folder of 5,000 patterns in the dialog's list and grid, up to a grabbed picture
// of the grid, against a plain walk through the directory that also loads one page of thumbnails.
// Both use the same folder, which is filled at the first use and kept until the program ends.
constexpr int patternCount = 5000;
constexpr QSize listSize(1000, 530);  // of the dialog on a screen of 1280 x 800
// Has to agree with the cells that fit into listSize under the touch style; showFullFolder reports
// an error if it doesn't.
constexpr int page = 18;

/// 5,000 patterns with their thumbnails.
class FullFolder {
  public:
    FullFolder() {
        platform::setInstallFolder(folder.path());
        QImage thumbnail(84, 84, QImage::Format_RGB888);
        thumbnail.fill(Qt::white);
        for (int i = 0; i < patternCount; ++i) {
            const std::string name = nameOf(i);
            // The pattern itself stays empty; only its name and its thumbnail matter here.
            fileManager::writeTextFile(name, "");
            thumbnail.save(platform::realPath(name + ".bmp"));
        }
    }
    // Starting at 10,000 gives all numbers five digits, so the order by name is the order by
    // number: 0 becomes 10000 and 4,999 becomes 14999.
    static std::string nameOf(int i) { return "Feathered Wreath " + std::to_string(10'000 + i) + ".kpf"; }
    static const FullFolder& instance() {
        static const FullFolder full;
        return full;
    }

    QTemporaryDir folder;
};

void showFullFolder(benchmark::State& state) {
    // Fills the folder before the clock runs and makes it the install folder, which is opened
    // below.
    FullFolder::instance();
    applyTouchStyle(*static_cast<QApplication*>(QApplication::instance()));
    FileList list;
    list.fileTypes = "KPF CMD CQP CSV DXF HQF QDATA QLI SSD TAP TXT XY ZPF";
    FileGrid grid(list, DialogRules::Cells::patterns);
    grid.resize(listSize);
    for (auto _ : state) {
        list.openFolder(platform::installFolder());
        grid.showList();
        // grab() renders the grid into a pixmap, so painting is measured without showing a window.
        benchmark::DoNotOptimize(grid.grab());
    }
    if (list.cellsPerPage() != page) state.SkipWithError("The page has another size than the baseline's");
    state.counters["allowed"] = 3;
}
BENCHMARK(showFullFolder)->Name("showFullFolder/measured");

void listBarely(benchmark::State& state) {
    const std::string folder = FullFolder::instance().folder.path().toStdString();
    for (auto _ : state) {
        std::vector<std::string> names;
        // Meets about 10,000 entries, as each pattern has its thumbnail beside it.
        for (const auto& entry : std::filesystem::directory_iterator(folder))
            names.push_back(entry.path().filename().string());
        benchmark::DoNotOptimize(names);
        for (int i = 0; i < page; ++i)
            benchmark::DoNotOptimize(
                QImage(QString::fromStdString(folder + '/' + FullFolder::nameOf(i) + ".bmp")));
    }
}
BENCHMARK(listBarely)->Name("showFullFolder/baseline");

}  // namespace
