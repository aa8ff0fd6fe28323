// Says that the program waits for a server, and lets the user end that:
//
//     platform::waitWindow.show = frmWaiting::open;
#pragma once

#include "ui/Form.h"

#include <functional>
#include <memory>

class frmWaiting : public Form {
  public:
    /// Shows it until the object returned has gone. `stop` is called when the user closes it.
    static std::shared_ptr<void> open(std::function<void()> stop);

    explicit frmWaiting(std::function<void()> stop);

  private:
    bool mayClose(Closer closer) override;

    std::function<void()> onStop;
};
