/*
 * Takes one good file of each format, damages it in many ways and hands every version to the
 * reader for that format, which must either return finite points or refuse. Small wrappers bring
 * the readers to the common signature Read, whatever they fill: a returned list, the designer's
 * store or the import holder. The good files are written from the store and the holder, so these
 * are filled first. After a refusal the design must equal the copy taken just before the read.
 */
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/designs.h"
#include "pattern/files/Export.h"
#include "pattern/files/flatArrayFileHandler.h"
#include "pattern/files/Import.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/files/templateText.h"
#include "support/damage.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QFile>

#include <cmath>
#include <gtest/gtest.h>
#include <optional>

namespace {

using Points = std::vector<MyPoint>;
// Reads a file as the program does and returns what came in. Nothing when it was refused.
using Read = std::optional<Points> (*)(const std::string& path);

// Handles are taken along with the end points, four points to a segment, so a number that is not
// finite shows up in a handle too.
Points pointsOf(std::span<const Segment> segments) {
    Points points;
    for (const Segment& segment : segments)
        points.insert(points.end(),
                      {segment.vertex1(), segment.handle1(), segment.handle2(), segment.vertex2()});
    return points;
}
Points pointsOf(std::span<const Flatten::FlatLine> lines) {
    Points points;
    for (const auto& line : lines)
        points.insert(points.end(), {line.start(), line.end()});
    return points;
}

std::optional<Points> readPattern(const std::string& path) {
    // The design lands in the store and not in a return value, so the points are fetched from the
    // top layer, and only after a successful status.
    if (PatternFiler::readPatternIntoLayer(path) != nativeText::wasRead) return {};
    return pointsOf(ArrayHandler::topLayer());
}
// As the placement screen and the designers of rows, blocks and borders take it.
std::optional<Points> readPath(const std::string& path) {
    if (!OlvendPattern::patternPreCheck(path)) return {};
    return OlvendPattern::readKPFtoPoints(path);
}
std::optional<Points> readMirrors(const std::string& path) {
    if (!PatternFiler::readMirrorFile(path)) return {};
    return pointsOf(ArrayHandler::mirrors());
}
std::optional<Points> readTemplate(const std::string& path) {
    const auto guide = PatternFiler::readTemplate(fileManager::readTextFile(path));
    if (guide.status != nativeText::wasRead) return {};
    return pointsOf(guide.segments);
}
std::optional<Points> readFlatLines(const std::string& path) {
    // The lines go into a local list, so this reader has no need of the designer's store.
    std::vector<Flatten::FlatLine> lines;
    if (!flatArrayFileHandler::readFlatArray(lines, path)) return {};
    return pointsOf(lines);
}
std::optional<Points> readPoints(const std::string& path) {
    return OlvendPattern::readPointsFile(path);
}
std::optional<Points> readFullBorder(const std::string& path) {
    const auto list = ImportExportHolder::importKFB(path, true);
    // This reader has no status; an empty list counts as refused.
    if (list.empty()) return {};
    return PointListUtils::pointListToArray(list);
}
std::optional<Points> import(const std::string& path) {
    Import::importPatternFile(path, true);
    // The import reports failure only through the refusal text in its state; what it read lies in
    // the shared holder.
    if (!Import::state.refusal.empty()) return {};
    return pointsOf(ieHolder::state.shared.getSegments());
}

// Without the safety of the program's own writer, which takes its time.
void put(const std::string& path, const std::string& bytes) {
    // Opening with WriteOnly empties the file, so a shorter version keeps no tail of the one
    // before. The file closes when the function returns, which puts all bytes in place before the
    // next read.
    QFile file(platform::realPath(path));
    EXPECT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(bytes.data(), static_cast<qsizetype>(bytes.size()));
}

std::vector<Segment> design() {
    // A copy, so that a later read cannot change what it is compared with.
    auto segments = designs::copyOf(ArrayHandler::topLayer());
    segments.insert(segments.end(), ArrayHandler::mirrors().begin(), ArrayHandler::mirrors().end());
    return segments;
}

// In megabytes; 0 where the system does not tell.
int greatestMemory() {
    QFile status(QStringLiteral("/proc/self/status"));
    if (!status.open(QIODevice::ReadOnly)) return 0;
    const std::string text = status.readAll().toStdString();
    // The peak of resident memory, given in kB behind the six characters of the label: 250000
    // becomes 250. Without the file or the label the result is 0, and the limit at the end of the
    // test holds trivially.
    const auto peak = text.find("VmHWM:");
    return peak == std::string::npos ? 0 : numbers::toInt(text.substr(peak + 6)) / 1000;
}

}  // namespace

// Whatever is done to a good file: it is read or refused, and a refused one changes nothing.
TEST(damagedFiles, leaveTheProgramWhole) {
    const TemporaryInstallFolder install;
    const designs::EmptyDesigner designer;
    const ScriptedAnswers answers;
    // The writers below take the design from the store, so it has to be filled before them. It is
    // also what the first refused files must leave in place.
    ArrayHandler::setTopLayer(designs::allTypes());
    ArrayHandler::setMirrors(std::vector{designs::line(0, 0, 4, 2)});
    copyrighthandler::state.currentCopyright = "Made by Ann";

    // Each name goes with its reader. "path.kpf" holds the same design as "design.kpf" but is read
    // by another route.
    std::vector<std::pair<std::string, Read>> files{
        {"design.kpf", readPattern},    {"design.kmf", readMirrors}, {"template.kpf", readTemplate},
        {"border.kfb", readFullBorder}, {"points.txt", readPoints},  {"lines.txt", readFlatLines},
        {"leaves.dxf", import},         {"arcs.qli", import},        {"path.kpf", readPath}};
    const std::vector<Flatten::FlatLine> lines{{{0, 0, 1, 2, 3}, 4}, {{1, 2, 5, 6, 0}, 0}};
    PatternFiler::writePatternFile(install.path("design.kpf"));
    PatternFiler::writePatternFile(install.path("path.kpf"));
    PatternFiler::writeMirrorFile(install.path("design.kmf"));
    install.add("template.kpf",
                PatternFiler::writeTemplate(ArrayHandler::topLayer(), ArrayHandler::mirrors()));
    install.add("border.kfb",
                "<OUTERBOX>0,0:9,9</OUTERBOX><INNERBOX>1,1:8,8</INNERBOX><PATDATA>1,2:3,4</PATDATA>");
    OlvendPattern::writePointsFile(install.path("points.txt"), Points{{1, 2}, {3, 4}}, 0, 0);
    flatArrayFileHandler::saveFlatArray(lines, 6, install.path("lines.txt"));
    QFile leaves(house::sourceFolder() + QStringLiteral("/tests/pattern/files/drawings/leaves.dxf"));
    EXPECT_TRUE(leaves.open(QIODevice::ReadOnly));
    install.add("leaves.dxf", leaves.readAll().toStdString());
    install.add("arcs.qli", "VP 1,0\r\nCR 1,0,90\r\nVE\r\nVP 2,2\r\nAMS\r\nVP 1,1\r\nVP 3,1\r\nEN\r\n");
    // The exports below write what the shared holder contains: two strokes of three points, parted
    // by "#".
    ieHolder::state.shared.pointListToIeHolder("0,0:1.5,2.25:3,0:#:4,4:5,5:4,6");
    for (const char* extension : {"CSV", "TXT", "XY", "TAP", "CMD", "CQP", "SSD", "QDATA", "HQF", "4DQ"}) {
        // Only the extension differs between these calls, so it alone selects the format written.
        files.emplace_back(std::string("swirl.") + extension, import);
        EXPECT_TRUE(Export::writeHolder(install.path(files.back().first)));
    }
    // Emptied once the exports are done, because the loop expects a holder without segments after
    // a refusal.
    ieHolder::state = {};

    for (const auto& [name, read] : files) {
        SCOPED_TRACE(name);
        // The good bytes are kept in memory, as the damaged versions overwrite the file under the
        // same name.
        const auto good = install.read(name);
        // The undamaged file must give points; otherwise a reader that refuses everything would
        // pass the loop.
        EXPECT_FALSE(read(install.path(name)).value_or(Points()).empty());
        for (const auto& file : damaged(good)) {
            put(install.path(name), file);
            // Taken anew for each version, since a damaged file that is still readable may replace
            // the design.
            const auto before = design();
            const auto points = read(install.path(name));
            if (!points) {
                EXPECT_EQ(design(), before);
                EXPECT_EQ(ieHolder::state.shared.getSegCount(), 0);
            }
            for (const MyPoint point : points.value_or(Points()))
                EXPECT_TRUE(std::isfinite(point.x) && std::isfinite(point.y));
        }
    }
    // A damaged count must not lead a reader to reserve memory for it. The peak belongs to the
    // whole process, so tests run earlier in it count as well.
    EXPECT_LT(greatestMemory(), 1000);
    // EmptyDesigner does not reset these three states, and they would otherwise reach the next
    // test.
    ieHolder::state = {};
    Import::state = {};
    Flatten::state = {};
}
