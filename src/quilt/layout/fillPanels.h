// The pages of the layout screen that say how a pattern fills its block: repeated, in triangles, rippled.
// Each shows the first selected block, and changes all of them.
#pragma once

#include "ui/panel/Panel.h"

#include <array>

class ChoiceGrid;
class NumberField;
class Switch;
struct Block;

class RepeatPanel : public Panel {
  public:
    RepeatPanel();
    void showBlock(const Block& block);

  private:
    void chooseFill(int option);

    NumberField* txtRowFill;
    ChoiceGrid* optFill;
    Switch* chkNextByEnds;
    QLabel* lblOverlay;
};

class TrianglePanel : public Panel {
  public:
    TrianglePanel();
    void showBlock(const Block& block);

  private:
    ChoiceGrid* btnTriangles;
    std::array<Switch*, 4> optTriDraw{};
};

class RipplePanel : public Panel {
  public:
    RipplePanel();
    void showBlock(const Block& block);

  private:
    struct EdgeRules;
    struct Edge {
        ChoiceGrid* optEnv;
        NumberField* txtReps;
        Switch* chkInv;

        void show(int shape, float waves, int inversion) const;
    };
    Edge makeEdge(const EdgeRules& rules);

    Edge top{}, bottom{};
    Switch* chkBtmEn = nullptr;
};
