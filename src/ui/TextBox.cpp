/*
 * Converts between stored bytes and the characters of a read-only, monospaced editor.
 */
#include "ui/TextBox.h"

#include "core/text/text.h"
#include "ui/displayText.h"

TextBox::TextBox(QWidget* parent) : QPlainTextEdit(parent) {
    setReadOnly(true);
    setStyleSheet(
        QStringLiteral("QPlainTextEdit { font-family: 'DejaVu Sans Mono', 'Courier New', monospace; }"));
}

void TextBox::setBytes(std::string_view text) {
    setPlainText(displayText(text));
}

std::string TextBox::bytes() const {
    // toPlainText() parts lines with a bare "\n", so each is replaced here.
    return text::replaceAll(storedText(toPlainText()), "\n", text::lineEnd);
}
