// Shows where the file dialog is: the folder and those it lies in, each of which opens with a tap. Where
// there is not enough room, the outermost ones are left out.
#pragma once

#include "ui/controls.h"

#include <string>
#include <string_view>

class QLabel;
class PictureButton;

class PathBar : public QWidget {
    Q_OBJECT

  public:
    explicit PathBar(QWidget* parent = nullptr);

    void showFolder(std::string_view folder);

    /// The innermost folder is the last one.
    ControlArray<PictureButton> lblPath;

  Q_SIGNALS:
    void chosen(const std::string& folder);

  protected:
    void resizeEvent(QResizeEvent* event) override;

  private:
    void fit();

    ControlArray<QLabel> separators;   // each before its folder
    std::vector<std::string> folders;  // what the buttons open; empty for those without a folder
};
