// Where a quilter writes a tip of her own. It stays open until the tip is saved or given up.
#pragma once

#include "ui/Form.h"

#include <string>

class PictureButton;
class QLabel;
class QLineEdit;
class QStackedWidget;
class QTextEdit;

class frmMakeATip : public Form {
  public:
    frmMakeATip();

  private:
    enum Page { tipPage, linkPage, helpPage };

    QWidget* makeTipPage();
    QWidget* makeLinkPage();
    QWidget* makeHelpPage();
    void turnTo(Page page);
    void setLink(const std::string& name);
    std::string address() const;
    void saveTip();

    std::string link;  // the web site's name; empty for none
    QLabel* lblHeader;
    QStackedWidget* pages;
    QLineEdit *txtTitle, *txtLink, *txtURL;
    QTextEdit* txtContent;
    PictureButton* lblLink;
};
