/*
 * Writes a border design as tagged lines and reads it back. Writer collects the lines and joins
 * them at the end; Reader looks each value up by its tag, so the order of the lines and the blank
 * ones between them do not matter to it. Names and ranges must agree on both sides: a tag changed
 * in toString has to change in toObject as well. Reading first checks the style and the strip, and
 * only then touches the design, field by field, with numbers held within limits.
 */
#include "borders/design/designText.h"

#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "zones/model/ZoneMargins.h"

#include <algorithm>
#include <cmath>

namespace borders {

namespace {

// One tag and the member it stands for in each corner. Writing and reading both go through this
// table, so that they cannot disagree: OUTEROFFSETLEFT is the left corner's acrossOffset,
// OUTEROFFSETRIGHT the right corner's alongOffset.
struct ParmTag {
    std::string_view name;
    float CornerParms::*left, CornerParms::*right;
};
// The two offsets of the right corner are named the other way round.
constexpr ParmTag parmTags[] = {
    {"OUTEROFFSET", &CornerParms::acrossOffset, &CornerParms::alongOffset},
    {"OUTERLEGLENGTH", &CornerParms::outerLegLength, &CornerParms::outerLegLength},
    {"OUTERLEGWIDTH", &CornerParms::outerLegWidth, &CornerParms::outerLegWidth},
    {"SIDEOFFSET", &CornerParms::alongOffset, &CornerParms::acrossOffset},
    {"SIDELEGLENGTH", &CornerParms::sideLegLength, &CornerParms::sideLegLength},
    {"SIDELEGWIDTH", &CornerParms::sideLegWidth, &CornerParms::sideLegWidth},
};
// The side comes first in some tags and last in others: LEFTFLIP and LEFTALIGN, but
// OUTERLEGWIDTHLEFT, and USERLEFTEDGE with it in the middle.
constexpr Sided<std::string_view> sideWords{"LEFT", "RIGHT"};

std::string tagName(std::string_view start, std::string_view end) {
    return std::string(start).append(end);
}

class Writer {
  public:
    void line(std::string text = {}) { lines.push_back(std::move(text)); }
    // makeTag takes the value first and the name second, the reverse of the order here.
    void word(std::string_view name, std::string_view value) { line(xmiUtils::makeTag(value, name)); }
    void flag(std::string_view name, bool value) { word(name, Utils::formatOnOff(value)); }
    void number(std::string_view name, auto value) { word(name, numbers::toText(value)); }
    std::string all() const { return text::join(lines, text::lineEnd); }

  private:
    std::vector<std::string> lines;
};

// The values stand inside an element of their own, which readCornerParms gets as its whole text.
// The blank lines only set the groups apart for the eye.
void writeCornerParms(const BorderDesign& design, Writer& write) {
    write.line("<CORNERPARMS>");
    write.flag("LOCK", design.cornerLock);
    write.number("CORNERSCALE", design.CornerScale);
    write.number("CORNERROTATE", design.cornerRotate);
    write.flag("BASEFLIP", design.baseCornerFlip);
    for (const BorderSide side : bothSides) {
        if (side == BorderSide::right) write.line();
        write.flag(tagName(sideWords[side], "FLIP"), design.cornerFlip[side]);
        if (side == BorderSide::left) write.line();
        for (const auto& [name, left, right] : parmTags) {
            if (name == "SIDEOFFSET") write.line();
            write.number(tagName(name, sideWords[side]),
                         design.cornerParms[side].*(side == BorderSide::left ? left : right));
        }
    }
    write.line("</CORNERPARMS>");
}

// It holds a view and hands out views into it, so the text must outlive the reader and every word
// taken from it.
struct Reader {
    std::string_view text;

    std::string_view word(std::string_view name) const { return xmiUtils::viewTag(text, name); }
    bool flag(std::string_view name) const { return Utils::isOn(word(name)); }
    // Numbers out of range are pulled to the limit, not refused: 20000 is read as 10000.
    float number(std::string_view name) const {
        return std::clamp(numbers::toFloat(word(name)), -farthest, farthest);
    }
    // The limits of number() keep the cast within an int. Fractions are cut off and negatives
    // become 0, so with a most of 2, 1.9 gives 1 and 7 gives 2.
    int count(std::string_view name, int most) const {
        return std::clamp(static_cast<int>(number(name)), 0, most);
    }

    /// Beyond this no number of a border is meant.
    static constexpr float farthest = 10000;
};

// The stored LOCK is not looked at: after reading, the corners are locked whatever the text says.
void readCornerParms(const Reader& read, BorderDesign& design) {
    design.cornerLock = true;
    design.CornerScale = read.number("CORNERSCALE");
    design.cornerRotate = read.number("CORNERROTATE");
    design.baseCornerFlip = read.flag("BASEFLIP");
    for (const BorderSide side : bothSides) {
        design.cornerFlip[side] = read.flag(tagName(sideWords[side], "FLIP"));
        for (const auto& [name, left, right] : parmTags)
            design.cornerParms[side].*(side == BorderSide::left ? left : right) =
                read.number(tagName(name, sideWords[side]));
    }
}

// What is missing or unknown is spaced.
std::string soundJoinCode(std::string_view stored) {
    // The result has five places whatever the length of the stored text. A shorter one is filled
    // up from these letters, so WE becomes WESSL, and what follows the fifth letter is dropped.
    std::string code = "SSSSL";
    for (std::size_t i = 0; i < std::min(code.size(), stored.size()); ++i) {
        // X is not among the known letters for the join of corner and border.
        const std::string_view known = i == BorderDesign::CornerToBorder ? "WES" : "WESX";
        if (known.find(stored[i]) != known.npos || (i == 4 && stored[i] != 'S')) code[i] = stored[i];
    }
    return code;
}

// Written as "at most" so that a coordinate that is not a number fails too, as every comparison
// with it is false.
bool isNear(MyPoint point) {
    return std::fabs(point.x) <= Reader::farthest && std::fabs(point.y) <= Reader::farthest;
}

// Points 0 and 3 are the ends of the outer edge, 7 and 4 those of the inner one below them. The
// length is taken with its sign, so a strip that runs from right to left is refused; the height
// must be enough at both ends.
bool isUsable(const StripPoints& strip) {
    constexpr float least = 0.01F;
    return std::ranges::all_of(strip, isNear) && strip[3].x - strip[0].x >= least &&
           distance(strip[0], strip[7]) >= least && distance(strip[3], strip[4]) >= least;
}

void readEnds(const Reader& read, BorderDesign& design) {
    // Cleared first, so that a side whose edge is refused below does not keep the one from the
    // design's earlier state.
    design.clearEndPoints();
    for (const BorderSide side : bothSides) {
        MyPoint edge;
        edge.toObject(read.word(tagName("USER", sideWords[side]) + "EDGE"));
        if (isNear(edge)) design.userEdge[side] = edge;
        SewAlignment& align = design.sewAlign[side];
        align.toObject(read.word(tagName(sideWords[side], "ALIGN")));
        // One point out of range drops the whole alignment, since an end without its handle would
        // be another line. The handle is looked at only where there is one.
        if (!isNear(align.getEndPoint()) || (align.hasHandle() && !isNear(align.getHandle()))) align = {};
    }
}

}  // namespace

std::string toString(const BorderDesign& design, std::string_view copyright) {
    Writer write;
    write.word("OPERATIONMODE", design.operationMode);
    write.word("BORDEREDGE", wordOf(design.borderEdge));
    write.word("BORDERTYPE", wordOf(design.borderType));
    write.word("JOINS", design.joinCode);
    write.number("AUTOWIDTH", design.autoBorderWidth);
    write.word("LCFILE", design.cornerFileName);
    write.line();
    writeCornerParms(design, write);
    write.line();
    write.word("FILLFILE", design.fillPatternFileName);
    write.number("FILLREPS", design.fillPatternReps);
    write.flag("HFLIPS", design.fillPatternHFlips);
    write.flag("HALFFLIP", design.fillPatternHFlipHalf);
    write.flag("ALTFLIP", design.fillPatternHFlipAlt);
    write.flag("VFLIPS", design.fillPatternVFlips);
    write.flag("ALTVFLIP", design.fillPatternVFlipAlt);
    write.word("CENTERFILE", design.centerPatternFileName);
    write.flag("CENTERHFLIP", design.centerPatternHFlip);
    write.flag("CENTERVFLIP", design.centerPatternVFlip);
    write.number("CENTERPATTERNS", design.centerPatterns);
    write.flag("AUTOFILL", design.autoFill);
    write.flag("GHOSTMIRROR", design.ghostMirroring);
    write.word("USERLEFTEDGE", design.userEdge.left.toString());
    write.word("USERRIGHTEDGE", design.userEdge.right.toString());
    write.word("COPYRIGHT", copyright);
    // The strip and the gaps go in without a tag added here; their own text has to carry BLINES
    // and GAPS, under which toObject looks for them.
    write.line(design.bLines.doString());
    write.line(design.gapManager.doString());
    for (const BorderSide side : bothSides)
        if (design.sewAlign[side].isSet())
            write.word(tagName(sideWords[side], "ALIGN"), design.sewAlign[side].doString());
    if (design.areaWidth > 0) write.number("AREAWIDTH", design.areaWidth);
    if (!design.markedFrom.empty()) write.word("MARKEDFROM", design.markedFrom);
    return write.all();
}

bool toObject(std::string_view text, BorderDesign& design) {
    // A notice may say anything, tags too.
    const std::string withoutNotice = xmiUtils::removeTag(text, "COPYRIGHT");
    // The reader only views the text, so the shortened copy needs a name and must last to the end
    // of the function.
    const Reader read{withoutNotice};
    const auto type = typeOf(read.word("BORDERTYPE"));
    // Read into a copy, because the strip can still be refused. After the check below nothing
    // fails any more, and the design can be overwritten in place.
    borderLines strip = design.bLines;
    strip.toObject(read.word("BLINES"));
    if (!type || !isUsable(strip.getBorder())) return false;

    design.bLines = strip;
    design.operationMode = read.word("OPERATIONMODE");
    // Any word but BOTTOM, or none, means the top edge.
    design.borderEdge = read.word("BORDEREDGE") == "BOTTOM" ? BorderEdge::bottom : BorderEdge::top;
    design.borderType = *type;
    design.joinCode = soundJoinCode(read.word("JOINS"));
    design.autoBorderWidth = read.number("AUTOWIDTH");
    // Zero or less is no width to work with, so the strip just read supplies one.
    if (design.autoBorderWidth <= 0) design.autoBorderWidth = strip.getAvgDims().y;
    design.cornerFileName = read.word("LCFILE");
    readCornerParms({read.word("CORNERPARMS")}, design);
    design.fillPatternFileName = read.word("FILLFILE");
    design.fillPatternReps = read.count("FILLREPS", BorderDesign::mostRepeats);
    design.fillPatternHFlips = read.flag("HFLIPS");
    design.fillPatternHFlipHalf = read.flag("HALFFLIP");
    design.fillPatternHFlipAlt = read.flag("ALTFLIP");
    design.fillPatternVFlips = read.flag("VFLIPS");
    design.fillPatternVFlipAlt = read.flag("ALTVFLIP");
    design.centerPatternFileName = read.word("CENTERFILE");
    design.centerPatternHFlip = read.flag("CENTERHFLIP");
    design.centerPatternVFlip = read.flag("CENTERVFLIP");
    design.centerPatterns = read.count("CENTERPATTERNS", 2);
    // The value may be a word for on or a number other than 0; toString writes the word.
    design.autoFill = read.flag("AUTOFILL") || read.number("AUTOFILL") != 0;
    design.ghostMirroring = read.flag("GHOSTMIRROR");
    design.gapManager.toObject(read.word("GAPS"));
    readEnds(read, design);
    // A positive AREAWIDTH wins; a zone's width is turned into an area's only where there is none.
    design.areaWidth = read.number("AREAWIDTH");
    // Older files have the width of a zone.
    if (const float zone = read.number("ZONEWIDTH"); zone > 0 && design.areaWidth <= 0)
        design.areaWidth = zone / ZoneMargins::zCurrentH();
    design.markedFrom = read.word("MARKEDFROM");
    return true;
}

}  // namespace borders
