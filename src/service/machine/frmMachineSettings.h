// The owner's settings for the chosen sewing machine: which of its sensors are in use, and the thread tension
// of a machine that can be told one. Every change holds at once.
#pragma once

#include "ui/Form.h"

class Panel;

class frmMachineSettings final : public Form {
  public:
    frmMachineSettings();

  private:
    static void addSensor(Panel& panel, std::string_view caption, const char* element, bool isOn);
    static void addTension(Panel& panel);
};
