// The strip of the edge-to-edge wizard that shows how far the quilter has come: a dot for each step.
#pragma once

#include <QWidget>

#include <string_view>

class StepProgress : public QWidget {
  public:
    StepProgress();

    /// For a page, or "totalsteps" with all of them done. The pages between the steps change nothing.
    void drawStepProgress(std::string_view page);

  private:
    void paintEvent(QPaintEvent* event) override;

    int current = 0;
};
