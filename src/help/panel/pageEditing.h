// The commands with which authors change the open document. Each change is written into the working copy at
// once.
#pragma once

#include <span>
#include <string_view>

class HelpPanel;

namespace pageEditing {

/// Says why not, unless the title is empty.
bool canBeTitle(std::string_view title);

/// Takes over what has been typed on the panel. A title that no page has begins a new page at the end.
void commitEditControls(const HelpPanel& panel);

/// A command word with its items.
void run(std::span<const std::string_view> items, HelpPanel& panel);

}  // namespace pageEditing
