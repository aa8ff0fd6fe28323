// The four choices of the zone manager. Some jobs and some zonings leave no choice: what they need then holds
// in place of what the quilter asked for, for as long as they last.
#pragma once

#include <string_view>

namespace zonePreferences {

enum class Preference { flow, startPosition, placement, endPointPrompt };

/// The order of sewing where there is no choice, for a job that begins. The marks in the quilt are made by
/// it, so a project keeps the start position that it has.
void settleOrder();
/// Holds all settings to what the job and its zones allow.
void refreshPreferences();
/// On to its next value, which is stored.
void change(Preference preference);

struct Look {
    std::string_view picture, caption;
    bool isForced = false;
};
Look lookOf(Preference preference);

}  // namespace zonePreferences
