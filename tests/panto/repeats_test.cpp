// How patterns of several lines repeat, in all that makes rows of them.
#include "panto/designs.h"
#include "panto/edgeToEdge/WizardRow.h"
#include "panto/matrix/Quennet.h"
#include "panto/stack/stackFile.h"
#include "panto/stack/stackStitches.h"

namespace {

// The patterns below are also 3 high, so their pitches come out unscaled.
constexpr float height = 3;

/// From one repeat to the next, when the pattern is that high.
using Pitches = std::array<double, 3>;
class Repeats : public PantoTest {
  protected:
    // The row must be selected before the pattern is loaded, and laid out after the mode is set.
    // The work folder ends with this method, so the returned stack has to hold its pattern itself.
    PantoQuilt stackOf(const Points& pattern) {
        const std::string file = patternFile(pattern);
        PantoWorkFolder workFolder;
        workFolder.createTempDir();
        PantoQuilt stack(60, height);
        stack.setRows(1);
        stack.SelectAll();
        EXPECT_TRUE(stackFile::loadPlainPattern(stack, folder.add("a.kpf", file), file, workFolder));
        stack.setRepMode(repeatMode::natural);
        stack.layOut();
        return stack;
    }
    // Asks the wizard, the matrix and the stack for the same pattern. The matrix picks its own
    // height, so its pitch is scaled back: at 4 high, a pitch of 10.67 x 3 / 4 would be 8.
    Pitches pitchesOf(const Points& pattern) {
        const std::string file = folder.add(R"(Patterns\a.kpf)", patternFile(pattern));
        WizardRow wizard;
        EXPECT_TRUE(wizard.readPattern(file, [](std::string_view, int) {}));
        wizard.setPatternHeight(height);
        const auto boxes = wizard.box.populatePanto(height);
        Quennet dusker;
        EXPECT_TRUE(dusker.init(file, 60, 60));
        const PantoQuilt stack = stackOf(pattern);
        const auto& repeats = stack.row(1).repeats();
        return {boxes.at(1)[0].x - boxes.at(0)[0].x,
                dusker.layout().colPitch * height / dusker.layout().patternPlacedSize.y,
                repeats.at(1).origin.x - repeats.at(0).origin.x};
    }
};

}  // namespace

// The vine runs from x = 0 to 8 and sets a pitch of 8, whether its leaf is sewn before or after
// it, and though the berry reaches to 9. Where no line leads across, the whole width counts: the
// stalk's ends are only 1.4 apart, but the apple is 6 wide.
TEST_F(Repeats, joinByTheVineAndNotByItsLeaves) {
    const Points vine{{0, 2}, {2, 0}, {6, 3}, {8, 2}}, leaf{{2, 0}, {3, 2}},
        berry{{7, 1}, {9, 1}, {9, 0}, {7, 1}};
    const auto together = [](const Points& a, const Points& b) {
        Points all = a;
        all.push_back(breakPoint);
        all.insert(all.end(), b.begin(), b.end());
        return all;
    };
    const struct {
        Points pattern;
        double pitch;
    } cases[] = {{together(vine, leaf), 8},
                 {together(leaf, vine), 8},
                 {together(vine, berry), 8},
                 // A leaf beside its stem
                 {together({{0, 0}, {0.5F, 2}}, {{1, 1}, {5, 3}, {8, 1}, {1, 1}}), 8},
                 // An apple and its stalk
                 {together({{3, 0.4F}, {4.4F, 0}}, {{0, 1.7F}, {3, 0.4F}, {6, 1.7F}, {3, 3}, {0, 1.7F}}), 6},
                 // A word
                 {together({{0, 0}, {2, 0}, {2, 3}, {0, 0}}, {{4, 1}, {6, 1}, {6, 2}, {4, 1}}), 6}};
    // Each of the three ways must give the same pitch.
    for (const auto& [pattern, pitch] : cases)
        EXPECT_THAT(pitchesOf(pattern), testing::Each(testing::DoubleNear(pitch, 0.01))) << pitch;
}

// Sorted from left to right, the path would start at 0 and have 2 as its third point; as drawn it
// has 6 and 4.
TEST_F(Repeats, keepTheOrderOfTheirLines) {
    // Peaks that are sewn from the right.
    const PantoQuilt stack = stackOf({{6, 0}, {5, 3}, {4, 0}, breakPoint, {2, 0}, {1, 3}, {0, 0}});
    // A copy, because making the stitches changes the stack.
    PantoQuilt sewn = stack;
    stackStitches::makePantoQuiltNew(sewn);
    const Points path = sewnPath();
    EXPECT_NEAR(path.at(0).x, 6, 0.01);
    EXPECT_NEAR(path.at(2).x, 4, 0.01);
}
