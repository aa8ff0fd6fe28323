// The small windows in which developers export patterns and look into files, links and pictures. The
// development console opens the first four; the last two are there to be called while one is looking for a
// fault.
#pragma once

#include "service/console/screen/ToolWindow.h"

#include <string>

namespace platform {
class Picture;
}

/// Writes patterns as drawings into "Patterns\SVG".
class frmSVGexporter : public ToolWindow {
  public:
    frmSVGexporter();

  private:
    void exportAll() const;

    std::vector<std::string> paths;
};

class frmMRVEngineExport : public ToolWindow {
  public:
    frmMRVEngineExport();
};

/// Shows a native pattern file in plain text.
class frmDecryptKPF : public ToolWindow {
  public:
    frmDecryptKPF();

  private:
    bool chooseFile();
    std::string plainText() const;

    std::string path;
};

class frmWebLinks : public ToolWindow {
  public:
    frmWebLinks();
};

/// Shows what a web service answers.
class frmDownLoadText : public ToolWindow {
  public:
    frmDownLoadText();
};

/// Shows a picture that is on no screen, with its size and scale.
class frmShowPic : public ToolWindow {
  public:
    explicit frmShowPic(const platform::Picture& source);
};
