// The control room of developers and service technicians: their windows, one-time tasks, switches and
// settings. The home screen offers it only where "supt\auxfiles\backdoors\traps.txt" has been put by hand.
#pragma once

#include "ui/Form.h"

#include <functional>

class Panel;
class QLabel;

class frmDevelopmentConsole : public Form {
  public:
    /// What the home screen does for it.
    struct Home {
        std::function<void()> connectToUsb;
        /// Shows "CONNECTED", "NOTCONNECTED" or "PROBLEMS", whatever is true.
        std::function<void(const std::string& status)> showConnectionStatus;
    };
    explicit frmDevelopmentConsole(Home homeScreen);

    /// Whether there is a file of switches with anything in it.
    static bool isAllowed();

  private:
    QWidget* makeMainPage();
    void addWindows(Panel& panel);
    void addTasks(Panel& panel);
    void nowDisplay();
    void closeFor(const std::string& restartRequest);

    Home home;
    QLabel* lblTitle;
};
