// Borders for tests, in an install folder of their own with a safe area of 42 by 12 inches.
#pragma once

#include "borders/design/BorderEditing.h"
#include "geometry/points/sewingValues.h"
#include "pattern/files/OlvendPattern.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

MATCHER_P2(IsAt, x, y, "") {
    *result_listener << "at " << arg.toString();
    return std::fabs(arg.x - x) < 0.005 && std::fabs(arg.y - y) < 0.005;
}

class BorderTest : public testing::Test {
  protected:
    BorderTest() {
        sewingValues::state = {};
        folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>HOOP</FRAMETYPE>");
        editing.begin();
    }

    static std::string shipped(const char* pattern) {
        return platform::programPath(
            house::sourceFolder() + QStringLiteral("/resources/Patterns/%1.kpf").arg(QLatin1String(pattern)));
    }
    std::string pattern(const std::string& name, std::string_view points) const {
        const std::string path = folder.add(name + ".kpf");
        OlvendPattern::savePointListAsKPF(path, points);
        return path;
    }
    /// Twice as long as high, with its ends a quarter of the height from the outer edge.
    std::string wave() const { return pattern("Wave", "0,1:1,0:3,4:5,4:7,0:8,1"); }
    /// An L with legs of half its size, and ends that suit the wave.
    std::string elbow() const { return pattern("Elbow", "1,8:0,6:4,5:4,4:0,0:5,4:6,0:8,1"); }

    void setType(BorderType type) {
        editing.change([type](BorderDesign& changed) { changed.setBorderType(type); }, "BORDERTYPE");
    }
    void setJoins(std::string_view letters) {
        for (int join = 0; join < std::ssize(letters); ++join)
            editing.setJoin(static_cast<BorderDesign::Join>(join), letters[join]);
    }
    const BorderLayout::Part& part(int index) const { return border.layout().parts.at(index); }

    TemporaryInstallFolder folder;
    BorderObj border;
    BorderEditing editing{border};
};
