// The rows of a design as they stand in a zone project, each in a block "ROW0", "ROW1" and so on. Called by
// the holder, and by the check whether a project fits the machine.
#pragma once

#include "zones/holder/RowData.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace rowText {

/// With `clearBreaks` a pattern ends on the first point of the next one, where that lies near.
std::string write(const RowData& row, bool clearBreaks);
/// Nothing when counts, indexes, boxes and points do not agree. Whether a duplicate's source exists is left
/// to the caller.
std::optional<RowData> read(std::string_view block);
/// For developers.
std::string report(const RowData& row);

/// All that stands before the rows.
std::string_view header(std::string_view project);
/// The values of the blocks, as far as they follow one another whole.
std::vector<std::string_view> blocks(std::string_view project);
/// The envelopes in the header. Older projects lack them or those of some rows, and then there are none.
std::vector<DesignBox> envelopes(std::string_view project, std::size_t rowCount);
/// The boxes of the patterns in a block; nothing when they cannot be read.
std::optional<std::vector<DesignBox>> patternBoxes(std::string_view block);

/// Whole numbers joined by ",". Nothing when one of them is none.
std::optional<std::vector<int>> readIndexes(std::string_view list);
/// A single one.
std::optional<int> readIndex(std::string_view number);

}  // namespace rowText
