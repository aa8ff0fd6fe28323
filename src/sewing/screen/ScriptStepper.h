// For those who write machine scripts: while it is switched on, the script engine waits, and the lines are
// sent from here, one by one and edited if need be.
#pragma once

#include "machines/MachineUniqueHandler.h"

#include <QFrame>

class QCheckBox;
class QLabel;
class QLineEdit;
class QListWidget;

class ScriptStepper final : public QFrame, private ScriptTool {
  public:
    ScriptStepper();
    ~ScriptStepper() override { switchOff(); }

    /// Only once the screen is seen: nobody could end the wait before.
    void switchOn();
    void switchOff();

  private:
    void loadScriptTool(const std::string& name, const std::string& script) override;
    std::string sendLine();
    void stepDown();
    void sendAll();

    QLabel* lblScriptName;
    QListWidget* lstScript;
    QLineEdit* txtScriptLine;
    QCheckBox* chkAutoStep;
};
