// Goes through the text of a DXF file object by object. Each is a list of numbered values ("groups"), two
// lines for each of them, and begins with the group 0, which names its type.
#pragma once

#include "core/text/textLines.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// The drawing cannot be read; the text says why.
class DxfError : public std::runtime_error {
    using runtime_error::runtime_error;
};

class DxfObject {
  public:
    struct Group {
        int code;
        std::string_view value;
    };

    std::string type;  // in upper case
    std::vector<Group> groups;

    // The first group of that code. A text that is no number where one belongs throws a DxfError.

    double number(int code, double otherwise = 0) const;
    int whole(int code, int otherwise = 0) const;
    /// Empty when there is none; without blanks around it.
    std::string_view name(int code) const;
    /// As it stands.
    std::string_view line(int code) const;

    /// Of all groups of that code.
    std::vector<double> all(int code) const;

    static double toNumber(std::string_view value);

  private:
    const Group* find(int code) const;
};

class DxfObjects {
  public:
    explicit DxfObjects(std::string_view file);

    /// The next object. False when there is none; a text that is no DXF throws a DxfError.
    bool next(DxfObject& object);

    /// Where the text of the last object begins.
    const char* start() const { return objectStart; }

  private:
    bool readGroup();

    TextLines lines;
    DxfObject::Group group{};  // read already, of the next object
    const char* groupStart;
    const char* objectStart;
    bool hasGroup = false;
};
