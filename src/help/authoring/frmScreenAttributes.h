// Designs the look of a help page on a preview, and keeps it as a theme file. No screen opens it.
#pragma once

#include "help/authoring/HelpTheme.h"
#include "ui/Form.h"

class HelpPicture;
class QLabel;
class QPushButton;

class frmScreenAttributes : public Form {
  public:
    frmScreenAttributes();

  private:
    QWidget* makePreview();
    QWidget* makeTools();
    void showTheme();

    HelpTheme::Label& selected() { return theme.labels.at(static_cast<std::size_t>(selectedLabel)); }
    bool pickColour(int& colour);
    void pickBackground();
    void switchTransparency();
    void pickFont();
    void pickMainImage();
    void save();

    HelpTheme theme;
    std::string themeText;  // as it was saved last
    int selectedLabel = HelpTheme::title;
    QWidget* fraMain;
    HelpPicture* imgMain;
    std::array<QPushButton*, 4> lblAttr{};
    QLabel *lblImageFrame, *lblSelected;
};
