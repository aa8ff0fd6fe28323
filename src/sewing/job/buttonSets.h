// Where the buttons of a front panel stand, by the two layout texts of its file: rows joined by ".", each a
// count ("2.2") or widths in percent ("3-20-60-20"), perhaps with a height ("2:30"); or "FILE:" and the name
// of a file with a rectangle for each button.
#pragma once

#include <QRectF>

#include <functional>
#include <string_view>
#include <vector>

namespace buttonSets {

enum class Set { main, second };

struct Cell {
    int button = 0;
    QRectF place;  // in fractions of the set's room
};

struct Layout {
    std::vector<Cell> cells;
    int rows = 0;            // none when it has no button to show
    bool fillsRoom = false;  // all that the other set leaves, however many rows that makes
};

/// A button that is not shown leaves its room to the others in its row. Places beyond the set's last button
/// stay empty.
Layout layoutButtonSet(std::string_view layoutText, Set set, const std::function<bool(int button)>& isShown);

}  // namespace buttonSets
