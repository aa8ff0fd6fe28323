// The corner maker, which the pattern designer opens: the quilter arranges a border pattern around a corner,
// and the designer gets the pieces in the file of Defines::getTmpTempFile() to make a corner pattern of them.
#pragma once

#include "designers/cornerMaker/CornerArrangement.h"
#include "ui/Form.h"

class ButtonGrid;
class DesignFrame;
class Panel;
class Switch;
class ZoomView;

class frmCornerMaker : public Form {
  public:
    frmCornerMaker();

  private:
    void onLoad() override;
    void onUnload() override;

    void makeView();
    void makeControls();
    ButtonGrid* addFlips(Panel& group, CornerArrangement::Piece piece, int columns);
    void selectPattern();
    void showState();
    void showPieces();
    void drawGuides();
    void composeView();
    void transferElbowOnly();
    void transfer(const std::vector<Segment>& path);

    CornerArrangement corner;
    bool wasTransferred = false;
    DesignFrame* frame;
    ZoomView* picCM;
    Panel *fraControls, *fraCorner;
    Switch *chkCorners, *chkGhosting, *chkGhostEdit;
};
