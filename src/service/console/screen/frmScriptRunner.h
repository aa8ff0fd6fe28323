// Lets a developer edit and run the scripts of the selected sewing machine. What stands in the box is what
// runs, from then on also in the rest of the program; only "Save" keeps it. The sewing screen's debug menu
// opens it.
#pragma once

#include "service/console/screen/ToolWindow.h"

class QComboBox;
class TextBox;

class frmScriptRunner : public ToolWindow {
  public:
    frmScriptRunner();

  private:
    void listScripts();
    void run(const QString& name);
    void save();

    TextBox* txtScript;
    QComboBox *cmbScript, *cmbRecent;
};
