// The margins of the virtual longarm: their switch and buttons, and a diagram of what they do.
#pragma once

#include "ui/panel/Panel.h"

class ButtonGrid;
struct DesignMargins;

class MarginsPanel : public Panel {
    Q_OBJECT

  public:
    explicit MarginsPanel(DesignMargins& itsMargins);

  Q_SIGNALS:
    void changed();

  private:
    void step(int across, int down);

    DesignMargins& margins;
    QWidget* picPatternMargin;
    ButtonGrid* btnVlMargins;
};
