// The pop-up list of a screen's further tools: importing, fonts and the like.
#pragma once

#include "ui/Form.h"

#include <string>
#include <string_view>

class frmPluginsCombo : public Form {
  public:
    frmPluginsCombo();

    /// Before it is shown: the tools by their names, joined by ",".
    void setNames(std::string_view names);

    /// The name of the tool chosen; empty when the list was closed.
    std::string comboChoice;
};
