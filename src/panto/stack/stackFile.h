// The files of a stack. A saved one is a native pattern of all its stitches, followed by the text of the
// stack and by the files of its patterns: so it can be opened either way, also where those patterns are not.
#pragma once

#include "panto/stack/PantoQuilt.h"

#include <optional>
#include <string>
#include <string_view>

namespace stackFile {

/// With its thumbnail. False when nothing was written, which the user has been told; an old file is as it
/// was.
bool savePantoQuiltAsKPF(PantoQuilt& stack, const std::string& path, double xOffset = 0);

/// Whether the text of a native file can be opened as a stack.
bool holdsStack(std::string_view fileText);

/// The stack with its patterns, which are put into the folder; also of the older form with one or two rows.
/// Nothing for a damaged file, which the user has been told.
std::optional<PantoQuilt> openStackText(std::string_view fileText, PantoWorkFolder& folder);

/// Makes a native file, whose text is given, the pattern of the selected rows. False when it cannot be read,
/// which the user has been told.
/// `name` is for a pattern that is not to go by the name of its file.
bool loadPlainPattern(PantoQuilt& stack, const std::string& path, std::string fileText,
                      PantoWorkFolder& folder, std::string name = {});

}  // namespace stackFile
