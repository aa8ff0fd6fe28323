/*
 * Gives the pattern designer's buttons their tool tips, from tables that pair a button's short
 * word with a sentence about it. A table is built afresh on request and handed straight to
 * explain() with the widget concerned, so nothing is kept here between calls. Pages have separate
 * tables because the same word can need another explanation: Delete removes segments on one page
 * and mirrors on another. explainPage() has to run before explainBar(), which counts on tips
 * already given to a page being left as they are.
 */
#include "designers/patternDesigner/screen/tips.h"

#include "ui/toolTips.h"

namespace patternDesigner {

namespace {

using namespace toolTips;

// A plain table, without withTurns(), because this page has no turning buttons to explain.
Tips drawTips() {
    return {{"Line", "Draw Segments"},
            {"Spline", "Draw Splines"},
            {"Arc", "Draw Arcs"},
            {"Parabola", "Draw Parabolas"},
            {"Node Spacing", "Enables placement of equal size, continuous lines"},
            {"Remove Last", "Removes last line segment"},
            {"Undo Remove", "Adds the last line segment that was removed."},
            {"Swap Layers", "Swaps the drawing and trace layers."},
            {"Merge Layers", "Merges the trace layer with the drawing layer."}};
}

// Covers the groups of tools along with the buttons that open them, so Size stands in the same
// table as Narrow, Wide, Short and Tall. A tool that joins a group needs its entry here, not in a
// table of its own.
Tips editTips() {
    return withTurns({{"Smooth", "Smooth selected nodes"},
                      {"Simplify", "Remove un-needed nodes"},
                      {"Insert", "Insert a new nodes between selected nodes."},
                      {"Delete", "Delete selected segments (lines, splines, arcs, etc.)."},
                      {"Copy", "Copy selected (immediately)"},
                      {"Snap", "Move selected points to the same location"},
                      {"Select", "Display the node selection tools."},
                      {"Size", "Display the pattern sizing tools."},
                      {"Move", "Display the pattern moving tools."},
                      {"Flip", "Display the pattern flipping tools."},
                      {"Rotate", "Display the pattern rotation tools."},
                      {"Transform", "Display the pattern transformation tools."},
                      {"All", "Select all nodes"},
                      {"None", "Unselect all nodes"},
                      {"Inverse", "Select unselected nodes and vice-versa."},
                      {"No Corners", "Unselect nodes that are at  sharp corners."},
                      {"Sections", "Select node that form a continuous path."},
                      {"To Corners", "Select all nodes until a corner or break is met."},
                      {"Narrow", "Shrink the selected nodes horizontally."},
                      {"Wide", "Grow the selected nodes horizontally."},
                      {"Short", "Shrink the selected nodes vertically."},
                      {"Tall", "Grow the selected nodes vertically."},
                      {"Step", "Change the size of the move steps."},
                      {"Left", "Move the selected nodes to the left."},
                      {"Right", "Move the selected nodes to the right."},
                      {"Up", "Move the selected nodes up."},
                      {"Down", "Move the selected nodes down."},
                      {"Horizontally", "Flip the selected nodes horizontally."},
                      {"Vertically", "Flip the selected nodes vertically."},
                      {"Stretch", "Enable 'Stretch' transforming of selected nodes."},
                      {"Skew", "Enable 'Skew' transforming of selected nodes."},
                      {"Warp", "Enable 'Warp' transforming of selected nodes."}},
                     Turn::clockwise, [](const std::string& angle, const std::string& way) {
                         // Joins angle and direction as they come, adding just a space and a full
                         // stop. An angle of "45" and a way of "left" would give "Rotate the
                         // selected nodes 45 left.", so a unit must already be part of the angle's
                         // text.
                         return "Rotate the selected nodes " + angle + ' ' + way + '.';
                     });
}

// Node Spacing, Remove Last and Undo Remove also occur in drawTips(), where they speak of lines.
// Renaming such a button on both pages means changing its key in both tables.
Tips hangMirrorsTips() {
    return {{"Double Sided", "Select whether the mirrors to be drawn are double-sided."},
            {"Node Spacing", "Enables placement of continous, equal sized mirrors"},
            {"Remove Last", "Remove last mirror drawn."},
            {"Undo Remove", "Add last removed mirror."}};
}

// Shares keys such as All, Size, Narrow and Rotate with editTips() but speaks of mirrors, so the
// two tables cannot be merged.
Tips adjustMirrorsTips() {
    return withTurns({{"All", "Select all mirrors"},
                      {"None", "Unselect all mirrors"},
                      {"Delete", "Delete selected mirrors."},
                      {"Size", "Display the mirror sizing tools."},
                      {"Rotate", "Display the mirror rotation tools."},
                      {"Narrow", "Shrink selected mirrors horizontally"},
                      {"Wide", "Grow selected mirrors horizontally"},
                      {"Short", "Shrink selected mirrors vertically."},
                      {"Tall", "Grow selected mirrors vertically"},
                      {"Step", "Select the step size for growing and shrinking selected mirrors."}},
                     Turn::clockwise, [](const std::string& angle, const std::string& way) {
                         // Puts the direction before the angle, unlike editTips(): "45" and "left"
                         // would give "Rotate selected mirrors left 45." Both parameters have the
                         // same type, so exchanging them would still compile and merely garble the
                         // sentence.
                         return "Rotate selected mirrors " + way + ' ' + angle + '.';
                     });
}

}  // namespace

// The tests exclude one another, so one call builds at most one table. A page that is none of
// these four passes through without tips or an error; giving it some takes both a table and a line
// here.
void explainPage(QWidget& panel, Page page) {
    if (page == Page::draw) explain(panel, drawTips());
    if (page == Page::edit) explain(panel, editTips());
    if (page == Page::hangMirrors) explain(panel, hangMirrorsTips());
    if (page == Page::adjustMirrors) explain(panel, adjustMirrorsTips());
}

// The words listed here differ from those written out in the page tables, even where they come
// close: Grid Snap belongs here, Snap to the edit page. Keeping new words distinct avoids one
// button being described by the other's tip.
void explainBar(QWidget& screen) {
    explain(screen, {{"Clear", "Clear Pattern"},
                     {"Draw", "Select pattern drawing mode"},
                     {"Edit", "Select pattern edit mode"},
                     {"Mirrors", "Select mirror drawing mode"},
                     {"Adjust", "Select mirror edit mode"},
                     {"EZ", "Display EZ pattern creation tools."},
                     {"Keep Reflections", "Save reflections and remove mirrors"},
                     {"Fit", "Zoom Fit"},
                     {"Nodes", "Show/hide nodes"},
                     {"Trims", "Show disconnections between nodes"},
                     {"Reflect", "Disable mirroring"},
                     {"Grid Snap", "Enable/disable snapping to grid"}});
}

}  // namespace patternDesigner
