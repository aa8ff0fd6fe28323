/*
 * Loads a form under different flag files and simulation settings and checks whether its button
 * keeps its tool tip.
 */
#include "ui/toolTips.h"

#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "ui/Form.h"

#include <QPushButton>

#include <gmock/gmock.h>

namespace {

class Screen : public Form {
  public:
    Screen() : Form("frmScreen") { button->setToolTip(QStringLiteral("Sews the pattern")); }
    QPushButton* button = new QPushButton(this);
};

}  // namespace

TEST(ToolTips, areThereInSimulationUnlessSwitchedOff) {
    struct Case {
        bool isSimulation;
        std::string_view flag;
        bool areOn;
    };
    // Outside simulation the tips go whatever the flag says. Within it, just the exact lower-case
    // false removes them; False does not.
    const Case cases[] = {
        {false, "null", false}, {true, "null", true}, {true, "false", false}, {true, "False", true}};
    for (const Case& test : cases) {
        SCOPED_TRACE(test.flag);
        const TemporaryInstallFolder folder(
            {{R"(supt\auxfiles\AddToolTipFlag.txt)", "<FLAG>" + std::string(test.flag) + "</FLAG>"}});
        toolTips::shared = {};
        toolTips::shared.isSimulation = [&test] { return test.isSimulation; };
        // Also when it is loaded again.
        for (int showing = 0; showing < 2; ++showing) {
            Screen screen;
            screen.load();
            EXPECT_EQ(!screen.button->toolTip().isEmpty(), test.areOn);
        }
        // Two loadings of the same form must leave one entry, not two.
        EXPECT_EQ(toolTips::shared.clearedForms.size(), test.areOn ? 0 : 1);
    }
    // The hook refers to a case that is gone after the loop, so it has to be cleared.
    toolTips::shared = {};
}
