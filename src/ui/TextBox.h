// A box for logs, listings and scripts, whose columns line up. It is for reading until it is told otherwise.
#pragma once

#include <QPlainTextEdit>

#include <string>
#include <string_view>

class TextBox : public QPlainTextEdit {
  public:
    explicit TextBox(QWidget* parent = nullptr);

    /// As in the files: the lines end with CR LF.
    void setBytes(std::string_view text);
    std::string bytes() const;
};
