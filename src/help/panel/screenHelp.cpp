#include "help/panel/screenHelp.h"

#include "help/panel/HelpPanel.h"
#include "ui/DesignFrame.h"

void addScreenHelp(DesignFrame& frame, std::string_view name, std::function<void()> afterwards,
                   std::string_view subScreen) {
    if (!HelpPanel::manager) return;
    auto* panel = new HelpPanel(frame.window(), name);
    // Only a screen that looks afterwards at what has changed may offer the settings.
    if (!afterwards) panel->buttonList.clear();
    panel->init(subScreen);
    frame.on(DesignFrame::help, [panel, after = std::move(afterwards)] {
        panel->sendHelpCommand("LOADNEWDOC");
        if (after) after();
    });
}
