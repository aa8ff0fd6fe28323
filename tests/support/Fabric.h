// The quilt under the needle. It is moved and turned between the parts of a job, and keeps the thread and the
// marks: so a test can lead the needle as a quilter does, and hold what was sewn against the design.
#pragma once

#include "pattern/PlotLine.h"

#include <complex>
#include <gtest/gtest.h>
#include <optional>
#include <string>
#include <vector>

class Fabric {
  public:
    /// Moves it until a place of the quilt lies there on the machine, and turns it about that.
    void lay(MyPoint onQuilt, MyPoint onMachine, double degrees = 0);
    MyPoint toMachine(MyPoint onQuilt) const;
    MyPoint toQuilt(MyPoint onMachine) const;

    /// A stitch from one place of the machine to another.
    void sew(MyPoint from, MyPoint to);
    void mark(MyPoint onMachine) { marks.push_back(toQuilt(onMachine)); }
    /// Where a mark was stitched that is to stand for this place of the design. A quilter takes no other.
    std::optional<MyPoint> markFor(MyPoint onQuilt) const;

    // For the next day.
    std::string toText() const;
    static Fabric read(std::string_view text);

    std::vector<PlotLine> thread;  // on the quilt
    std::vector<MyPoint> marks;

  private:
    std::complex<double> turn = 1, shift;
};

/// Whether every stitch lies so near to the design, and all of the design has been sewn.
testing::AssertionResult isSewnAsDesigned(const std::vector<PlotLine>& thread,
                                          const std::vector<PlotLine>& design, double tolerance = 0.05);
