// Which buttons the program's users press. Screens report every press here; what is recorded, and whether
// anything is, says "supt\auxfiles\analytics\Map\AnalyticsMap.txt". The program ships with it switched off.
//
//     Analytics::add("PRINT:map");
//     std::string parameters;
//     if (Analytics::state.analyticsOn) parameters = Analytics::parameter("PATTERN", name);
//     Analytics::add("BREVANT:sew", parameters);
//
// The recorded events wait in files of their own until the analytics service has taken them.
#pragma once

#include "core/records/StringBuilder.h"
#include "online/analytics/AnalyticsMap.h"

#include <string>
#include <string_view>

namespace Analytics {

struct State {
    bool analyticsOn = false;
    bool logButtonNames = false;  // collects the names of the events instead of recording them

    AnalyticsMap map;
    std::string eventLines;  // of the current file
    int lineCount = 0;
    int chunkCounter = 0;  // the number of that file
    StringBuilder buttonNames;
    std::string userId;       // of this installation
    std::string headerText;   // made at the first request
    std::string lastOffered;  // the file that the service was last asked to take, and did not
    bool isUploading = false;
};
inline State state;

/// Start-up does this once.
void initAnalytics();

/// Records an event: a screen's key, ":" and the name of the button.
void add(std::string_view eventName, std::string_view parameters = {});

/// A parameter of an event: any name and value, such as that of a pattern.
std::string parameter(std::string_view name, std::string_view value);

/// Sends one waiting file, if the program is online. The home screen does this as soon as it is, and each
/// time a screen has closed.
void uploadLater();

/// The same for the development console, which waits for the reply and shows it. `fileSpec` can name a file
/// and its content, joined by "::".
std::string uploadJSON(std::string_view fileSpec = {});

// For the development console, too

void showButtonNames();
/// What the program runs on, as JSON.
const std::string& makeHeader();
/// All waiting events as a JSON array; empty when there are none.
std::string makeJSONall();
/// Asks whether to record.
void analyticsEnable();
std::string analyticsFolder();

}  // namespace Analytics
