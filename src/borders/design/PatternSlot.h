// One of the three patterns of a border, ready to be put into any block: a single line runs from left to
// right, and a corner is turned as the design says.
#pragma once

#include "borders/design/BorderDesign.h"
#include "placement/polygon/PolygonPlacement.h"

class PatternSlot {
  public:
    /// A native file. Answers the status for Utils::checkPatternReadResult; after a failure all is as it was.
    int read(const std::string& path);
    static bool isRead(int status) { return status == 0 || status == 1; }

    /// Brings what was read into its base form, unless it has that already.
    void transform(PatternKind kind, const BorderDesign& design);

    const std::string& fileName() const { return placement.fileName; }
    /// The file as it was read: it may have been changed or deleted since.
    const std::string& fileText() const { return text; }
    /// The file's notice.
    const std::string& header() const { return notice; }
    const NormalPattern& pattern() const { return placement.pattern(); }

    /// Holds the base form, with an L around it for the style "CORNER" and else a box.
    PolygonPlacement placement;

  private:
    struct Form {
        bool isL = false, isMirrored = false;
        float degrees = 0;
        bool operator==(const Form&) const = default;
    };

    std::vector<MyPoint> points;
    std::string text, notice;
    std::optional<Form> loadedForm;
};

struct PatternSlots {
    PatternSlot corner, fill, center;

    PatternSlot& operator[](PatternKind kind) {
        return kind == PatternKind::corner ? corner : kind == PatternKind::fill ? fill : center;
    }
    const PatternSlot& operator[](PatternKind kind) const {
        return kind == PatternKind::corner ? corner : kind == PatternKind::fill ? fill : center;
    }
    static PatternKind kindOfPart(char letter) {
        const char kind = borders::kindOf(letter);
        return kind == 'C' ? PatternKind::corner : kind == 'F' ? PatternKind::fill : PatternKind::center;
    }
};

namespace borders {

/// Writes a pattern of another program's format as a native file. False when that failed, which the user has
/// been told.
bool importAsNative(const std::string& path, const std::string& nativePath);
bool isNativePattern(std::string_view path);

}  // namespace borders
