// Asks whether a saved stack is opened to be edited, or as one pattern.
#pragma once

#include "ui/Form.h"

#include <string>

class frmPantoType : public Form {
  public:
    frmPantoType();

    /// "panto", also when the dialog was closed, or "pattern".
    std::string pantoFileTypeAnswer = "panto";
};
