// The controls of the pattern designer: a page for each of its five uses, and the strip beside the picture.
#pragma once

class DesignerControls;
class DesignPicture;
class Panel;
class QWidget;

namespace patternDesigner {

void fillDrawPage(Panel& page, DesignerControls& controls);
void fillEditPage(Panel& page, DesignerControls& controls);
void fillHangMirrorsPage(Panel& page, DesignerControls& controls);
void fillAdjustMirrorsPage(Panel& page, DesignerControls& controls);
void fillGeneratorPage(Panel& page, DesignerControls& controls);

/// Zoom, scrolling, and what is on show.
QWidget* makeViewStrip(DesignPicture& picture, DesignerControls& controls);

}  // namespace patternDesigner
