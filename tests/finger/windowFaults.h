// What is wrong with a window on its touch screen, as far as it can be measured: it does not fit,
// controls overlap or are cut off, a text is cut off, a target is under 44 pixels.
#pragma once

#include <QStringList>

class QWidget;

/// Of a window that is shown, in the state that it is in. Each fault is one sentence.
QStringList windowFaults(QWidget& window);
