#include "pattern/files/Export.h"

#include "core/asking/fileDialog.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "pattern/files/Import.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

// Contains what a format made of lines could take for its own: an empty line, a line of two
// numbers, quotes and the word end.
constexpr auto notice = "Swirl, by Ann\r\n\r\n1 2\r\n(c) VE 3, the \"end\" at 5\"";

// A closed stroke, one that starts a hair beside its end, and one with a dot.
const std::vector<MyPoint> design{{0, 0},         {0.1F, -0.2F}, {12.345679F, 1.0F / 3},
                                  {0, 0},         breakPoint,    {0.000001F, 0},
                                  {-7.5F, 1e-7F}, breakPoint,    {3, 4},
                                  {3, 4},         {3, 5}};

// Makes a segment from each pair of neighbours unless one of them is a break. The 11 entries of
// design have 10 pairs, 4 of them at a break, which leaves 6 segments.
void fillHolder(const std::vector<MyPoint>& path) {
    auto& holder = ieHolder::state.shared;
    holder.initPrimAry();
    holder.initSegAry();
    for (std::size_t i = 1; i < path.size(); ++i)
        if (!isPenUp(path[i - 1]) && !isPenUp(path[i]))
            holder.addSeg(path[i - 1].x, path[i - 1].y, path[i].x, path[i].y);
    holder.segsToPrims();
}

std::vector<MyPoint> pathOfHolder() {
    auto& holder = ieHolder::state.shared;
    holder.segsToSerial();
    return {holder.getSerPoints().begin(), holder.getSerPoints().end()};
}

class ExportFiles : public testing::Test {
  protected:
    ExportFiles() { copyrighthandler::state.currentCopyright = notice; }
    // These states are global and would otherwise reach the tests that run next.
    ~ExportFiles() override {
        copyrighthandler::state = {};
        ieHolder::state = {};
        fileDialog::state = {};
        Import::state = {};
    }

    TemporaryInstallFolder folder;
    ScriptedAnswers answers;
};

}  // namespace

TEST_F(ExportFiles, writesWhatTheReadersGetBack) {
    for (const auto* extension :
         {"CSV", "TXT", "XY", "TAP", "CMD", "CQP", "SSD", "QDATA", "HQF", "QLI", "DXF", "4DQ"}) {
        const std::string path = folder.path("Swirl.") + extension;
        fillHolder(design);
        copyrighthandler::state.currentCopyright = notice;
        ASSERT_TRUE(Export::writeHolder(path)) << extension;
        // Another path and notice replace the old ones, so a reader that does nothing cannot pass.
        fillHolder({{9, 9}, {8, 8}});
        copyrighthandler::state.currentCopyright = "Another one's";
        EXPECT_EQ(Import::importPatternFile(path, true), Import::wasRead) << extension;

        const auto path2 = pathOfHolder();
        ASSERT_EQ(path2.size(), design.size()) << extension;
        // A millionth of an inch is as fine as that format goes.
        const float tolerance = extension == std::string("4DQ") ? 0.6e-6F : 0;
        for (std::size_t i = 0; i < design.size(); ++i) {
            // A tolerance of 0 asks for equal values. Rounding to a millionth is off by up to
            // 0.5e-6, just below the limit for 4DQ.
            EXPECT_NEAR(path2[i].x, design[i].x, tolerance) << extension << i;
            EXPECT_NEAR(path2[i].y, design[i].y, tolerance) << extension << i;
        }
        EXPECT_EQ(copyrighthandler::state.currentCopyright, notice) << extension;
    }
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(ExportFiles, writesEachChosenTypeAndAsksBeforeItReplaces) {
    fillHolder(design);
    fileDialog::state.fileTypeFilter = "HQF,SVG,KPF";
    // The .2 belongs to the name and is not taken for an extension.
    EXPECT_TRUE(Export::writeHolder(folder.path("Swirl 1.2")));
    for (const auto* name : {"Swirl 1.2.hqf", "Swirl 1.2.svg", "Swirl 1.2.kpf"})
        EXPECT_TRUE(fileManager::fileExists(folder.path(name))) << name;
    EXPECT_TRUE(answers.questions.empty());

    folder.add("Swirl.hqf", "precious");
    // Declining to overwrite still counts as success, and the old file stays.
    EXPECT_TRUE(Export::writeHolder(folder.path("Swirl.hqf")));
    ASSERT_EQ(answers.questions.size(), 1);
    EXPECT_EQ(answers.questions[0].message, "Swirl.hqf exists. Do you wish to overwrite it?");
    EXPECT_EQ(folder.read("Swirl.hqf"), "precious");

    EXPECT_FALSE(Export::writeHolder(folder.path("missing\\Swirl")));
    EXPECT_EQ(answers.questions.size(), 2) << "one message for all";
    // Without a known type there is nothing to write, which is a failure.
    for (const auto* types : {"", "ABC"}) {
        fileDialog::state.fileTypeFilter = types;
        EXPECT_FALSE(Export::writeHolder(folder.path("Swirl"))) << types;
    }
}

TEST_F(ExportFiles, drawsCurvesInSvg) {
    std::vector<Segment> curves(3);
    // In the SVG one unit becomes 150 and y is shifted by 168.75, so the arc's end at 2,0 appears
    // as 300,168.75 and the spline's handle at 2,1 as 300,318.75.
    curves[0].makeSeg(Segment::arc, 0, 0, 1, -1, 1, -1, 2, 0, 0);
    curves[1].makeSeg(Segment::spline, 2, 0, 2, 1, 1, 1, 1, 0, 0);
    curves[2].makeSeg(Segment::line, 0, 0, 0, 0, 0, 0, 1, 0, 0);
    ArrayHandler::setTopLayer(curves);
    const std::string path = folder.path("curves.kpf");
    ASSERT_TRUE(PatternFiler::writePatternFile(path));
    const std::string svg = Export::patternFileToSvg(path);
    EXPECT_NE(svg.find("(c) VE 3"), std::string::npos);
    // Half a circle in four pieces, the spline as it is, and a new start for the line.
    EXPECT_NE(svg.find("d=\"M0,168.75C0,128.9675 15.80353,90.81444 43.93398,62.68398C"), std::string::npos);
    EXPECT_NE(svg.find("300,168.75C300,318.75 150,318.75 150,168.75M0,168.75L150,168.75\""),
              std::string::npos);
    EXPECT_EQ(Export::patternFileToSvg(folder.path("missing.kpf")), "");
    // The fixture does not reset the designer's pattern, so it is done here.
    ArrayHandler::resetPattern();
}
