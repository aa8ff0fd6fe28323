// The line below the drawing of the placement screen. As a rule it says how the needle is moved; for a moment
// it shows the steps of a long work, or that something was captured.
#pragma once

#include "platform/clock.h"

#include <QStackedWidget>

#include <string_view>

class QLabel;
class QProgressBar;

namespace brevant {

class StatusLine : public QStackedWidget {
  public:
    StatusLine();

    /// At once, and without letting any input in.
    void showReadProgress(std::string_view text, int percent);
    void flashGotIt();
    void showUsual();

  private:
    QLabel *lblUsual, *fraGotIt;
    QProgressBar* fraQNTprogress;
    platform::Timer flash;
};

}  // namespace brevant
