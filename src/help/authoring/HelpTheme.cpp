/*
 * Writes a theme as tagged text and reads such text back over the values that the theme already
 * holds. Each label has a block of its own, and the same tag names serve both directions, so a tag
 * has to be changed in the writer and the reader together. Numbers and flags go through small
 * helpers that leave a value alone when its tag gives nothing usable.
 */
#include "help/authoring/HelpTheme.h"

#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"

#include <algorithm>

using xmiUtils::makeTag;
using xmiUtils::viewTag;

namespace {

// Indexed by HelpTheme::Role, so the order must match that enum. Otherwise a label would be stored
// under another one's name.
constexpr std::string_view sections[] = {"TITLE", "TEXT1", "TEXT2", "LINK"};

std::string number(int value, std::string_view tag) {
    return makeTag(numbers::toText(value), tag);
}

std::string flag(bool value, std::string_view tag) {
    return makeTag(Utils::formatOnOff(value), tag);
}

// The type of the member picks the overload: numbers are checked before they are converted, while
// for a bool any text that is not empty counts.
void read(std::string_view text, std::string_view tag, int& value) {
    if (numbers::isNumber(viewTag(text, tag))) value = numbers::toInt(viewTag(text, tag));
}

void read(std::string_view text, std::string_view tag, bool& value) {
    if (!viewTag(text, tag).empty()) value = Utils::isOn(viewTag(text, tag));
}

std::string labelAttributesText(const HelpTheme::Label& label) {
    // The empty first entry puts a line break and indent before the first tag as well. The border
    // and back style are bools passed as int, so they are written as 1 or 0, unlike the two font
    // flags.
    const std::vector<std::string> lines{"",
                                         makeTag(label.fontName, "FONTNAME"),
                                         number(label.fontSize, "FONTSIZE"),
                                         flag(label.isBold, "FONTBOLD"),
                                         flag(label.isItalic, "FONTITALIC"),
                                         number(label.backColor, "BACKCOLOR"),
                                         number(label.foreColor, "FORECOLOR"),
                                         number(label.alignment, "ALIGNMENT"),
                                         number(label.hasBorder, "BORDERSTYLE"),
                                         number(label.isOpaque, "BACKSTYLE")};
    return text::join(lines, "\r\n  ") + "\r\n";
}

void applyLabelAttributes(std::string_view text, HelpTheme::Label& label) {
    if (!viewTag(text, "FONTNAME").empty()) label.fontName = viewTag(text, "FONTNAME");
    read(text, "FONTSIZE", label.fontSize);
    read(text, "FONTBOLD", label.isBold);
    read(text, "FONTITALIC", label.isItalic);
    read(text, "BACKCOLOR", label.backColor);
    read(text, "FORECOLOR", label.foreColor);
    read(text, "ALIGNMENT", label.alignment);
    read(text, "BORDERSTYLE", label.hasBorder);
    read(text, "BACKSTYLE", label.isOpaque);
    // Applied after reading, whether or not the text had these tags: a size of 500 becomes 200, a
    // size of 0 becomes 1, and an alignment of 3 becomes 2.
    label.fontSize = std::clamp(label.fontSize, 1, 200);
    label.alignment = std::clamp(label.alignment, 0, 2);
}

}  // namespace

std::string HelpTheme::buildThemeText() const {
    std::vector<std::string> lines{number(mainColor, "MAINCOLOR"), flag(showsMainImage, "MAINIMAGEVISIBLE"),
                                   makeTag(mainImage, "MAINIMAGE"), "",
                                   number(imageFrameColor, "IMAGEFRAMECOLOR")};
    for (std::size_t role = 0; role < labels.size(); ++role)
        lines.insert(lines.end(), {"", makeTag(labelAttributesText(labels[role]), sections[role])});
    return text::join(lines, text::lineEnd);
}

void HelpTheme::applyThemeText(std::string_view text) {
    // Needed because mainImage below is assigned without a check, so an empty text would otherwise
    // still touch it.
    if (text.empty()) return;
    read(text, "MAINCOLOR", mainColor);
    read(text, "MAINIMAGEVISIBLE", showsMainImage);
    read(text, "IMAGEFRAMECOLOR", imageFrameColor);
    mainImage = helpFolders::lastPart(viewTag(text, "MAINIMAGE"));
    for (int role = title; role <= link; ++role) {
        applyLabelAttributes(viewTag(text, sections[role]), labels[role]);
        // Must follow the reading of the attributes. The two text labels become opaque whatever
        // was read, while the title and the link keep their value.
        labels[role].isOpaque |= !canBeTransparent(role);
    }
}
