// What the next pop-up list shows and where it stands (see frmCombo.h).
#pragma once

#include <string>
#include <string_view>

namespace Defines {

struct ComboParms {
    std::string items;  // joined by ","; one of them "Pin" brings the pin button
    std::string position;
    int style = 1;
    std::string title;
    std::string helpEntry;
};
inline ComboParms comboParms;

/// `position` is "CENTERSCREEN", as is an empty one, or a place in a window: "right,middle," followed by
/// Utils::getFormGeometry(); across "left", "mid-left", "middle", "mid-right", "right", down "top",
/// "mid-top", "middle", "mid-bottom", "bottom". Without a window it is a place on the monitor.
/// In `style` 0 each item is "width:height:text:picture", in any other its text; pictures lie in "combos".
/// Behind a "|", `title` has a warning. `helpEntry` is "label,item,picture": an item that only shows a
/// picture.
void setComboParms(std::string_view items, std::string_view position, int style, std::string_view title,
                   std::string_view helpEntry = {});

}  // namespace Defines
