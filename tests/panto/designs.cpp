/*
 * Puts the global settings into a known state for the pantograph tests and turns the program's
 * output back into something comparable. sewnPath() makes zones from the design in the shared
 * holder and joins their points, while shows() checks a picture against lines in both directions.
 */
#include "panto/designs.h"

#include "machines/quiltingFrame.h"
#include "pattern/plot/preferences.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <QColor>

PantoTest::PantoTest() {
    folder.add(R"(supt\auxfiles\empty.txt)");
    quiltingFrame::storeType("SCROLL");
    sewingValues::state = {};
    sewingValues::state.sewThru = false;
    preferences::state = {};
    preferences::state.pantoGridPref = false;
    ZoneMargins::state = {.current = {1, 1}};
    ZoneSettings::state = {};
    ZoneSettings::state.sewMode = "LEFTTORIGHT";
}

Points sewnPath() {
    const QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    ZoningParms::init();
    EXPECT_EQ(holder.makeZones(sewingValues::state.safeAreaWidth), "OK");
    const zoneQuilt& zones = zoneQuilt::shared();
    Points path;
    for (int row = 0; row < zones.getZoneRowCount(); ++row) {
        const DesignBox box = zones.zone({row, 0}).box;
        // Points are relative to their zone, so its corner is added; breaks pass unchanged.
        for (const MyPoint point : holder.getZoneData({row, 0}))
            path.push_back(isPlace(point) ? MyPoint{point.x + box.lft, point.y + box.top} : breakPoint);
        // Keeps linesOf() from joining the end of one row to the start of the next.
        path.push_back(breakPoint);
    }
    return path;
}

testing::AssertionResult shows(const platform::Picture& picture, const Lines& lines) {
    const QImage image = picture.image();
    // Only strong colours count; grey, black and white have no saturation.
    const auto isInk = [&image](QPoint pixel) {
        return image.valid(pixel) && image.pixelColor(pixel).hsvSaturation() > 100;
    };
    const double pixelSize = picture.scale().width / picture.pixelWidth();
    for (const PlotLine& line : lines) {
        const QPoint middle = picture.toPixel((line.x1 + line.x2) / 2, (line.y1 + line.y2) / 2);
        bool isDrawn = line.length() < 3 * pixelSize;
        // Searches the 5 by 5 pixels around the middle of the line: near = 7 looks at (0, -1).
        // Lines under three pixels are let through.
        for (int near = 0; near < 25; ++near)
            isDrawn = isDrawn || isInk(middle + QPoint(near % 5 - 2, near / 5 - 2));
        if (!isDrawn) return testing::AssertionFailure() << "not drawn: " << line.start().toString();
    }
    // Samples every fifth pixel row inside a border of three.
    for (int y = 3; y < image.height() - 3; y += 5) {
        for (int x = 3; x < image.width() - 3; ++x) {
            const MyPoint place{static_cast<float>(picture.fromPixelX(x)),
                                static_cast<float>(picture.fromPixelY(y))};
            if (isInk({x, y}) && distanceTo(lines, place) > 3 * pixelSize)
                return testing::AssertionFailure() << "only drawn: " << place.toString();
        }
    }
    return testing::AssertionSuccess();
}
