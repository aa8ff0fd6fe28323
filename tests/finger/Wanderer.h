// Taps, drags and presses Escape at random, the same way for the same seed, and prints each step before it
// takes it. It will press Delete: see tools/wander for the only place where it may run.
#pragma once

#include <QRect>
#include <QString>

#include <random>

class Hand;
class QWidget;
struct Thing;

class Wanderer {
  public:
    /// Wherever there is a thing called `favourite`, it mostly touches that: so it keeps to one screen.
    Wanderer(unsigned seed, QString favourite);

    void takeStep(QWidget& window, Hand& hand);
    /// From 0 to below `count`. The library's own distributions differ from one system to the next.
    int anyBelow(int count) { return static_cast<int>(dice() % static_cast<unsigned>(count)); }

  private:
    QString move(QWidget& window, Hand& hand);
    QString touchSurface(QWidget& window, Hand& hand);
    QString touchThing(QWidget& window, Hand& hand);
    bool isInHaste(const QWidget& window) const;
    QPoint anywhereIn(const QRect& place);

    std::mt19937 dice;
    QString favouriteName;
    int steps = 0;
};
