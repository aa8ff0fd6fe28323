// Moves the mouse pointer, for hand controls that act as a mouse.
#pragma once

#include <QCursor>
#include <QWidget>

namespace MouseCursor {

/// To the middle of a control that can be seen.
inline void moveCursorToControl(const QWidget& control) {
    QCursor::setPos(control.mapToGlobal(control.rect().center()));
}

}  // namespace MouseCursor
