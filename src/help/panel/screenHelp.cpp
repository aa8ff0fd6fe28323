#include "help/panel/screenHelp.h"

#include "core/text/numbers.h"
#include "help/panel/HelpPanel.h"
#include "ui/DesignFrame.h"
#include "ui/twips.h"

#include <utility>

void addScreenHelp(DesignFrame& frame, std::string_view name, std::function<void()> afterwards) {
    if (!HelpPanel::manager) return;
    auto* panel = new HelpPanel(frame.window(), name);
    panel->init();
    frame.on(DesignFrame::help, [panel, screen = std::string(name), after = std::move(afterwards)] {
        const QSize size = panel->screen().size() * twipsPerPixel;
        panel->sendHelpCommand("LOADNEWDOC," + numbers::toText(size.width()) + ',' +
                               numbers::toText(size.height()) + ',' + screen + ',');
        if (after) after();
    });
}
