// What a person has set to their liking: colours and small habits of the designers and of the sewing screen.
// The preferences screen changes them; whoever draws or loads something reads them here.
#pragma once

#include <string>
#include <string_view>

namespace preferences {

/// A colour with red in the low byte.
constexpr int rgb(int red, int green, int blue) {
    return red | green << 8 | blue << 16;
}

struct State {
    // Quilt layout
    int patternLineColor = rgb(43, 122, 168);  // the blue of the stitches on all other screens
    int selectedBlockColor = rgb(230, 230, 230);
    int activeBlockColor = rgb(240, 240, 255);
    bool rowWrapFlag = false;  // what leaves the quilt on one side comes in again on the other

    // Pattern designer
    int gridColor = rgb(230, 230, 255);
    int vertexColor = rgb(222, 0, 0);
    int handleColor = rgb(0, 0, 222);
    int mirrorColor = rgb(0, 160, 0);
    int lineWidth = 1;                   // 1 to 3
    std::string handleScale = "Medium";  // "Small", "Medium" or "Large"
    bool autoContinuous = true;          // a new line starts at the end of the last one

    // Pantographs and prints
    bool pantoGridPref = true;
    int prexLINECOLOR = rgb(64, 64, 64);

    // Sewing
    bool plotGridFlag = false;     // a grid on the safe area
    bool REMOVEFRAGMENTS = false;  // pieces that clipping leaves over are dropped
    float GAPTOL = 0.2F;           // shorter jumps are closed, in inches

    // Until the program ends
    bool markNextZoneToolOn = true;
    bool zoneMarkingHintsOn = true;
};
inline State state;

/// Reads them, and fills in what the lower floors keep of them.
void read();
/// The same after a change. False when they could not be written; then they hold for this run.
bool save();

// Colours that follow from others
int activeSelectedBlockColor();
int triangleMarkColor();

}  // namespace preferences
