/*
 * Translates a shape's name into a kind and a number of sides, and keeps the name with two flags
 * as tagged text among the preferences. Kind and count are looked up from the name at each call,
 * so they cannot disagree with it. The range of sides is checked where text is read, while save()
 * writes the settings as they stand.
 */
#include "placement/polygon/PolygonSettings.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>

namespace {

using Shape = PolygonSettings::Shape;

constexpr int sidesOfCircle = 100;

struct NamedShape {
    std::string_view name;
    Shape shape;
    int sides;
};

// The result's name may view the caller's text and must not outlive it; the callers here take just
// the kind or the count.
NamedShape shapeNamed(std::string_view name) {
    static constexpr NamedShape shapes[] = {{"box", Shape::box, 4},
                                            {"right triangle", Shape::rightTriangle, 3},
                                            {"circle", Shape::regular, sidesOfCircle},
                                            {"star", Shape::star, 10},
                                            {"on point", Shape::onPoint, 4},
                                            {"corner", Shape::corner, 6}};
    for (const NamedShape& shape : shapes)
        if (text::equalIgnoringCase(shape.name, name)) return shape;
    // Text outside the table counts as a number: "8" gives a regular polygon of 8 sides, a
    // negative number gives 0.
    return {name, Shape::regular, std::max<int>(0, numbers::toInt16(numbers::toDouble(name)))};
}

std::string pathOf(std::string_view name) {
    return Defines::installed(R"(supt\Preferences\)").append(name);
}

}  // namespace

Shape PolygonSettings::shape() const {
    return shapeNamed(borderSides).shape;
}

int PolygonSettings::borderSidesNum() const {
    return shapeNamed(borderSides).sides;
}

std::string PolygonSettings::toString() const {
    return text::join({xmiUtils::makeTag(borderSides, "SIDES"),
                       xmiUtils::makeTag(Utils::formatOnOff(innerCircleFlag), "CIRCLEFLAG"),
                       xmiUtils::makeTag(Utils::formatOnOff(flatBaseFlag), "BASEFLAG")},
                      text::lineEnd);
}

PolygonSettings PolygonSettings::toObject(std::string_view text) {
    PolygonSettings settings{xmiUtils::getTag(text, "SIDES"),
                             Utils::isOn(xmiUtils::getTag(text, "CIRCLEFLAG")),
                             Utils::isOn(xmiUtils::getTag(text, "BASEFLAG"))};
    const int sides = settings.borderSidesNum();
    // A circle passes with its exactly 100 sides, while 2 or 101 becomes the box. The flags keep
    // what was read.
    if (sides < 3 || sides > sidesOfCircle) settings.borderSides = "Box";
    return settings;
}

PolygonSettings PolygonSettings::read(std::string_view name) {
    const std::string text = fileManager::readTextFile(pathOf(name));
    if (!text.empty()) return toObject(text);
    PolygonSettings defaults{"Box", true, true};
    // The defaults are returned whether or not they could be written.
    defaults.save(name);
    return defaults;
}

bool PolygonSettings::save(std::string_view name) const {
    return fileManager::writeTextFile(pathOf(name), toString());
}
