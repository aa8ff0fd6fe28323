// A folder that somebody has named, in the file dialog or in the copy tool.
#pragma once

#include <string>

/// From the answer of a message box that asks for a text. Says so when the folder cannot be made.
void createNamedFolder(const std::string& parentFolder, const std::string& answer);
