// What the tests of the pattern analysis and of the placement box share.
#pragma once

#include "core/files/Defines.h"
#include "core/program/developerSettings.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "pattern/metadata/MetaData.h"
#include "placement/box/placementBox.h"
#include "platform/files.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QFile>

#include <gtest/gtest.h>

namespace placing {

using Points = std::vector<MyPoint>;

inline Points pointsOf(std::string_view list) {
    return PointListUtils::pointListToArray(list);
}

/// Whether the points are those of a list, to 0.01.
inline testing::AssertionResult lieAt(const Points& points, std::string_view list) {
    // Compares by distance, not by coordinate: an offset of 0.007 in both x and y is 0.0099 and
    // passes, 0.008 in both is 0.0113 and fails. Lists of different lengths are unequal too.
    const auto isNear = [](MyPoint a, MyPoint b) { return MyMath::distancePoints(a, b) <= 0.01; };
    if (std::ranges::equal(points, pointsOf(list), isNear)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << PointListUtils::pointArrayToList(points) << " is not " << list;
}

inline QString shippedPatterns() {
    return house::sourceFolder() + QStringLiteral("/resources/Patterns/");
}

class Placing : public testing::Test {
  protected:
    Placing() { reset(); }
    ~Placing() override { reset(); }

    // Runs in the constructor's body, after folder, messages and box have been made, and in the
    // destructor's body, before they go. So no test inherits the pattern or settings that another
    // one left in these globals.
    static void reset() {
        sewingValues::state = {};
        patternToPlace::state = {};
        MetaData::state = {};
        developerSettings::state = {};
    }

    /// Copies a shipped pattern into the install folder and selects it.
    std::string select(const QString& name) const {
        QFile file(shippedPatterns() + name);
        // ASSERT_TRUE would not compile in a function that returns a value, so after a failed open
        // the test is marked failed but goes on.
        EXPECT_TRUE(file.open(QIODevice::ReadOnly));
        return patternToPlace::state.selectedPatternFile =
                   folder.add(R"(Patterns\chosen.kpf)", file.readAll().toStdString());
    }

    /// As a designer hands its pattern over.
    bool load(std::string_view list) {
        patternToPlace::state.selectedPatternFile =
            folder.add(R"(Plugins\Brevant\tmpBrevant.txt)", std::string(list) + "\r\n");
        return box.readPattern(false, true);
    }

    void start(const char* method, const char* fill) {
        box.initPlacement(method, fill, 42, 12);
        box.setPlacementNode(0, method);
        box.setPrenloCorner(false);
    }

    // Method and fill come from the box's own members, not from the strings given to start(), so a
    // change of either in between is followed.
    bool bring(MyPoint touched, MyPoint carriage) {
        return box.moveCorner({touched, 0.25F, carriage}, box.placementMethod, box.fillMethod);
    }

    Points placedEnds() const {
        const Points placed = box.getPlacedData();
        // front() and back() need at least one point; a single point is returned twice.
        return placed.empty() ? placed : Points{placed.front(), placed.back()};
    }

    // Declared before box, so it exists when box is constructed and is removed only after box is
    // gone.
    TemporaryInstallFolder folder{{R"(supt\auxfiles\brevant.txt)", ""}};
    ScriptedAnswers messages;
    placementBox box;
};

}  // namespace placing
