#include "core/globalParmHolder.h"

#include "core/xmiUtils.h"

#include <utility>

namespace globalParmHolder {

void addVar(std::string_view name, std::string_view value) {
    std::string changed = xmiUtils::replaceTagValue(store, value, name);
    // Empty when there is no such name yet.
    store = changed.empty() ? store + xmiUtils::makeTag(value, name) : std::move(changed);
}

std::string getVar(std::string_view name) {
    return xmiUtils::getTag(store, name);
}

}  // namespace globalParmHolder
