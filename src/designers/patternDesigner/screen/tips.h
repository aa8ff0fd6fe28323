// The tool tips of the pattern designer, whose buttons have room for one short word only.
#pragma once

#include "designers/patternDesigner/designer.h"

class QWidget;

namespace patternDesigner {

void explainPage(QWidget& panel, Page page);
/// The tool bar, the tabs and the strip beside the picture. After the pages, whose tips stay.
void explainBar(QWidget& screen);

}  // namespace patternDesigner
