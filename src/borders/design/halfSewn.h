// The borders that have been begun and not finished. Until it is sewn to its end, such a border opens with
// the patterns that it was begun with, whatever has become of their files.
//
// It goes by the copies of its patterns, as borderFile::patternFiles() gives them and its file holds them.
#pragma once

#include <string_view>
#include <vector>

namespace halfSewn {

/// The numbers of the parts that are left to be sewn; none for a border that is not begun, or is finished.
std::vector<int> rest(std::string_view patternFiles);
void noteRest(std::string_view patternFiles, const std::vector<int>& parts);

}  // namespace halfSewn
