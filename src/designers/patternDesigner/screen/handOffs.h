// The other screens that the pattern designer opens. Whatever they read or sew, the design is afterwards what
// it was, unless changing it is their job.
#pragma once

namespace patternDesigner {

void showPreferences();
void openPatternFile();
void printPattern();
/// Import, export, lettering, corner maker and pantograph preview.
void runPlugin();
void runCornerMaker();

/// The sewing-order editor.
void setOptimizeMode();
void optimizeByButton();

/// To the placement screen or straight to the sewing screen, as the options say.
void goQuilt();

}  // namespace patternDesigner
