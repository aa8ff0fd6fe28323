// A range of the random edits, shown as a band on a scale. A touch moves its nearer end there, and each end
// has two arrows.
#pragma once

#include "ui/panel/Panel.h"

namespace fill {

struct EditRange;

class RangeBar : public Panel {
  public:
    RangeBar(std::string_view title, EditRange& range);
};

}  // namespace fill
