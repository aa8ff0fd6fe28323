// The picture that explains an item of a pop-up list.
#pragma once

#include "ui/Form.h"

#include <string_view>

class frmHelpComboPopup : public Form {
  public:
    /// The picture is one of the folder "ComboHelpPopup" among the program's pictures.
    frmHelpComboPopup(std::string_view caption, std::string_view imageFileName);
};
