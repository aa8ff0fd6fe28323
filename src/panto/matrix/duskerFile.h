// The ".dsk" files of matrix designs, each with its pattern in it and a thumbnail beside it. Whatever fails
// has been told to the user, and has changed neither the design nor an old file.
#pragma once

#include <string>

class Quennet;

namespace duskerFile {

/// Both let the user choose the file.
bool saveDuskerDesign(const Quennet& design);
bool ReadDuskerDesign(Quennet& design);

/// In the folder of these designs and in lower case, whichever folder and extension the name has. An old file
/// is replaced only when the user says so.
bool saveAs(const Quennet& design, const std::string& name);
/// A design that does not fit the safe area is not opened.
bool open(Quennet& design, const std::string& path);

/// Writes the whole design as one native pattern.
bool saveAsPattern(const Quennet& design, const std::string& path);

}  // namespace duskerFile
