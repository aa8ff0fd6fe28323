#include "shell/MasterConfig_Group.h"

#include "core/records/xmiUtils.h"

void MasterConfig_Group::toObject(std::string_view text) {
    groupName = xmiUtils::getTag(text, "NAME");
    brandAlias = xmiUtils::getTag(text, "BRANDALIAS");
    // Both hold the name of the element with the list, so that groups can share one.
    MemberFolders = xmiUtils::getTag(text, xmiUtils::viewTag(text, "MEMBERFOLDERS"));
    memberModels = xmiUtils::getTag(text, xmiUtils::viewTag(text, "MEMBERMODELS"));
}

bool MasterConfig_Group::isThisMyGroup(std::string_view folder) const {
    if (groupName == "DEFAULT" || MemberFolders.empty()) return true;
    return ("," + MemberFolders + ",").find("," + std::string(folder) + ",") != std::string::npos;
}
