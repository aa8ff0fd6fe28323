/*
 * Turns the font name, size and alignment of a definition, all given as text, into Qt's own types.
 */
#include "ui/messages/textFont.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <QStringList>

#include <algorithm>

namespace {

constexpr int smallestText = 18;
constexpr int largestText = 48;

}  // namespace

QFont textFont(QFont designed, std::string_view fontName, std::string_view fontSize) {
    // Every other name stands for the program's own font.
    if (text::equalIgnoringCase(fontName, "Courier New")) {
        // The second family is used where the first is not installed.
        designed.setFamilies({QStringLiteral("Courier New"), QStringLiteral("DejaVu Sans Mono")});
        designed.setStyleHint(QFont::TypeWriter);
    }
    // Points become pixels at 96 to the inch, then are held within the limits: "18" gives 24, "9"
    // gives 12 and is raised to 18, "40" comes to over 53 and is cut to 48.
    const int pixels = numbers::toInt32(numbers::toDouble(fontSize) * 96 / 72);
    designed.setPixelSize(std::clamp(pixels, smallestText, largestText));
    return designed;
}

Qt::Alignment textAlignment(std::string_view justify) {
    switch (numbers::toInt(justify)) {
        case 1:
            return Qt::AlignRight;
        case 2:
            return Qt::AlignHCenter;
        default:
            return Qt::AlignLeft;
    }
}
