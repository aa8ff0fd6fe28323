#include "sewing/placementScreen/ToolboxPanel.h"

#include "core/program/developerSwitches.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/preferences.h"
#include "sewing/placementScreen/PlacementView.h"
#include "sewing/placementScreen/Placing.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"

#include <QLabel>

namespace brevant {

ToolboxPanel::ToolboxPanel(Placing& placing, PlacementView& view) {
    Panel* const drawing = addGroup("Drawing");
    Switch* const chkShowGrid = drawing->add(new Switch("Show Grid"));
    connect(chkShowGrid, &Switch::clicked, this, [&view](bool isOn) {
        preferences::state.plotGridFlag = isOn;
        preferences::save();
        view.redraw();
    });
    Switch* const chkShowPlacementNodes = drawing->add(new Switch("Show Placement Nodes"));
    chkShowPlacementNodes->setChecked(view.showNodes);
    connect(chkShowPlacementNodes, &Switch::clicked, this, [&view](bool isOn) {
        view.showNodes = isOn;
        view.redraw();
    });
    chkShowPatternSize = drawing->add(new Switch("Show Pattern Size"));
    connect(chkShowPatternSize, &Switch::clicked, this, &ToolboxPanel::patternSizeSwitched);

    Panel* const safeArea = addGroup("Safe area");
    QLabel* const lblSafeArea = safeArea->addNote({});
    ButtonGrid* const buttons = safeArea->add(new ButtonGrid(1));
    buttons->add("Set Safe Area", R"(Brevant\SetSafeAreaBtn)", [this] { Q_EMIT safeAreaWanted(); });
    if (EnableHandler::getTrap("RUNASBETA"))
        buttons->add("Pattern Information", R"(inZircal\infoSmall)",
                     [&placing] { placing.showPatternInformation(); });

    // The sewing screen changes both, too.
    connect(&view, &ZoomView::viewChanged, this, [chkShowGrid, lblSafeArea] {
        const auto& area = sewingValues::state;
        chkShowGrid->setChecked(preferences::state.plotGridFlag);
        lblSafeArea->setText(displayText("The carriage may sew within " +
                                         numbers::toText(area.safeAreaWidth) + " × " +
                                         numbers::toText(area.safeAreaHeight) + " in."));
    });
}

bool ToolboxPanel::showsPatternSize() const {
    return chkShowPatternSize->isChecked();
}

}  // namespace brevant
