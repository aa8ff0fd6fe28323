// A part of the pantograph designer's controls: it hands what is touched to a command, and shows the design's
// state.
#pragma once

#include "ui/panel/Panel.h"

#include <functional>

class NumberField;
class PantoDesign;

class DesignerPanel : public Panel {
  public:
    struct Desk {
        PantoDesign& design;
        /// Carries a command out, and then has the whole screen show the design as it is.
        std::function<void(const std::function<void()>& command)> run;
    };
    explicit DesignerPanel(const Desk& itsDesk) : desk(itsDesk), design(itsDesk.design) {}

    virtual void showState() = 0;

  protected:
    /// A handler that runs `command(design, fixed..., whatever the control tells...)`.
    template <typename Command, typename... Fixed>
    auto doing(Command command, Fixed... fixed) {
        return [=, this](auto... told) { desk.run([&] { command(design, fixed..., told...); }); };
    }
    /// The same for a signal with one value.
    template <typename Value, typename Command>
    std::function<void(Value)> taking(Command command) {
        return doing(command);
    }

    /// A length that a command asks for by itself.
    NumberField* addLength(Panel& to, std::string_view caption, std::function<void()> onTouch,
                           std::function<void(int)> onStep = {});
    /// By how much the buttons grow, shrink and move.
    NumberField* addStepSize(Panel& to);

    const Desk& desk;
    PantoDesign& design;
};
