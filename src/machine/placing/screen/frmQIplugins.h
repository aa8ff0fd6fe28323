// The After-Placement Utilities: the menu from which the sewing screen starts the tools that work on a placed
// pattern.
#pragma once

#include "ui/Form.h"

#include <string>
#include <string_view>

class frmQIplugins : public Form {
  public:
    /// `withheld` names the tools that are not offered, by their words, joined by ",".
    explicit frmQIplugins(std::string_view withheld = {});

    /// "markingtool", "fabriccomp", "patternnocten", "endpointadjust", "afterplacementreset" or "exit".
    std::string pluginChoice = "exit";
};
