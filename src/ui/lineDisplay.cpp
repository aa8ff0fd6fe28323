/*
 * Joins the lines with text::lineEnd and hands them on as one text, through displayText for the Qt
 * widgets and as it stands for the desktop's viewer.
 */
#include "ui/lineDisplay.h"

#include "core/records/StringBuilder.h"
#include "core/text/text.h"
#include "ui/displayText.h"
#include "ui/launchers.h"

#include <QLabel>
#include <QPlainTextEdit>

void showLabel(const StringBuilder& lines, QLabel& label) {
    label.setText(displayText(lines.getString(text::lineEnd)));
}

void showText(const StringBuilder& lines, QPlainTextEdit& box) {
    box.setPlainText(displayText(lines.getString(text::lineEnd)));
}

void notePad(const StringBuilder& lines) {
    Utils::showInNotepad("SB", lines.getString(text::lineEnd));
}
