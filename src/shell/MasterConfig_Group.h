// A brand group of the product configuration: sewing machines that share the name under which their updates
// are found. Only MasterConfig uses it.
#pragma once

#include <string>
#include <string_view>

struct MasterConfig_Group {
    std::string groupName;  // "DEFAULT" for one that every machine belongs to
    std::string brandAlias;
    // Joined by ",". A group without folders takes every machine, too.
    std::string MemberFolders;
    std::string memberModels;

    /// The group's element with the lists that it may refer to behind it.
    void toObject(std::string_view text);

    /// Whether a machine belongs to it, by the extension of its folder.
    bool isThisMyGroup(std::string_view folder) const;
};
