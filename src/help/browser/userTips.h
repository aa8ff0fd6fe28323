// The tips that quilters write for themselves. Each is a local document of one page.
#pragma once

#include <string>
#include <vector>

namespace userTips {

struct Tip {
    std::string title, content;
    std::string link, url;  // a web site's name and its address; both or none
};

/// By title, without their content.
std::vector<Tip> all();

/// False when it is not complete, its title is taken or it could not be written. The user has been told then.
bool save(const Tip& tip);

}  // namespace userTips
