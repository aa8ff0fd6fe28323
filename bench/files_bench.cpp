// Files: saving a large design, listing a full folder, and opening each of its files by its lower-case path,
// as the file dialog does.
#include "core/fileListings.h"
#include "core/fileManager.h"
#include "core/text.h"
#include "platform/paths.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

namespace {

void saveDesign(benchmark::State& state) {
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    const std::string design(20'000'000, 'x');
    for (auto _ : state)
        benchmark::DoNotOptimize(fileManager::writeTextFile("design.kpf", design));
}
BENCHMARK(saveDesign)->Unit(benchmark::kMillisecond);

void findFilesOfAFullFolder(benchmark::State& state) {
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    for (int i = 0; i < 5000; ++i) {
        QFile file(folder.filePath(QStringLiteral("Rose %1.kpf").arg(i)));
        file.open(QIODevice::WriteOnly);
    }
    for (auto _ : state) {
        const std::string listing = fileManager::getFilesByExtension(platform::installFolder(), "kpf");
        text::forEachPiece(listing, fileManager::listSeparator,
                           [](auto path) { benchmark::DoNotOptimize(fileManager::fileExists(path)); });
    }
}
BENCHMARK(findFilesOfAFullFolder)->Unit(benchmark::kMillisecond);

}  // namespace
