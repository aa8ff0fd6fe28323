// Files: saving a large design, listing a full folder, and opening each of its files by its lower-case path,
// as the file dialog does.
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <QDir>
#include <QFile>
#include <QSaveFile>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

namespace {

// Times two jobs of the file manager against Qt alone: writing a text of 20 million characters,
// and listing 5,000 files and then asking for each whether it exists. The text is made once and
// shared by both writers. Each benchmark has a temporary folder of its own, which those using the
// file manager first make the install folder.
const std::string& design() {
    static const std::string text(20'000'000, 'x');
    return text;
}

void writeLargeFile(benchmark::State& state) {
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    for (auto _ : state)
        benchmark::DoNotOptimize(fileManager::writeTextFile("design.kpf", design()));
    state.counters["allowed"] = 2;
}
BENCHMARK(writeLargeFile)->Name("writeLargeFile/measured");

void writeBarely(benchmark::State& state) {
    const QTemporaryDir folder;
    for (auto _ : state) {
        // QSaveFile writes to a temporary file that takes the place of design.kpf only at
        // commit(); without that call nothing would be kept. Each round needs a new object and
        // replaces the file of the round before.
        QSaveFile file(folder.filePath(QStringLiteral("design.kpf")));
        file.open(QIODevice::WriteOnly);
        file.write(design().data(), static_cast<qint64>(design().size()));
        benchmark::DoNotOptimize(file.commit());
    }
}
BENCHMARK(writeBarely)->Name("writeLargeFile/baseline");

void fill(const QTemporaryDir& folder) {
    for (int i = 0; i < 5000; ++i) {
        // Opening for writing is enough to create an empty file, and the destructor closes it.
        QFile file(folder.filePath(QStringLiteral("Rose %1.kpf").arg(i)));
        file.open(QIODevice::WriteOnly);
    }
}

void findFilesOfAFullFolder(benchmark::State& state) {
    const QTemporaryDir folder;
    fill(folder);
    platform::setInstallFolder(folder.path());
    for (auto _ : state) {
        // The listing is one string with all the paths, cut at the separator below, so each round
        // makes one listing and 5,000 checks.
        const std::string listing = fileManager::getFilesByExtension(platform::installFolder(), "kpf");
        text::forEachPiece(listing, fileManager::listSeparator,
                           [](auto path) { benchmark::DoNotOptimize(fileManager::fileExists(path)); });
    }
    state.counters["allowed"] = 12;
}
BENCHMARK(findFilesOfAFullFolder)->Name("findFilesOfAFullFolder/measured");

void findThemBarely(benchmark::State& state) {
    const QTemporaryDir folder;
    fill(folder);
    const QDir files(folder.path());
    for (auto _ : state)
        for (const QString& name : files.entryList({QStringLiteral("*.kpf")}))
            benchmark::DoNotOptimize(files.exists(name));
}
BENCHMARK(findThemBarely)->Name("findFilesOfAFullFolder/baseline");

}  // namespace
