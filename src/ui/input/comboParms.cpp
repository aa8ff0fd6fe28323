#include "ui/input/comboParms.h"

#include "core/text/text.h"

namespace Defines {

void setComboParms(std::string_view items, std::string_view position, int style, std::string_view title,
                   std::string_view helpEntry) {
    // Replaces all five values at once, so nothing from the list before remains, not even its help
    // entry.
    comboParms = {text::replaceAll(items, "##TELLUX##", "Tellux"), std::string(position), style,
                  std::string(title), std::string(helpEntry)};
}

}  // namespace Defines
