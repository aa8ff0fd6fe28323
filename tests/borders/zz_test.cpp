/*
 * Builds a corner border from two patterns, saves it as a design, then sews it at two sizes and
 * joins the results into a frame file. The steps share the fixture's one border, so their order
 * matters.
 */
#include "borders/borderSamples.h"
#include "borders/design/borderSewing.h"
#include "borders/fullBorder/fullBorder.h"
TEST_F(BorderTest, SAMPLES) {
    ASSERT_EQ(house::layOut(platform::realPath(folder.path())), QString());
    const std::string out = platform::programPath(house::sourceFolder() + QStringLiteral("/resources/"));
    const std::string res = out.ends_with("\\") ? out : out + "\\";
    setType(BorderType::corner);
    editing.setSize(40, 3);
    editing.change([](BorderDesign& d) { d.bLines.outerMargin = d.bLines.innerMargin = 0.25; });
    editing.readPattern(PatternKind::fill, R"(Patterns\Border Sets\Leaf Border.kpf)");
    editing.readPattern(PatternKind::corner, R"(Patterns\Corner\Leaf Corner.kpf)");
    setJoins("EE");
    EXPECT_TRUE(editing.save(res + R"(Borders\Leaves with Corners.kbd)"));
    editing.change([](BorderDesign& d) { d.bLines.outerMargin = d.bLines.innerMargin = 0; });
    editing.setSize(17.5, 1.5);
    // The top must be sewn before the next resize. It takes all letters, while the side takes just
    // those that are not corners, so that no corner is supplied twice.
    fullBorder::Piece top{borderSewing::getBorderData(border, sewSelection::all(border.parts().letters)), border.design.bLines, BorderType::corner};
    editing.setSize(11.5, 1.5);
    fullBorder::Piece side{borderSewing::getBorderData(border, sewSelection::getNonCorner(border.parts().letters)), border.design.bLines, BorderType::corner};
    EXPECT_TRUE(fullBorder::buildFullBorder(top, side).save(res + R"(Patterns\Full Borders\Leaf Frame.kfb)"));
}
