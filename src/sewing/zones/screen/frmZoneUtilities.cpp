/*
 * Offers a modal menu of zone tools and reports each choice to Analytics before acting on it. Row
 * steps and the refresh are done straight from the button and do not close the form here. Next
 * Zone and End Point Adjust only note a sequel and close the form, and offer() follows it up once
 * the menu is gone.
 */
#include "sewing/zones/screen/frmZoneUtilities.h"

#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "online/analytics/Analytics.h"
#include "sewing/zones/zoneFinished.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "ui/dialogLayout.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/PictureButton.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"

#include <QBoxLayout>

namespace {

// The row is loaded before its panel is shown. The command is "INCR" or "DECR" and is passed on as
// it is.
void stepRow(std::string_view command) {
    ZoneStatusManager::reloadAtRow(command);
    TsUtilities::showFrontPanel("Zone Sew Row.txt");
}

}  // namespace

std::string frmZoneUtilities::offer() {
    frmZoneUtilities menu;
    menu.showModal();
    // zoneFinished() asks questions and changes panels of its own, so it runs only after the menu
    // has closed. The end point adjustment is left to the caller, who learns of it from the
    // answer.
    if (menu.sequel == Sequel::nextZone) rvControlPanelProcs::zoneFinished();
    return menu.sequel == Sequel::endPointAdjust ? "End Point Adjust" : "";
}

frmZoneUtilities::frmZoneUtilities() : Form("frmZoneUtilities", "Zone Utilities") {
    auto* btnZoneUtility = new ButtonGrid(3);
    const auto add = [btnZoneUtility](std::string_view caption, std::string_view picture, const char* event,
                                      std::function<void()> action) {
        // The action is moved into the click handler, which needs it long after the constructor
        // has returned. The event is kept as a bare pointer, so it has to be a string literal.
        btnZoneUtility
            ->add(caption, picture,
                  [event, action = std::move(action)] {
                      Analytics::add(std::string("QIZONEUTILS:") + event);
                      action();
                  })
            ->setMinimumSize(176, 96);
    };
    add("Previous Row", "utils-prev-row", "previousRow", [] { stepRow("DECR"); });
    add("Next Row", "utils-next-row", "nextRow", [] { stepRow("INCR"); });
    add("Next Zone", "utils-next-zone", "nextZone", [this] { nextZone(); });
    add("Refresh Zone", "refresh-zone", "refreshZone", [] { ZoneStatusManager::reloadAtRow("RESET"); });
    add("Zone Placement", "utils-zone-placement", "zonePlacement", [this] {
        TsUtilities::showFrontPanel(ZoneStatusManager::getZoneScreen());
        unload();
    });
    add("End Point Adjust", "utils-end-point-adjust", "endPointAdjust",
        [this] { closeFor(Sequel::endPointAdjust); });

    auto* btnExit = new PictureButton("Exit", this);
    connect(btnExit, &PictureButton::clicked, this, [this] { unload(); });
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(btnZoneUtility);
    page->addLayout(answerRow({btnExit}));
}

// Refuses in two cases. If the zone is already finished, the menu closes after the message; at the
// last zone it stays open for another choice. Otherwise the step itself is left to offer().
void frmZoneUtilities::nextZone() {
    if (text::equalIgnoringCase(sewingView::shown().currentFrontPanel(), "Zone Finished.txt")) {
        TsUtilities::tsMessageBox("FILE:cannot use next zone", "", "OK");
        unload();
    } else if (zoneQuilt::shared().atLastZone(currentZone::state.zone)) {
        TsUtilities::tsMessageBox("FILE:At last zone", "at last zone", "OK");
    } else {
        closeFor(Sequel::nextZone);
    }
}

void frmZoneUtilities::closeFor(Sequel what) {
    // The sequel must be set before unloading, because offer() reads it as soon as showModal()
    // returns.
    sequel = what;
    unload();
}
