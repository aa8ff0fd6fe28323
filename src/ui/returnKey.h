// The keys that confirm.
#pragma once

#include <QKeyEvent>

/// Return, or the Enter of the number block.
inline bool isReturnKey(const QKeyEvent& event) {
    return event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter;
}
