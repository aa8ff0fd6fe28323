// Above the placement screen's "Sew": what it will sew. That is the ticked parts of the placement, or with
// multi-pattern placement all that has been captured.
#pragma once

#include "sewing/placementScreen/Captures.h"
#include "ui/panel/Panel.h"

#include <optional>

class QCheckBox;
class QLabel;

namespace brevant {

class Placing;

class SewItemsPanel : public Panel {
  public:
    explicit SewItemsPanel(Placing& itsPlacing);

    /// Nothing when there is nothing to sew, which the user is told, or when he wants to place it first.
    std::optional<Captures> itemsToSew() const;
    /// Until they are ticked again.
    void leaveMarkingsOut();

  private:
    Captures captureSewItems() const;
    void showState();

    Placing& placing;
    QWidget* fraNonMultiPlace;
    QCheckBox *chkPattern, *chkDitch, *chkMarkings;
    QLabel* lblCaptured;
};

}  // namespace brevant
