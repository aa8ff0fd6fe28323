/*
 * Keeps all values in one tagged text, where addVar sets the element of a name and getVar picks it
 * out.
 */
#include "core/program/globalParmHolder.h"

#include "core/records/xmiUtils.h"

namespace globalParmHolder {

void addVar(std::string_view name, std::string_view value) {
    store = xmiUtils::setTagValue(store, value, name);
}

std::string getVar(std::string_view name) {
    return xmiUtils::getTag(store, name);
}

}  // namespace globalParmHolder
