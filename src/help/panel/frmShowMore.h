// A few pages about a feature, behind its "Info" button: Utils::showMoreInfo() opens them. With the developer
// switch "EDITFORMS" they can be edited beside it.
#pragma once

#include "ui/Form.h"

#include <string>

class HelpPicture;
class PictureButton;
class QLabel;
class QTextEdit;

class frmShowMore : public Form {
  public:
    explicit frmShowMore(const std::string& title);

  private:
    QWidget* makeEditor();
    void loadPages();
    void showPage(int number);
    void save(const std::string& edited);
    void movePicture(QPoint direction);

    std::string path, pages;
    int currentPage = 0, moveStep = 10;
    QWidget* fraPage;
    QTextEdit *lblText, *txtContent = nullptr;
    HelpPicture* imgPic;
    QLabel* lblPage;
    PictureButton *btnPrev, *btnNext;
};

namespace Utils {

/// Opens the pages about one of the program's advanced features.
void showMoreInfo(std::string_view title);

}  // namespace Utils
