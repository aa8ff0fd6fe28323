// The scripts of the selected sewing machine, by name. Their text stays in memory, where the script runner
// may put another in its place. The engine asks for several with every stitch: most of them the machine
// lacks.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace machineScripts {

struct Script {
    std::string text;                // as it stands in the file: elements "<0>" to "<n>"
    std::vector<std::string> lines;  // up to the first missing number
};

struct State {
    std::optional<std::string> modelText;  // read at first use
    std::string commonText;
    std::map<std::string, std::shared_ptr<const Script>, std::less<>> found;  // null: there is none
};
inline State state;

/// The machine's own script, else the one common to all machines; null where there is none or a blank one.
std::shared_ptr<const Script> find(std::string_view name);

/// The text of the machine's own scripts.
const std::string& getText();
void setText(std::string text);

/// Takes all scripts from their files again.
void readFiles();

}  // namespace machineScripts
