#include "support/house.h"

#include <algorithm>
#include <deque>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <map>
#include <set>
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

/// The folders from the ground up, as the build links them.
std::vector<std::string> readFolders() {
    std::ifstream file((house::sourceFolder() + QStringLiteral("/CMakeLists.txt")).toStdString());
    for (std::string word; file >> word;) {
        if (word != "set(MORVANE_FOLDERS") continue;
        std::vector<std::string> folders;
        while (file >> word && !word.ends_with(')'))
            folders.push_back(word);
        folders.push_back(word.substr(0, word.size() - 1));
        return folders;
    }
    return {};
}

/// How high a file stands. It may include what stands as high or lower.
std::ptrdiff_t floorOf(const std::string& file) {
    static const std::vector<std::string> folders = readFolders();
    return std::find(folders.begin(), folders.end(), file.substr(0, file.find('/'))) - folders.begin();
}

/// The starting programs and what they are wired with.
bool isProgram(const std::string& file) {
    return file.starts_with("shell/") || file.starts_with("restart/") || file == "main.cpp";
}

/// A screen, or what stands in a folder "screen" or "placementScreen": the parts of a large one, and
/// procedures that open screens.
bool isScreen(const std::string& file) {
    return file.find("/frm") != std::string::npos || file.find("creen/") != std::string::npos;
}

/// ui/ and shell/ hold no engines.
bool mayKnowScreens(const std::string& file) {
    return isScreen(file) || file.starts_with("ui/") || isProgram(file);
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

/// "carriage/link" for all that lies in it or below it. The platform layer and the controls are one room
/// each.
std::string roomOf(const std::string& file) {
    const std::size_t topic = file.find('/');
    const std::size_t room = file.find('/', topic + 1);
    const bool isOneRoom = file.starts_with("platform/") || file.starts_with("ui/");
    return file.substr(0, isOneRoom || room == std::string::npos ? topic : room);
}

/// For each room the rooms that its engines include, with one of the includes that lead there.
using Doors = std::map<std::string, std::map<std::string, std::string>>;

Doors doorsOf(const Includes& includes) {
    Doors doors;
    for (const auto& [file, included] : includes) {
        if (isScreen(file) || isProgram(file)) continue;
        for (const std::string& other : included)
            if (includes.contains(other) && roomOf(other) != roomOf(file))
                doors[roomOf(file)].emplace(roomOf(other), file + " includes " + other);
    }
    return doors;
}

/// The includes on the shortest way from `room` back to it; none when there is no such way.
std::set<std::string> circleThrough(const std::string& room, const Doors& doors) {
    std::map<std::string, std::set<std::string>> wayTo;
    for (std::deque<std::string> next{room}; !next.empty(); next.pop_front()) {
        const auto from = doors.find(next.front());
        if (from == doors.end()) continue;
        for (const auto& [other, include] : from->second) {
            std::set<std::string> way = wayTo[from->first];
            way.insert(include);
            if (other == room) return way;
            if (wayTo.emplace(other, way).second) next.push_back(other);
        }
    }
    return {};
}

std::set<std::string> circlesBetweenRooms(const Includes& includes) {
    const Doors doors = doorsOf(includes);
    std::set<std::string> circles;
    for (const auto& [room, others] : doors) {
        std::string circle;
        for (const std::string& include : circleThrough(room, doors))
            circle += include + "\n";
        if (!circle.empty()) circles.insert(circle);
    }
    return circles;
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

TEST(Includes, formNoCircleBetweenTheEnginesOfRooms) {
    for (const std::string& circle : circlesBetweenRooms(readIncludes()))
        ADD_FAILURE() << "These includes close a circle of rooms:\n" << circle;
}

TEST(Includes, showACircleOfRoomsThatRunsThroughASourceFile) {
    Includes includes = {{"zones/holder/rows.h", {}},
                         {"zones/holder/rows.cpp", {"zones/model/zone.h"}},
                         {"zones/model/zone.h", {}},
                         {"zones/model/frmZones.cpp", {"zones/holder/rows.h"}}};
    EXPECT_THAT(circlesBetweenRooms(includes), testing::IsEmpty());
    includes["zones/model/zone.cpp"] = {"zones/holder/rows.h"};
    EXPECT_THAT(circlesBetweenRooms(includes),
                testing::ElementsAre("zones/holder/rows.cpp includes zones/model/zone.h\n"
                                     "zones/model/zone.cpp includes zones/holder/rows.h\n"));
}
