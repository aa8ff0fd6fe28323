// Shows the selected sewing machine and lets the user choose another one: its brand, then the model.
#pragma once

#include "machines/SewModel.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <vector>

class QListWidget;

class frmSewingMachineInfo : public Form {
  public:
    frmSewingMachineInfo();

  private:
    bool mayClose(Closer closer) override;
    bool mayStay() const;

    void showModels();
    void accept();

    std::vector<SewModel> models = readSewModels();
    QListWidget* lstBrands;
    QListWidget* lstModels;
    PictureButton* btnOK = new PictureButton("OK", this);
    PictureButton* btnCancel = new PictureButton("Cancel", this);
};
