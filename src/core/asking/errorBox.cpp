#include "core/asking/errorBox.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <array>

namespace Utils {

std::string showErrorBox(std::string_view title, const RunTimeError& error) {
    const std::array lines{"Error Number: " + numbers::toText(error.number),
                           "Description: " + error.description, "Source: " + error.source};
    const std::string fullTitle = std::string(title) + " Error";
    return TsUtilities::tsMessageBox(std::string(text::trim(fullTitle)), text::join(lines, text::lineEnd),
                                     "OK");
}

}  // namespace Utils
