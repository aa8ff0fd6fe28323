// Sets the size of the quilt and of its blocks. The quilt behind the dialog follows at once; "OK" makes that
// a step to undo, and every other way out takes it back.
#pragma once

#include "quilt/blocks/Quilt.h"
#include "quilt/blocks/QuiltAxis.h"
#include "ui/Form.h"

#include <string>

class NumberField;
class Panel;

class frmQuiltSetup : public Form {
  public:
    frmQuiltSetup();

  private:
    struct Side {
        QuiltAxis axis;
        NumberField *txtCount = nullptr, *txtBlockSize = nullptr, *txtQuiltSize = nullptr;
    };

    void onUnload() override;

    NumberField* makeCount(Side& side, const std::string& caption);
    NumberField* makeSize(Side& side, const std::string& caption, double QuiltAxis::*size);
    void change(Side& side);
    void takeBack();
    void showNumbers();
    void accept();

    Side across, down;
    const Quilt before;
    const std::vector<Block> blocksBefore = QuiltCtl::state.cells;
    const Cell currentBefore = QuiltCtl::state.current;
    bool quiltChanged = false;
};
