// What the production tests ask of their screen.
#pragma once

#include "pattern/plot/SegmentArray.h"

#include <string>
#include <string_view>

namespace production {

class TestBench {
  public:
    enum Box { statusBox, resultsBox };
    virtual void clearBox(Box box) = 0;
    virtual void addLine(Box box, std::string_view line) = 0;
    virtual void highlightTest(int index) = 0;
    virtual void setStatusText(std::string_view text) = 0;

    /// The safe area, with the pattern that is about to be traced, if any.
    virtual void setupPathPicture(std::span<const PlotLine> pattern) = 0;
    virtual void drawMove(MyPoint from, MyPoint to) = 0;

    /// Empty when none was chosen.
    virtual std::string chooseFirmwareFile() = 0;
    virtual void runFirmwareLoader() = 0;

  protected:
    ~TestBench() = default;
};

}  // namespace production
