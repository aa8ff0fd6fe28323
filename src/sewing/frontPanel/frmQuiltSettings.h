// The quilting settings: how a pattern is placed, its margins, and how it is sewn. Every change goes into the
// sewing settings and is saved at once.
#pragma once

#include "ui/controls.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <functional>
#include <vector>

class NumberField;
class Panel;
class QLabel;

class frmQuiltSettings final : public Form {
  public:
    /// "SETTINGS": the sewing alone. "PLACEMENTONLY": the methods. "PLACEMENTALL": they and the margins.
    /// "ALL".
    explicit frmQuiltSettings(std::string_view settingsLayoutMode);

  private:
    QWidget* makeMethods();
    QWidget* makeMargins();
    QWidget* makeSewing();
    void addMachineSettings(Panel& panel);
    /// Ties a control to a setting.
    void bind(NumberField* field, std::function<double()> read, std::function<void(double)> write);
    void addSwitch(Panel& panel, std::string_view caption, std::function<bool()> read,
                   std::function<void(bool)> write);

    void choosePlacement(const std::string& method);
    void chooseFill(const std::string& fill);
    void resetSewing();
    void saveAndShow();

    QWidget* fraPlacement = new QWidget(this);
    QWidget* fraFill = new QWidget(this);
    ControlArray<PictureButton> optPlacement{20, fraPlacement};
    ControlArray<PictureButton> optFill{5, fraFill};
    QLabel* lblMethod = nullptr;
    std::vector<std::function<void()>> showers;  // each shows one setting in its control
};
