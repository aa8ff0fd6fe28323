// A small design screen in the shared frame, with every piece that a panel can have.
#pragma once

#include "ui/Form.h"

class DesignFrame;
class NumberField;
class Panel;
class Switch;
class ZoomView;

class frmGalleryDesign : public Form {
  public:
    frmGalleryDesign();

  private:
    bool mayClose(Closer closer) override;

    void makeRowsPage(Panel& page);
    void makeEditPage(Panel& page);
    void choosePattern();
    void draw();
    void sew();

    DesignFrame* frame;
    ZoomView* view;
    NumberField *numRows = nullptr, *numRepeats = nullptr;
    Switch* chkStagger = nullptr;
    bool isChanged = false;
};
