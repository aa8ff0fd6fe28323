// The marking tool as the sewing screen has it: the drawings, a level line, and a page of help.
#pragma once

#include "ui/panel/Panel.h"

class MarkingPanel;

class MarkingTool final : public Panel {
    Q_OBJECT

  public:
    explicit MarkingTool(class SewingCanvas& canvas);

    MarkingPanel* fraDrawingControls;

  Q_SIGNALS:
    void closed();
};
