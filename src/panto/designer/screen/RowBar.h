// Below the drawing of a stack: the buttons that choose rows, and the report on the display row.
#pragma once

#include "panto/designer/screen/DesignerPanel.h"

class QLabel;

class RowBar : public DesignerPanel {
  public:
    explicit RowBar(const Desk& desk);
    void showState() override;

    /// What the report's second line tells of.
    enum class Tool { size, move, turn };
    Tool tool = Tool::size;

  private:
    std::string toolReport() const;

    QLabel *lblRowNumber, *lblPantoStatus;
};
