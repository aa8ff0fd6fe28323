// The bar of the sewing screen. Which of its buttons are there goes by the mode: see panelRules.h.
#pragma once

#include <functional>
#include <map>
#include <string_view>

class DesignFrame;
class QWidget;

class SewingToolbar {
  public:
    explicit SewingToolbar(DesignFrame& itsFrame) : frame(itsFrame) {}

    /// A button that is there in the modes that have the word.
    void add(std::string_view word, std::string_view caption, std::string_view picture,
             std::function<void()> handler);
    /// The same for one that stands elsewhere.
    void adopt(std::string_view word, QWidget* control) { controls[word] = control; }

    void setToolbarMode(std::string_view mode);
    bool isShown(std::string_view word) const;

  private:
    DesignFrame& frame;
    std::map<std::string_view, QWidget*> controls;
};
