// A page of the development console on which two engines can be watched at work: the box that a finger moves,
// sizes and turns, and the shapes that are fitted around a pattern.
#pragma once

#include "placement/analysis/BoundingBoxes.h"
#include "ui/EditBoxNew.h"

#include <QWidget>

class PictureBox;
class TextBox;

class GraphicsTestPad : public QWidget {
  public:
    GraphicsTestPad();

  private:
    void showEvent(QShowEvent* event) override;
    void followFinger();
    void showAttributes();
    void loadPattern();
    /// False without a pattern.
    bool loadShape(std::string_view name);
    void showShape(const std::string& heading, std::string_view separator);

    PictureBox* PicTest;
    TextBox* lblAttributes;
    EditBoxNew consoleEditBox;
    std::string editSection;
    BoundingBoxes consoleBoxes;
    std::vector<MyPoint> pattern;
};
