// A page of the development console: the switches and the small files by which an installation is set up for
// development and service. Each is written as soon as it is changed.
#pragma once

#include <QWidget>

#include <functional>

class ChoiceGrid;
class NumberField;
class Panel;
class QLabel;

class ConsoleSettings : public QWidget {
  public:
    /// `restart` is called when another run mode has been chosen.
    explicit ConsoleSettings(const std::function<void()>& restart);

  private:
    void addDebugLevel(Panel& panel, const std::function<void()>& restart);
    void addNumbers(Panel& panel);
    void addHandleBars(Panel& panel);
    /// Takes all from the files again.
    void refresh();

    ChoiceGrid* radDebugLevel;
    NumberField *lblWidth, *lblHeight, *lblLockTime, *lblLeastCycles, *lblMostCycles;
    QLabel* lblAVRBL;
};
