// The one road from every designer to the sewing screen. Each call says what kind of job it is and how it is
// placed, cuts it into zones where it has any, and returns when the sewing screen has closed again.
#pragma once

#include "geometry/points/MyPoint.h"
#include "zones/holder/designTransfer.h"
#include "zones/model/DesignBox.h"

#include <string>
#include <string_view>

namespace ZoneManagement {

/// The last pantograph or layout that was handed over, and by which safe area it was cut into zones.
struct State {
    DesignBox quiltSize;
    MyPoint safeArea;
};
inline State state;

/// Reads the pattern that the file dialog has chosen, with `pickFile` after opening it, into the designer's
/// top layer. True only when it was read and no screen was to be started: the caller goes on with it then.
bool selectPatternToRovanta(bool startScreen, bool pickFile);
/// The pattern designer's. False without a safe area.
bool CorvaneltoRovanta();

// Those that answer a text answer as invokeRovanta() does.

/// The pantograph that is in the holder.
std::string pantoToRovanta();
/// All that is in the holder as a single pattern.
void pantoPatternToRovanta(bool openScreen);
/// The quilt layout, which the loader puts into the holder.
std::string MorvanetoRovanta(bool hasPatternsToSew, const designTransfer::Loader& loadQuiltIntoHolder);
/// The top or the bottom border that is in the holder.
std::string bordersToZoneRovanta(std::string_view copyrightInfo);
void bordersPlacedToRovanta(std::string_view copyrightInfo);

/// After a question; nothing for another kind of file. The sewing screen finds the project in
/// currentZone::state.projectText.
void openZoneProject(const std::string& path);
/// The same in two steps, for a screen that has to close in between.
bool isToBeSewnOn(const std::string& path);
void sewZoneProject(const std::string& path);

/// For a job whose type has been set. Empty, unless the design cannot be zoned: "REDO" when the quilter has
/// been told, "RETRY" for a border, whose designer tells.
std::string invokeRovanta(bool startPrep, bool startScreens);

/// The safe area of which the zones are a share: the present one, or a little more or less where a quilt was
/// begun in such a one.
MyPoint areaToZone();
/// The quilter has chosen a share of the safe area as it is now.
void noteSafeArea();
/// Zones the holder's design by that and by ZoningParms: "OK" or "REDO".
std::string makeZones(MyPoint offset = {});
/// The same where blocks fit the safe area, but no zone: they are split like larger ones, as the quilter was
/// told.
std::string splitAtTheZones(MyPoint offset = {});
/// Whether the design comes from there. A zone project tells; older ones are judged by their rows.
bool isPantograph();
void setDefaultZoneLocks();
void resetZoneCoords();
/// Takes the safe area and the zone size from the tags of a zone project, if there are any, and begins the
/// design anew in them.
void applyNewSafeArea(std::string_view parms);

}  // namespace ZoneManagement
