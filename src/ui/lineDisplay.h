// Shows the lines of a list to a person.
#pragma once

class QLabel;
class QPlainTextEdit;
class StringBuilder;

void showLabel(const StringBuilder& lines, QLabel& label);
void showText(const StringBuilder& lines, QPlainTextEdit& box);

/// In the text viewer of the desktop.
void notePad(const StringBuilder& lines);
