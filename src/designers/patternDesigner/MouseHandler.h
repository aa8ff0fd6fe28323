// What a finger does on the designer's picture. Each mode has a tool, which lives from one press to its
// release and draws only what follows the finger.
#pragma once

#include "designers/editing/editing.h"

#include <memory>

namespace MouseHandler {

class Tool {
  public:
    virtual ~Tool() = default;

    /// False when the gesture cannot go on; it is released then.
    virtual bool move(editing::Place to) = 0;
    /// After a drag.
    virtual void release(editing::Place at) = 0;
    /// In place of both, when the finger has stayed where it was.
    virtual void tap() = 0;
};

/// On the grid while the user wants that.
editing::Place snapped(editing::Place place);

/// The tool of the mode at a press, which need not lie on the grid. Null where a press means nothing.
std::unique_ptr<Tool> press(platform::Picture& picture, editing::Place at);

}  // namespace MouseHandler
