// The one look of all screens. It is drawn by touch.qss; screens only say what a control is.
#pragma once

#include <QApplication>

/// Once, at start-up.
void applyTouchStyle(QApplication& application);

/// Marks a control as more than its kind tells. Labels: "title", "heading", "hint", "warning". Buttons:
/// "primary" for the one that the screen is there for, "warning" for what cannot be taken back, "plain"
/// without a box. Frames: "card", "bar". nullptr takes the mark away.
void setLook(QWidget* control, const char* look);
