// The page on which copies are selected, and then sized, flipped and turned.
#pragma once

#include "designers/pointToPoint/screen/DesignPanel.h"

namespace pointToPoint {

class CopiesPanel : public DesignPanel {
    Q_OBJECT

  public:
    explicit CopiesPanel(PathDesign& edited);

  private:
    void makeSize(Panel& tool);
    void makeFlip(Panel& tool);
    void makeRotate(Panel& tool);
};

}  // namespace pointToPoint
