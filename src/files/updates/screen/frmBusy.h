// Says which file is being copied, to or from a memory stick, for as long as that takes.
#pragma once

#include "ui/Form.h"

#include <string>

class frmBusy : public Form {
  public:
    /// True when the whole file has arrived.
    static bool copy(const std::string& copySource, const std::string& copyTarget);

  private:
    frmBusy(const std::string& copySource, const std::string& copyTarget);
    void onActivate() override;

    std::string source, target;
    bool isCopied = false;
};
