// The tool box of the front panel: a list of what is needed too seldom for a button of its own.
#include "carriage/control/SewingView.h"
#include "core/text/text.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/FrontPanelView.h"
#include "ui/launchers.h"

#include <vector>

namespace frontPanel {

namespace {

constexpr std::pair<std::string_view, std::string_view> tools[] = {
    {"Flip Left to Right", "flip pattern horz"}, {"Flip Top to Bottom", "flip pattern vert"},
    {"Trace from the End", "trace from end"},    {"Start in the Middle", "align needle"},
    {"Adjust End Points", "adjust end points"},  {"Pattern Nocten", "clipping regions"},
    {"Release Carriage", "release carriage"},    {"Baste", "baste"}};

void openToolBox() {
    std::vector<std::string_view> names;
    for (const auto& [name, word] : tools) {
        const Command& command = *findCommand(word);
        if (!command.isOffered || command.isOffered()) names.push_back(name);
    }
    const std::string choice = Utils::showChoiceDialog(text::join(names, ","), "Tool Box");
    for (const auto& [name, word] : tools)
        if (name == choice) findCommand(word)->run();
}

void alignNeedle() {
    if (TsUtilities::confirmPlacementPerformed() == "Yes") TsUtilities::showFrontPanel("Align Needle.txt");
}

}  // namespace

void addToolBoxCommand(Commands& commands) {
    commands["tool box"] = {openToolBox};
    commands["align needle"] = {alignNeedle};
    commands["clipping regions"] = {
        .run = [] { frontPanelView::shown().startPatternNocten(); },
        .isOffered = [] { return frontPanelView::shown().offersPatternNocten(); }};
    commands["baste"] = {.run = [] { screens.basteBox(); },
                         .isOffered = [] { return screens.hasBasteBox && screens.hasBasteBox(); }};
}

}  // namespace frontPanel
