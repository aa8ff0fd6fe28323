#include "support/house.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace {

using Includes = std::map<std::string, std::vector<std::string>>;  // "core/text.cpp": "core/text/text.h", ...

Includes readIncludes() {
    const std::filesystem::path source = (house::sourceFolder() + QStringLiteral("/src")).toStdString();
    constexpr std::string_view include = "#include \"";
    Includes result;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source)) {
        const std::string extension = entry.path().extension().string();
        if (extension != ".h" && extension != ".cpp") continue;
        std::vector<std::string>& found = result[entry.path().lexically_relative(source).generic_string()];
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);)
            if (line.starts_with(include))
                found.push_back(line.substr(include.size(), line.rfind('"') - include.size()));
    }
    return result;
}

constexpr int topics = 10;
constexpr int programs = 20;

/// How high a file stands. It may include what stands as high or lower.
int floorOf(const std::string& file) {
    static const std::vector<std::string> floors = {"platform", "core", "geometry", "ui", "pattern"};
    const std::string folder = file.substr(0, file.find('/'));
    const auto floor = std::find(floors.begin(), floors.end(), folder);
    if (floor != floors.end()) return static_cast<int>(floor - floors.begin());
    const bool isProgram = folder == "shell" || folder == "restart" || folder == "main.cpp";
    return isProgram ? programs : topics;
}

bool isScreen(const std::string& file) {
    return file.find("/frm") != std::string::npos;
}

/// ui/ and shell/ hold no engines.
bool mayKnowScreens(const std::string& file) {
    return isScreen(file) || file.starts_with("ui/") || floorOf(file) == programs;
}

/// Follows the includes from `file`; a way that leads back to a file it came through goes into `circles`.
void follow(const std::string& file, const Includes& includes, std::vector<std::string>& way,
            std::map<std::string, bool>& isDone, std::vector<std::string>& circles) {
    const auto start = std::find(way.begin(), way.end(), file);
    if (start != way.end()) {
        std::string circle;
        for (auto step = start; step != way.end(); ++step)
            circle += *step + " > ";
        circles.push_back(circle + file);
        return;
    }
    const auto found = includes.find(file);
    if (found == includes.end() || isDone[file]) return;
    way.push_back(file);
    for (const std::string& next : found->second)
        follow(next, includes, way, isDone, circles);
    way.pop_back();
    isDone[file] = true;
}

}  // namespace

TEST(Includes, runDownwardsAndOnlyScreensKnowScreens) {
    std::vector<std::string> faults;
    const Includes includes = readIncludes();
    EXPECT_FALSE(includes.empty());
    for (const auto& [file, included] : includes) {
        for (const std::string& other : included) {
            if (!includes.contains(other) && !other.starts_with("moc_"))
                faults.push_back(file + " includes " + other + ": write the path from src/");
            else if (floorOf(other) > floorOf(file))
                faults.push_back(file + " includes " + other + ", which stands above it");
            else if (isScreen(other) && !mayKnowScreens(file))
                faults.push_back(file + " includes " + other + ", but only screens may know screens");
        }
    }
    EXPECT_THAT(faults, testing::IsEmpty());
}

TEST(Includes, leadNoFileBackToItself) {
    const Includes includes = readIncludes();
    std::vector<std::string> way, circles;
    std::map<std::string, bool> isDone;
    for (const auto& [file, included] : includes)
        follow(file, includes, way, isDone, circles);
    EXPECT_THAT(circles, testing::IsEmpty());
}
