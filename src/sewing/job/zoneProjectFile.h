// A zone project, ".zpf": a zoned design as the sewing screen holds it, so that it can be put aside and taken
// up again, also in a safe area that has been measured anew. And the way to another zone of it.
#pragma once

#include <string>
#include <string_view>

namespace zoneProjectFile {

/// Without a path the quilter chooses one. False when nothing was written; he is told of a failure.
bool saveZoneProject(std::string path = {});
void zoneAutoSave();
/// Offers to save it under a name, and saves it by itself in any case.
void promptZoneProjectSave();

/// The project with its zone size, in inches as it was, in fractions of the safe area as it is now: above 1
/// for zones that do not fit any more. Empty for a text that is no project.
std::string evaluateZoneFile(std::string_view zoneText);
/// That of currentZone::state.projectText, or else a file that the quilter chooses; its first zone is placed.
/// It has the zones that it was sewn with, unless he agrees to others. False when he gave up or, after a
/// message, when it cannot be sewn.
bool readZoneProject();

/// Opens the zone manager and goes on with the zone that is chosen there.
void chooseZone();
/// The same after a warning, for a design that is being sewn.
void openZoneManager();

}  // namespace zoneProjectFile
