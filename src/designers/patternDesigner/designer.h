// The pattern designer apart from its controls: which of its five uses is chosen, and how every command ends.
// The screen shows what stands here and in designers/editing/editing.h.
#pragma once

#include "geometry/curves/Segment.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace patternDesigner {

enum class Page { draw, edit, hangMirrors, adjustMirrors, quickNeZ };
enum class EditTool { select, size, move, flip, rotate, transform };
enum class Generator { none = -1, flakes, polygons, hilberts, bowditches, spirals, polyMirrors, matrix };

struct State {
    Page page = Page::draw;
    EditTool editTool = EditTool::select;
    Generator generator = Generator::none;

    std::string fileName;         // as the title shows it
    std::string lastPatternFile;  // that was opened or saved since the designer opened

    // What can always be had again, and so is no work that could be lost.
    std::vector<Segment> bottomGuide;    // the built-in one that was put into the bottom layer
    std::vector<Segment> savedTemplate;  // the lines and mirrors of the template saved last

    // They hold from one opening to the next.
    bool CorvSafeAreaFlag = false;  // the safe area is shown

    bool openAsIs = false;  // the pattern that is being opened keeps its place and size
};
inline State state;

/// Runs a command. Then the design is an undo step, if it has changed, and is drawn anew.
void perform(const std::function<void()>& command);
/// The same as the handler of a button.
std::function<void()> performing(std::function<void()> command);

/// At every opening: the switches as they are at first, and the pattern of the mailbox or the last session.
void initDesigner();

// The five uses. Each turns to its page.
void setSketchMode();
void setEditMode();
void setDrawMirrorsMode();
void setEditMirrorsMode();
/// Begins with an empty top layer; the user may keep what was there in the bottom layer, or give up.
void setQuickNeZMode();
/// As a touch on its tab does.
void turnTo(Page page);
/// From sketching to editing, with the last segment selected, and back.
void toggleSketching();

/// The transform box is refused without a selection that it could hold.
void chooseEditTool(EditTool tool);
/// Curves are drawn in one piece.
void chooseLineType(int type);
/// Empties the design for it.
void selectQuickNeZ(Generator generator);
void runGenerator(Generator generator);

/// Brings the last point of the pattern onto the first, or to its height.
void snapEnds();
/// After its questions: the pattern itself is centred and sized to fill the picture.
void fitPattern();
void keepReflections();
void clearBottomLayer();

bool showsSafeArea();

/// In what the user reads lengths. What was opened has been scaled to fill the picture, so these are inches
/// only while the safe area is shown; else they are units of the design.
struct Measure {
    double units = 1;
    std::string_view name;
};
Measure measure();

struct Captions {
    std::string window;
    std::string size;  // "12 segments, 8 × 8 in"
};
Captions captions();

}  // namespace patternDesigner
