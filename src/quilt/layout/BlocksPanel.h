// The first page of the layout screen: the pattern in hand, what blocks hold, and ways to select them.
#pragma once

#include "ui/panel/Panel.h"

#include <string>

class PictureBox;
class QLabel;

class BlocksPanel : public Panel {
    Q_OBJECT

  public:
    BlocksPanel();

    void showPreview();

  Q_SIGNALS:
    void patternWanted();
    void mergeRefused();

  private:
    void makePreview();
    void makeEditing();
    void makeSelecting();
    void place();

    PictureBox* picPattern = nullptr;
    QLabel* txtPatternName = nullptr;
    bool selectsColumns = false;
    int alternatingBlocks = 0;
};
