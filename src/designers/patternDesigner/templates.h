// Guides to design over: template files, whose lines stand behind the design and whose mirrors are hung, and
// those that are built in.
#pragma once

namespace patternDesigner {

// Template files. The user chooses them.

void loadTemplate();
/// Its mirrors stay.
void unloadTemplate();
/// Empties the design and sets the switches for straight lines on the grid, if the user agrees.
void newTemplate();
/// A template becomes the design.
void editTemplate();
void saveTemplate();
/// Whether the design is what a template file holds.
bool isSavedTemplate();

/// Takes what the corner maker has left in its file, and shows the sides of the border behind it.
void takeCorner();

}  // namespace patternDesigner

namespace PatDisplay {

// They become the bottom layer, and sketching begins.

/// 0: the triangle alone; 1: with a mirror down its middle; 2: with two from the middle of its base.
void makeTriangleTemplate(int kind);
/// 1: the corner of a border without mirrors; 2: with one on its diagonal.
void makeBorderTemplate(int kind);

/// Mirrors that show the pattern before and behind itself, as a row would have it.
void showEndPointContinuity();

}  // namespace PatDisplay
