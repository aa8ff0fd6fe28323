// The look of a help page as the theme editor keeps it in a file. Colours have red in the low byte; those of
// the system are negative.
#pragma once

#include <array>
#include <string>
#include <string_view>

struct HelpTheme {
    struct Label {
        std::string fontName = "Open Sans";
        int fontSize = 14;  // points
        bool isBold = false, isItalic = false;
        int backColor = 0xFFFFFF, foreColor = 0x606060;
        int alignment = 0;  // left, right, centre
        bool hasBorder = false, isOpaque = true;
        bool operator==(const Label&) const = default;
    };
    enum Role { title, text1, text2, link };

    int mainColor = 0xEDE8DC, imageFrameColor = 0xFFFFFF;
    bool showsMainImage = false;
    std::string mainImage;  // a file's name
    std::array<Label, 4> labels;

    bool operator==(const HelpTheme&) const = default;

    static bool canBeTransparent(int role) { return role == title || role == link; }

    std::string buildThemeText() const;

    /// What is missing or no number stays as it is.
    void applyThemeText(std::string_view text);
};
