// The developers' editor of wizard pages: the text of a page on one side, the page as it comes out on the
// other.
#pragma once

#include "ui/Form.h"

#include <string>

class QListWidget;
class QPlainTextEdit;
class WizPanel;

class frmWizMaker : public Form {
  public:
    frmWizMaker();

    /// The page that it opens with; set before it is shown.
    std::string openPage;

  private:
    void onLoad() override;
    bool mayClose(Closer closer) override;

    void open(const std::string& page);
    bool save();
    /// False when the person wants to go on with the page that has been changed.
    bool mayLeavePage();

    QListWidget* lstPages;
    QPlainTextEdit* txtPage;
    WizPanel* panel;
};
