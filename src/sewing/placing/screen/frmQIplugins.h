// The After-Placement Utilities: the menu from which the sewing screen starts the tools that work on a placed
// pattern.
#pragma once

#include "ui/Form.h"

#include <string>

class frmQIplugins : public Form {
  public:
    frmQIplugins();

    /// "markingtool", "fabriccomp", "patternnocten", "endpointadjust", "afterplacementreset" or "exit".
    std::string pluginChoice = "exit";
};
