// Copies, moves and deletes the files that are selected in the file dialog, each with its thumbnail. What was
// copied or cut last lies in the folder "tmp\copyBuf\", and can be pasted again and again until the next
// time.
//
// No design may get lost on the way: nothing is deleted before it lies complete in the buffer, nothing is
// overwritten, and the user is told of whatever stayed behind.
#pragma once

#include <string>
#include <vector>

namespace copyBuffer {

using Paths = std::vector<std::string>;

std::string folder();

void copy(const Paths& files);
void cut(const Paths& files);
void pasteInto(const std::string& target);

void deleteFiles(const Paths& files);

}  // namespace copyBuffer
