// Puts straight segments into an order and a direction in which they are sewn in few runs. Ends meet when
// they are the same to two decimals. The order editor has an engine of its own.
#pragma once

#include <array>
#include <string>
#include <vector>

namespace sewingOrder {

class PlotOptimizer {
  public:
    /// x1, y1, x2, y2, and a value that travels with the segment.
    using Column = std::array<double, 5>;

    /// Rewrites the table in sewing order, with every value rounded to two decimals.
    void Optimize(std::vector<Column>& table);
    /// Five squares side by side, whose trees are listed in the debug log.
    void testMe();

    /// The segments of the last table in their new order, counted from 1 and joined by blanks. Negative: it
    /// is sewn backwards.
    std::string getOptPath() const;

  private:
    std::vector<int> optPath;
};

}  // namespace sewingOrder
