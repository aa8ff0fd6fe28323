// Samples of all fonts, 32 to a page, of which the lettering pad takes the one that is touched.
#pragma once

#include "ui/Form.h"

#include <optional>
#include <string>
#include <vector>

class FontButton;
class PictureButton;
class QLabel;

class frmFontSelect : public Form {
    Q_OBJECT

  public:
    frmFontSelect(std::vector<std::string> names, int current);

    /// The place in the list. None when the user has cancelled.
    std::optional<int> chosenFont;

  private:
    void showFontPage(int page);
    void accept();

    std::vector<std::string> fontNames;
    int selected;
    int pageIndex = 0;
    std::vector<FontButton*> cells;
    PictureButton *btnScrollUp, *btnScrollDown;
    QLabel* lblSelectedFont;
};
