// The text of a quilt file: eight lines of sizes, 44 for each block, column by column, then a copy of every
// pattern. Saved quilts, the default quilt and undo steps are all of this form.
#pragma once

#include "quilt/blocks/Quilt.h"

#include <optional>
#include <string>
#include <string_view>

namespace quiltText {

enum class Selection { leftOut, kept };
/// Of the quilt that is being laid out. Different patterns of one name get names of their own.
std::string write(Selection selection);

struct Contents {
    Quilt quilt;
    std::vector<Block> blocks;                            // column by column
    std::vector<std::shared_ptr<BlockPattern>> patterns;  // their paths are bare file names
};
/// Nothing for a damaged text. Changes nothing.
std::optional<Contents> read(std::string_view text);

/// Whether a block can have that side.
bool isSize(float inches);

/// "star.kpf" for 1, then "star (2).kpf".
std::string numberedName(std::string_view name, int number);
/// The name of a pattern file, which cannot lead out of a folder.
bool isBareName(std::string_view name);

}  // namespace quiltText
