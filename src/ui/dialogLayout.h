// What the windows have in common in which people set or choose something: the room about their controls, and
// the buttons at their foot.
#pragma once

#include <initializer_list>

class PictureButton;
class QLayout;
class QVBoxLayout;
class QWidget;

/// The column in which a window's controls stand.
QVBoxLayout* dialogPage(QWidget& window, int spacing = 16);

/// Puts the window's caption above its controls, unless a label with the look "title" or "heading" has it
/// already, or the window is marked as one that needs none. Every dialog does this by itself when it appears.
void showDialogTitle(QWidget& window);
void needsNoTitle(QWidget& window);

/// The height of buttons whose picture stands before the caption.
inline constexpr int flatButton = 48;

/// Buttons on the right, the one that the window is there for last, with the pictures that their captions
/// have in message boxes. "OK" and "Done" are accented.
QLayout* answerRow(std::initializer_list<PictureButton*> buttons);
