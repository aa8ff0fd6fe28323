// Edits the speeds of the chosen sewing machine, for all three speed levels: for those who tune a model.
#pragma once

#include "ui/Form.h"

#include <string>

class frmMachineParmSetter final : public Form {
  public:
    /// A machine whose stitches are smoothed has its speeds in a file of their own.
    enum class Speeds { plain, smoothed };
    explicit frmMachineParmSetter(Speeds which = Speeds::plain);

    struct Parameter;

  private:
    QWidget* makeValue(const Parameter& parameter, const char* section);
    void save();

    std::string path;
    std::string edited;  // the text of the file: what else stands in it stays
};
