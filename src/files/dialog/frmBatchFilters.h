// Lets the user choose the types of files that the file dialog lists, or that an export writes. "OK" leaves
// them in fileDialog::state.fileTypeFilter.
#pragma once

#include "ui/Form.h"

#include <vector>

class PictureButton;

class frmBatchFilters : public Form {
  public:
    frmBatchFilters();

  private:
    void select(PictureButton& button, bool isSelected);
    /// Where native patterns are offered, they are listed when nothing else is.
    void keepOneType();
    void selectAllOrNone();
    void accept();

    std::vector<PictureButton*> btnExtension;  // each has its extension as its tag
};
