/*
 * Offers the methods of placement and the fills of the chosen one as grids of buttons, and passes
 * each choice to Placing. When Placing reports a change, the panel compares its lists with the
 * present method and rebuilds a grid only if they differ, then marks the current choice. Buttons
 * are known by index alone, so methods and fills must stay in the order of their buttons.
 */
#include "sewing/placementScreen/MethodPanel.h"

#include "core/text/text.h"
#include "sewing/placementScreen/Placing.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

#include <algorithm>

namespace brevant {

namespace {

// Picture names carry no blanks: "Two Points" becomes "TwoPoints".
std::string withoutBlanks(std::string_view name) {
    return text::replaceAll(name, " ", "");
}

// A name that is not found gives the size of the list, one past the last index, and not -1.
// showFills relies on that.
int indexOf(const std::string& name, const std::vector<std::string>& names) {
    return static_cast<int>(std::ranges::find(names, name) - names.begin());
}

}  // namespace

MethodPanel::MethodPanel(Placing& itsPlacing)
    : placing(itsPlacing),
      btnPlacement(addGroup("Place it by")->add(new ChoiceGrid(4))),
      btnFillMethod(addGroup("Fill")->add(new ChoiceGrid(4))),
      chkPrenlo(add(new Switch("Quick placement"))),
      btnPrenlo(add(new ButtonGrid(1))->add("Next Point", R"(Brevant\prenloSelect)")) {
    connect(btnPlacement, &ChoiceGrid::chose, this,
            [this](int index) { placing.chooseMethod(methods.at(static_cast<std::size_t>(index))); });
    connect(btnFillMethod, &ChoiceGrid::chose, this, &MethodPanel::chooseFill);
    connect(chkPrenlo, &Switch::clicked, this, [this](bool isOn) {
        placing.setQuick(isOn);
        Q_EMIT quickSwitched();
        Q_EMIT wantsView();
    });
    connect(btnPrenlo, &PictureButton::clicked, this, [this] {
        placing.stepNode(1);
        Q_EMIT wantsView();
    });
    connect(&placing, &Placing::changed, this, [this] {
        showMethods();
        showFills();
        chkPrenlo->setHidden(placing.isFullBorder());
        // The button sits in a grid of its own, so the grid is what must be shown or hidden.
        btnPrenlo->parentWidget()->setVisible(placing.isQuick());
    });
}

void MethodPanel::showMethods() {
    // Placing::changed also comes for margins, sizes and the like, when the buttons can stay. Only
    // the mark below is renewed each time.
    if (methods != placing.methods()) {
        methods = placing.methods();
        btnPlacement->clear();
        for (const std::string& method : methods)
            btnPlacement->add(method, R"(Brevant\placements\)" + withoutBlanks(method));
    }
    btnPlacement->setChosen(indexOf(placing.method(), methods));
}

void MethodPanel::showFills() {
    // The fills are taken to depend on the method alone, so they are fetched again only when its
    // name differs.
    if (methodOfFills != placing.method()) {
        methodOfFills = placing.method();
        fills = placing.fillMethodNames();
        btnFillMethod->clear();
        for (const std::string& fill : fills)
            btnFillMethod->add(fill, withoutBlanks("Brevant\\" + methodOfFills + '\\' + fill));
    }
    btnFillMethod->setChosen(indexOf(placing.fillMethod(), fills));
    // Without a toggle the index equals the number of buttons, say 4 of 4, and the step is
    // skipped. The picture is renewed at every change, since the fit can switch while the method
    // stays.
    if (const int toggle = indexOf("Toggle", fills); toggle < btnFillMethod->count())
        ImageLoader::loadPic(*btnFillMethod->button(toggle), placing.isTriangleFitted()
                                                                 ? R"(Brevant\Triangle\triangleToggleFIT)"
                                                                 : R"(Brevant\Triangle\triangleToggleEQ)");
}

void MethodPanel::chooseFill(int index) {
    const std::string fill = fills.at(static_cast<std::size_t>(index));
    // The toggle stands among the fills but is none: it switches how the triangle is fitted and
    // must not reach chooseFill.
    if (fill == "Toggle") {
        placing.toggleTriangle();
    } else {
        placing.chooseFill(fill);
    }
    Q_EMIT wantsView();
}

}  // namespace brevant
