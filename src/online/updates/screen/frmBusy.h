// Says which file is being copied, to or from a memory stick, for as long as that takes.
#pragma once

#include "ui/Form.h"

#include <string>

class frmBusy : public Form {
  public:
    enum class Ending { copied, failed, stopped };
    static Ending copy(const std::string& copySource, const std::string& copyTarget);

  private:
    frmBusy(const std::string& copySource, const std::string& copyTarget);
    void onActivate() override;
    /// While it copies, closing it stops that.
    bool mayClose(Closer closer) override;

    std::string source, target;
    bool isCopying = false, wantsToStop = false;
    Ending ending = Ending::failed;
};
