// "Deactivated Prompts": the dialogs that a person did not want to see again, to have them shown once more.
#pragma once

#include "ui/Form.h"
#include "ui/messages/suppressedDialogs.h"

#include <string_view>

class PictureButton;
class QListWidget;

class frmFileList : public Form {
  public:
    frmFileList();

  private:
    using Period = suppressedDialogs::Period;

    void onLoad() override;

    QLayout* makeColumn(std::string_view heading, QListWidget* list, PictureButton* button);
    void fillLists();
    void enableButtons();
    /// Those that are selected.
    void suppress(Period period);

    QListWidget* lstUntilTheEnd;
    QListWidget* lstPermanent;
    PictureButton* btnPermanent;
    PictureButton* btnUntilTheEnd;
    PictureButton* btnShow;
};
