// Copies, moves and deletes the files that are selected in the file dialog, each with its thumbnail. What was
// copied or cut last lies in the folder "tmp\copyBuf\", and can be pasted again and again until the next
// time.
//
// No design may get lost on the way: each file is whole in one place or the other at every moment, nothing is
// overwritten, and the user is told of whatever stayed behind.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace copyBuffer {

using Paths = std::vector<std::string>;

std::string folder();

/// Asked before each file, and once more behind the last: false stops.
using GoOn = std::function<bool(int done, int all)>;

/// Copies all of them, or none when the user stops it.
void copy(const Paths& files, const GoOn& goOn);
void cut(const Paths& files, const GoOn& goOn);
void pasteInto(const std::string& target, const GoOn& goOn);

void deleteFiles(const Paths& files, const GoOn& goOn);

}  // namespace copyBuffer
