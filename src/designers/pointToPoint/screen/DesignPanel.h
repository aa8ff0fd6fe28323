// What the pages of the point-to-point screen have in common: they change the design and say so.
#pragma once

#include "designers/pointToPoint/PathDesign.h"
#include "ui/panel/Panel.h"

#include <functional>

namespace pointToPoint {

class DesignPanel : public Panel {
    Q_OBJECT

  public:
    explicit DesignPanel(PathDesign& edited) : design(edited) {}

  Q_SIGNALS:
    void edited();

  protected:
    /// A handler that does something to the design.
    std::function<void()> edit(std::function<void()> action) {
        return [this, action = std::move(action)] {
            action();
            Q_EMIT edited();
        };
    }

    PathDesign& design;
};

}  // namespace pointToPoint
