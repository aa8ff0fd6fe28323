// The base of the developers' small windows: whatever they show, and below it a row of buttons that ends with
// "Close".
#pragma once

#include "ui/Form.h"

#include <functional>

class Panel;
class QHBoxLayout;

class ToolWindow : public Form {
  protected:
    ToolWindow(std::string_view name, std::string_view caption);
    void addButton(std::string_view caption, std::function<void()> handler);

    Panel* content;

  private:
    QHBoxLayout* buttons;
};
