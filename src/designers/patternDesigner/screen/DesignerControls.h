// Controls of the pattern designer that stand for a value. They hold nothing themselves: a touch changes the
// value as a command does, and after every command all of them show what is.
#pragma once

#include "ui/panel/NumberField.h"

#include <functional>
#include <string_view>
#include <vector>

class ChoiceGrid;
class Panel;
class QAbstractButton;

class DesignerControls {
  public:
    using Command = std::function<void()>;

    void showState() const;
    /// Runs with every showState().
    void watch(std::function<void()> show) { shows.push_back(std::move(show)); }

    // `changed` runs after a person has changed the value.
    void bindFlag(QAbstractButton& button, bool& value, const Command& changed = {});
    void addSwitch(Panel& panel, std::string_view caption, bool& value, const Command& changed = {});
    /// An int or a double.
    template <typename Number>
    NumberField* addNumber(Panel& panel, std::string_view caption, NumberField::Rules rules, Number& value,
                           Command changed = {});

    void bindChoice(ChoiceGrid& grid, const std::function<int()>& chosen, std::function<void(int)> choose);
    /// A part of a panel that is there only at times.
    Panel* addPart(Panel& panel, const std::function<bool()>& isShown);

  private:
    std::vector<std::function<void()>> shows;
};
