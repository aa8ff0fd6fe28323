// The size of a zone in percent of the safe area, and what that makes in inches: for the zone manager and the
// dialog "Zone Sizing". It shows zones/model/ZoneMargins.h and changes nothing itself.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/panel/Panel.h"

#include <functional>
#include <optional>

class NumberField;

class ZoneSizePanel : public Panel {
  public:
    /// The manager keeps a zone on rails as wide as the safe area, and warns of large zones on a hoop only.
    enum class Rules { anyFrame, byFrame };

    /// `onChosen` gets the fractions of the width and the height that the quilter wants.
    ZoneSizePanel(std::string_view title, Rules sizeRules, std::function<void(MyPoint)> onChosen);

    void updateZoneSizeLabels();

  private:
    std::optional<float> askForFraction(std::string_view side) const;
    void ask(std::string_view side, float MyPoint::*fraction);

    Rules rules;
    std::function<void(MyPoint)> chosen;
    NumberField *numWidth, *numHeight;
    QLabel* lblZdims;
};
