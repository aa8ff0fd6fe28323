// The row that the edge-to-edge wizard is working on: the design with its height and spacing, its repeats as
// they are placed, the stitches that are left of them on the fabric, and the marks for the row after it.
#pragma once

#include "panto/edgeToEdge/PantoBox2point.h"

#include <deque>
#include <functional>
#include <memory>
#include <optional>

class placementBox;

class WizardRow {
  public:
    using ShowProgress = std::function<void(std::string_view text, int percent)>;

    WizardRow();
    ~WizardRow();

    PantoBox2point box;
    bool isOnHoop = false;
    /// The edge code of the part of the quilt that is within reach.
    std::string positionCode;
    bool isTopRow = false;

    // The design

    /// A quarter of the safe area high, without spacing. False, after a message, keeps the design before.
    bool readPattern(const std::string& path, const ShowProgress& show);
    void resetPattern();
    void forgetDesign();
    bool hasDesign() const { return design != nullptr; }
    const std::string& designName() const { return name; }

    /// In whole eighths of an inch.
    float getPatternHeight() const { return height; }
    void setPatternHeight(float inches);
    void stepPatternHeight(int direction);

    /// From the bottom of one row to the top of the next; below 0 they overlap.
    float rowSpacing() const { return spacing; }
    struct Limits {
        float lower, upper;
    };
    Limits spacingLimits() const;
    /// Nothing beyond the limits.
    void setRowSpacing(float inches);
    void stepRowSpacing(int direction);

    enum class Check { size, spacing };
    /// Asks where the rows hardly fit into the safe area. False while the wizard has to stay.
    bool checkHeightAndSpacing(Check kind) const;

    /// Across the whole safe area, in its middle: what is shown before a row is placed.
    const std::vector<MyPoint>& patternPageRow() const { return preview; }

    // Placing

    void setBoxModeForPosition();
    /// Fills the box as it lies now; one that takes no repeat is reset.
    void placeRepeats();
    /// The repeats, with breaks between them.
    const std::vector<MyPoint>& placedPointList() const { return placed; }

    // Sewing

    /// Cuts the row to the fabric and joins the pieces along its edges. False, after a message, when nothing
    /// is left.
    bool prepareRowStitches(const ShowProgress& show);
    /// It has stitches, and was not placed elsewhere since.
    bool isPrepared() const { return !stitches.empty() && placed == preparedFrom; }
    const std::vector<MyPoint>& stitchPath() const { return stitches; }
    /// Of its first and its last stitch.
    struct Ends {
        MyPoint start, end;
    };
    Ends stitchEnds() const { return {ends.start, aligned(ends.end)}; }
    /// The sewing order can be changed on the sewing screen.
    void setStitches(std::vector<MyPoint> path, const Ends& itsEnds);
    /// By how much the needle was aligned to the fabric while the row was sewn. Its last stitch and the marks
    /// for the next row go with the stitches.
    void alignTo(MyPoint sewn) { alignment = sewn; }
    /// Leaves nothing to sew, and the box waiting for its touch points.
    void startNewRow();

    enum class Mark { end, right, left };
    struct Plan {
        PantoBox2point::Next nextRowMode = PantoBox2point::Next::newRow;
        std::deque<Mark> pendingMarks;
    };
    Plan planRowMarks() const;
    MyPoint placeOf(Mark mark) const;
    /// Beside the end of the stitches, so that the threads can be reached.
    MyPoint placeClearOfEdge() const;

    /// What lies at the four corners of the safe area, as names of pictures.
    std::string_view getCornerImageList() const;
    static bool isPositionCode(std::string_view word);

  private:
    std::vector<MyPoint> fitInto(std::span<const PantoBox2point::Quad> repeatBoxes);
    MyPoint aligned(MyPoint place) const { return {place.x + alignment.x, place.y + alignment.y}; }

    std::unique_ptr<placementBox> design;
    std::string name;
    float height = 0, spacing = 0;
    std::vector<MyPoint> preview, placed, stitches;
    MyPoint placedEnd, nextStart;       // of the last repeat, and of one that would follow it
    std::vector<MyPoint> preparedFrom;  // where the stitches were placed
    Ends ends;
    MyPoint alignment;
    std::optional<MyPoint> rowEndPoint;  // where the row goes on, when no stitch is there
};

/// "3 1/4"
std::string inEighths(float inches);
