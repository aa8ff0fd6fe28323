// The dialog in which the quilter ticks the parts of a border that are to be sewn.
#pragma once

#include "borders/design/sewSelection.h"
#include "ui/Form.h"

class QCheckBox;
class QLabel;

class frmBorderSewSelect : public Form {
  public:
    /// For a part string in capitals. Nothing is chosen when the dialog is left, or a file cannot be written.
    static sewSelection::Lists choose(std::string_view partString);

    frmBorderSewSelect();

  private:
    void onUnload() override;
    sewSelection::Lists chosen() const;
    void tickAll(bool isTicked);
    void refresh();

    std::string partString = sewSelection::readBorderString();
    std::array<QCheckBox*, 5> btnBorderSewSelect{};
    QLabel* lblLists;
    bool sewPressed = false;
    bool isWritten = false;
};
