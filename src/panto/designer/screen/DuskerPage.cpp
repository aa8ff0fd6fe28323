/*
 * Turns touches on the flip and stagger buttons into commands on the Dusker design, and shows its
 * settings back on the same buttons. A touch goes to the desk, which runs the command and then has
 * showState read the result. The Sew Thru switch changes the shared sewing parameters instead, and
 * the safe area switch keeps its state in the control alone.
 */
#include "panto/designer/screen/DuskerPage.h"

#include "machines/SewParameters.h"
#include "panto/designer/duskerEdits.h"
#include "panto/designer/PantoDesign.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

using namespace duskerEdits;

namespace {

// Leaves the design alone: the choice is kept as the text TRUE or FALSE, which showState reads
// again to set the switch.
void setSewThru(PantoDesign&, bool isOn) {
    SewParameters::shared().sewThru(isOn ? "TRUE" : "FALSE");
    SewParameters::shared().saveRvPreferences("rvPreferences");
}

/// The buttons stand in the order of these words.
void showScheme(ButtonGrid& buttons, const std::string& scheme,
                std::initializer_list<std::string_view> words) {
    for (int index = 0; const std::string_view word : words) {
        PictureButton* button = buttons.button(index++);
        button->setCheckable(true);
        // An empty scheme checks no button, since it starts with none of the words.
        button->setChecked(scheme.starts_with(word));
    }
}

}  // namespace

DuskerPage::DuskerPage(const Desk& itsDesk) : DesignerPanel(itsDesk) {
    across = addGroup("Flip Left to Right")->add(new ButtonGrid(4));
    across->add("All", "Quennet\\hAll", doing(toggleFlips, hAll));
    across->add("Rows", "Quennet\\hAlt", doing(toggleFlips, hRows));
    across->add("Cols", "Quennet\\hCol", doing(toggleFlips, hColumns));
    across->add("Check", "Quennet\\hChk", doing(toggleFlips, hCheckers));
    down = addGroup("Flip Top to Bottom")->add(new ButtonGrid(4));
    down->add("All", "Quennet\\vAll", doing(toggleFlips, vAll));
    down->add("Rows", "Quennet\\vAlt", doing(toggleFlips, vRows));
    auto* others = add(new ButtonGrid(2));
    others->add("No Flips", "Quennet\\FlipResetPanto", doing(toggleFlips, noFlips));
    btnStagger = others->add("Stagger", "Brevant\\staggerOff", doing(cycleStagger));
    chkSafeArea = add(new Switch("Show Safe Area"));
    // The command is empty because the switch already holds the new state; running it only has the
    // screen shown again.
    connect(chkSafeArea, &Switch::clicked, this, [this] { desk.run([] {}); });
    chkSewThru = add(new Switch("Sew Thru Clipped"));
    connect(chkSewThru, &Switch::clicked, this, taking<bool>(setSewThru));
}

bool DuskerPage::showsSafeArea() const {
    return chkSafeArea->isChecked();
}

void DuskerPage::showState() {
    const MatrixSettings& settings = design.duskerDesign.settings();
    setDisabled(design.isEmpty());
    showScheme(*across, settings.hFlips, {"ALL", "ALTROW", "ALTCOL", "CHECK"});
    showScheme(*down, settings.vFlips, {"ALL", "ALTROW"});
    const char* picture = settings.stagger == "EVEN"  ? "Brevant\\stagger2"
                          : settings.stagger == "ODD" ? "Brevant\\stagger1"
                                                      : "Brevant\\staggerOff";
    // The tag remembers the picture shown last, so one is loaded only when the stagger picture has
    // changed.
    if (std::exchange(btnStagger->tag, picture) != picture) ImageLoader::loadPic(*btnStagger, picture);
    chkSewThru->setChecked(SewParameters::shared().sewThru() == "TRUE");
}
