/*
 * Damages design files of eight kinds in many places and opens them as the program would, to show
 * that a reader either refuses with a message or gives stitches with finite lengths. Each open
 * function has the same shape, from a path to optional lines, so that expectToSurvive() can drive
 * them all: it opens the good file first, then the damaged copies under the same name. Some
 * readers leave their result in shared state, from which the lines are copied before the next file
 * is opened. The samples come from the folder or are built small by the fixture.
 */
#include "borders/design/borderFile.h"
#include "borders/design/BorderObj.h"
#include "borders/design/borderSewing.h"
#include "borders/fullBorder/FullBorderPlacement.h"
#include "core/files/fileManager.h"
#include "designers/pointToPoint/dataFile.h"
#include "designers/pointToPoint/PathDesign.h"
#include "journeys/Journey.h"
#include "panto/designs.h"
#include "panto/matrix/duskerFile.h"
#include "panto/matrix/matrixStitches.h"
#include "panto/matrix/Quennet.h"
#include "panto/stack/stackFile.h"
#include "panto/stack/stackStitches.h"
#include "pattern/Flatten.h"
#include "pattern/plot/plotObject.h"
#include "quilt/blocks/QuiltFiler.h"
#include "quilt/blocks/quiltOutput.h"
#include "sewing/job/zoneProjectFile.h"
#include "support/damage.h"
#include "zones/model/currentZone.h"

namespace {

/// What the design in a file would sew. Nothing when it was refused.
using Opened = std::optional<Lines>;

// An empty optional means refused, while an empty list means accepted with nothing to sew;
// expectToSurvive() tells them apart. The lines are copied because they lie in shared state.
Opened openQuilt(const std::string& path) {
    if (!QuiltFiler::readQuiltFile(path)) return {};
    PatternCtl::plotQuiltForOutput();
    return Lines(Flatten::state.flatLines.begin(), Flatten::state.flatLines.end());
}
// The work folder is declared before the stack and so outlives it. Laying out comes before
// flattening.
Opened openStack(const std::string& path) {
    PantoWorkFolder workFolder;
    workFolder.createTempDir();
    auto stack = stackFile::openStackText(fileManager::readTextFile(path), workFolder);
    if (!stack) return {};
    stack->layOut();
    return stackStitches::flattenAll(*stack);
}
Opened openMatrix(const std::string& path) {
    Quennet design;
    if (!duskerFile::open(design, path)) return {};
    return matrixStitches::flattenSinglePattern(design);
}
// Selects the letters of all parts, so that damage in any of them can show in the stitches.
Opened openBorder(const std::string& path) {
    BorderObj border;
    if (!borderFile::open(border, path)) return {};
    return linesOf(borderSewing::getBorderData(border, sewSelection::all(border.parts().letters)));
}
// The placement has to be loaded and given its start before it can place the pattern.
Opened openFullBorder(const std::string& path) {
    const auto border = fullBorder::read(fileManager::readTextFile(path));
    if (!border) return {};
    FullBorderPlacement placement;
    placement.load(*border);
    placement.initPlacement({10, 10});
    return linesOf(placement.placePattern());
}
// The reader takes no path: its text goes in through currentZone and its lines come out through
// the shared plot.
Opened openZoneProject(const std::string& path) {
    // With no text at all it would have a file chosen.
    currentZone::state.projectText = fileManager::readTextFile(path) + ' ';
    if (!zoneProjectFile::readZoneProject()) return {};
    return Lines(plotObject::shared().aryA.lines.begin(), plotObject::shared().aryA.lines.end());
}

// The two files of the point-to-point screen have their own places, and are passed over without a word.
Opened openPathSession(const std::string&) {
    // The path is ignored, so the caller must have written the file to the session's own place.
    // The result is never a refusal, which leaves the finite lengths as the real test here.
    pointToPoint::PathDesign design(42, 12);
    design.readSession();
    return linesOf(design.buildOutput());
}
Opened openPathToSew(const std::string&) {
    return linesOf(pointToPoint::readDataFile());
}

class DamagedDesigns : public Journey {
  protected:
    // Builds two rows, selects them before the pattern is loaded, saves them and reads the file
    // back as text.
    std::string smallStack() {
        PantoWorkFolder workFolder;
        workFolder.createTempDir();
        PantoQuilt stack(20, 8);
        stack.setRows(2);
        stack.SelectAll();
        stackFile::loadPlainPattern(stack, pattern, patternFile(wave), workFolder);
        stackFile::savePantoQuiltAsKPF(stack, folder.path("stack.kpf"));
        return folder.read("stack.kpf");
    }
    std::string smallMatrix() {
        Quennet design;
        design.init(pattern, 20, 8);
        return design.toFileText();
    }
    // A session with spline placement is written first, so that the design starts from it; saving
    // then replaces that file with the full session. The stitches go to the second file, so one
    // call prepares both.
    void writeSmallPath() {
        pointToPoint::PathDesign design(42, 12);
        folder.add(pathSession, "<LASTSESSION><PLACEMENT>Spline</PLACEMENT></LASTSESSION>");
        design.readSession();
        design.setCount(3);
        EXPECT_TRUE(design.choosePattern(pattern));
        design.saveSession();
        pointToPoint::writeDataFile(design.buildOutput());
    }
    // Two rows of one pattern each, a peak of three points at y = 0 and again at y = 10. The zone
    // and area sizes are put in front of the quilt's text.
    static std::string smallZoneProject() {
        QuiltInterfaceHolder design;
        for (const float y : {0.0F, 10.0F}) {
            design.addRow();
            design.addPattern(Points{{0, y}, {5, y + 5}, {18, y}});
        }
        design.forceOverAllDims({0, 0, 20, 20});
        design.finishQuilt();
        return "<ZONEWIDTH>1</ZONEWIDTH><ZONEHEIGHT>1</ZONEHEIGHT><SAFEAREAWIDTH>42</SAFEAREAWIDTH>"
               "<SAFEAREAHEIGHT>12</SAFEAREAHEIGHT>" +
               design.toStringAll(true);
    }

    // The good file must give lines first, for otherwise a reader that refuses everything would
    // pass.
    void expectToSurvive(const char* name, const std::string& good, Opened (*open)(const std::string&),
                         std::size_t places) {
        SCOPED_TRACE(name);
        const ScriptedAnswers told;
        EXPECT_FALSE(open(folder.add(name, good)).value_or(Lines()).empty());
        for (const std::string& file : damaged(good, places)) {
            // Counted anew for each copy, so that a message about an earlier one cannot excuse a
            // silent refusal. A refused file passes the length check, as no line is left to test.
            const std::size_t messages = told.questions.size();
            const Opened lines = open(folder.add(name, file));
            EXPECT_TRUE(lines || told.questions.size() > messages) << "refused without a word";
            EXPECT_TRUE(std::ranges::all_of(
                lines.value_or(Lines()), [](const PlotLine& line) { return std::isfinite(line.length()); }));
        }
    }

    // Relative to the test folder, and the same places that the point-to-point code uses, which is
    // why its two open functions need no path.
    const char* const pathSession = R"(Plugins\PointToPoint\lastSession.txt)";
    const char* const pathToSew = R"(Plugins\PointToPoint\PointToPointFile.txt)";
    // Written while the fixture is built; the small designs rely on this file.
    const std::string pattern = folder.add(R"(Patterns\wave.kpf)", patternFile(wave));
};

}  // namespace

// Patterns and mirrors have such a test beside their readers.
TEST_F(DamagedDesigns, areRefusedWithAMessageOrGiveStitchesThatAreNumbers) {
    then([this] {
        expectToSurvive("x.qlt", folder.read(R"(Quilts\Hearts and Blossoms.qlt)"), openQuilt, 8);
        expectToSurvive("x.kpf", smallStack(), openStack, 40);
        expectToSurvive("x.dsk", smallMatrix(), openMatrix, 40);
        expectToSurvive("x.kbd", folder.read(R"(Borders\Leaves with Corners.kbd)"), openBorder, 20);
        expectToSurvive("x.kfb", folder.read(R"(Patterns\Full Borders\Leaf Frame.kfb)"), openFullBorder, 8);
        expectToSurvive("x.zpf", smallZoneProject(), openZoneProject, 40);
        // Must run before the two calls below, whose arguments read the files it writes.
        writeSmallPath();
        expectToSurvive(pathSession, folder.read(pathSession), openPathSession, 40);
        expectToSurvive(pathToSew, folder.read(pathToSew), openPathToSew, 20);
    });
    go();
}
