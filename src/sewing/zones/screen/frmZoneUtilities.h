// The zone tools of the sewing screen: on to the next zone, from row to row, and placing the zone again.
#pragma once

#include "ui/Form.h"

#include <string>

class frmZoneUtilities : public Form {
  public:
    /// Shows the menu and does what is chosen. The answer is "End Point Adjust" when the sewing screen is to
    /// start that, else empty.
    static std::string offer();

    frmZoneUtilities();

  private:
    enum class Sequel { none, nextZone, endPointAdjust };

    void nextZone();
    void closeFor(Sequel what);

    Sequel sequel = Sequel::none;
};
