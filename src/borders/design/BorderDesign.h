// All that the quilter has decided about one border, as a plain value: what a border file holds, and what an
// undo step brings back. BorderObj lays it out.
#pragma once

#include "borders/strip/borderLines.h"
#include "borders/strip/GapManager.h"
#include "borders/strip/SewAlignment.h"

/// Where the L of a corner pattern lies, in sides of the corner square. The outer leg runs along the border,
/// the side leg down the side of the quilt.
struct CornerParms {
    float alongOffset = 0, acrossOffset = 0;  // from the end of the strip, and from its outer edge
    float outerLegLength = 0, outerLegWidth = 0;
    float sideLegLength = 0, sideLegWidth = 0;

    static constexpr std::array<float CornerParms::*, 6> all() {
        return {&CornerParms::alongOffset,   &CornerParms::acrossOffset,  &CornerParms::outerLegLength,
                &CornerParms::outerLegWidth, &CornerParms::sideLegLength, &CornerParms::sideLegWidth};
    }
};

enum class PatternKind { corner, fill, center };
inline constexpr std::array patternKinds{PatternKind::corner, PatternKind::fill, PatternKind::center};

/// The parts of a border from left to right, by their letters (see borderWords.h).
struct BorderParts {
    /// Small letters are mirrored end to end; a blank stands between parts that are not joined.
    std::string borderString;
    /// The same without the blanks.
    std::string letters;
    /// One for each part; small letters are upside down.
    std::string verticalFlips;
};

struct BorderDesign {
    static constexpr int mostRepeats = 400;

    std::string operationMode = "ADVANCED";  // in "EZ" the designer offers less
    BorderEdge borderEdge = BorderEdge::top;
    BorderType borderType = BorderType::miter;
    float autoBorderWidth = 0;
    borderLines bLines;
    float areaWidth = 0;          // of the safe area by which a long border is cut into zones; 0 if unknown
    bool ghostMirroring = false;  // kept for the file's sake

    // The patterns. An empty name is none.

    std::string cornerFileName, fillPatternFileName, centerPatternFileName;
    std::string& fileName(PatternKind kind);
    const std::string& fileName(PatternKind kind) const;

    bool cornerLock = true;  // the corner editor changes both corners alike
    float CornerScale = 0;
    float cornerRotate = 0;
    bool baseCornerFlip = false;
    Sided<bool> cornerFlip;
    Sided<CornerParms> cornerParms;

    int fillPatternReps = 1;  // on each side of the middle, where there is one
    bool autoFill = true;
    bool fillPatternHFlips = false, fillPatternHFlipHalf = false, fillPatternHFlipAlt = false;
    bool fillPatternVFlips = false, fillPatternVFlipAlt = false;

    int centerPatterns = 0;
    bool centerPatternHFlip = false, centerPatternVFlip = false;

    // How they meet

    enum Join { CornerToBorder, BorderToBorder, BorderToMiddle, MiddleToMiddle };
    /// A letter for each Join: "W" edge to edge, "E" by their ends, "S" spaced, "X" there is no such join.
    /// The fifth is only kept.
    std::string joinCode = "WWWWL";
    GapManager gapManager;
    /// The origin of the places that were taken with the needle.
    std::string markedFrom;
    /// Where the quilter wants the fills to begin and to end. Only x counts.
    Sided<MyPoint> userEdge{{emptyPoint, emptyPoint}, {emptyPoint, emptyPoint}};
    Sided<SewAlignment> sewAlign;

    // Changes

    bool takesCorners() const { return borderType == BorderType::corner || borderType == BorderType::block; }
    bool hasBareEnds() const { return borderType == BorderType::noCorners; }
    bool hasCorners() const { return takesCorners() && !cornerFileName.empty(); }
    bool hasCenter() const { return centerPatterns > 0 && !centerPatternFileName.empty(); }
    /// A style without corners loses its corner pattern.
    void setBorderType(BorderType type);

    /// After a change of the patterns: joins come into being, and cease to be.
    void updateJoinCode();
    /// Keeps the point on the strip, and clear of the other one.
    void setUserEdge(BorderSide side, MyPoint place);
    void clearEndPoints() { userEdge = BorderDesign().userEdge; }

    /// For the other edge of the quilt: the corners change places.
    void flipBorderParms();
    void reverseDir();
    void swapCornerOffsets(BorderSide side);

    // What follows from it

    BorderParts makeBorderString() const { return makeBorderString(fillPatternReps); }
    BorderParts makeBorderString(int repeats) const;
    /// Resets the gaps that the designer's action has made pointless, and carries the others over.
    void resetGapsForAction(std::string_view guiAction, const BorderParts& before, const BorderParts& now);
    /// For the usage record.
    std::string getParms() const;
};
