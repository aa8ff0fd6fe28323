// One border: its design, its patterns, and how these lie on the strip. Change the design, then call
// renderBorder(). The designer works on the shared one; the full-border screen reads designs into its own.
//
// Further doors: borderFile.h, borderSewing.h, borderDrawing.h, borderStats.h.
#pragma once

#include "borders/design/BorderLayout.h"
#include "borders/design/cornerPlacement.h"

class BorderObj {
  public:
    static BorderObj& shared();

    BorderDesign design;
    PatternSlots patterns;

    /// A new design without patterns, as long as the safe area.
    void initBorderObject();

    // The strip

    /// Level, and in the middle of the safe area's top or bottom edge. Places on the fabric are forgotten.
    void makeBorderByDesign(float length, float thickness);
    /// The same in its own size, with its corners fitted as they were. The border is laid out.
    void layLevel();
    /// Whether it lies as it was marked on the fabric, askew or with limits.
    bool isMarked() const;
    /// Turns the border to that edge of the quilt.
    void setBorderEdge(BorderEdge edge);
    /// At the design's width. See borderLines for the handles.
    void setBorderPoint(MyPoint place, int handle, bool byWid, bool lockVert);
    /// The safe area, made as wide as the strip needs it.
    MyPoint designArea() const;
    float getBorderWidth() const { return design.bLines.getAvgDims().x; }

    // The patterns

    /// Of a native file. False when it cannot be read, which the user has been told; then nothing has
    /// changed.
    bool readPattern(PatternKind kind, const std::string& path);
    void removePattern(PatternKind kind);
    /// Whether the patterns on both sides of a join have ends to be joined by.
    bool mayJoinByEnds(BorderDesign::Join join) const;
    /// The notices of all three.
    std::string getCopyRightInfo() const;

    // L-shaped corners

    bool hasLCorners() const { return design.borderType == BorderType::corner && design.hasCorners(); }
    /// Answers the figure of FittedCorners.
    float fitCorners(borders::CornerFit fit);
    /// After a change, those that had this fit before it. Either joined fit stands for the better of the two,
    /// and for a spaced one where nothing can be joined.
    void refitCorners(std::optional<borders::CornerFit> fit);
    /// Of the two joined fits, the one that fills the strip better.
    borders::CornerFit bestJoinedFit();
    /// The fit that the corners have; none when they were set by hand.
    std::optional<borders::CornerFit> cornerFit() const;

    // Laying it out

    /// After every change. `guiAction` names the kind of change, by which gaps are reset.
    void renderBorder(std::string_view guiAction = {});
    /// The same with the number of fills that the design has, even with auto-fill.
    void renderAsStored();
    const BorderParts& parts() const { return borderParts; }
    const BorderLayout& layout() const { return borderLayout; }
    /// False when a stitch lies above or below the safe area.
    bool limitCheck() const;

    // As text

    std::string toString() const;
    /// Takes the design and reads the patterns that it names, where they are not those in hand. One that
    /// cannot be read is left out, and the user is told. False, with nothing changed, for a damaged text.
    [[nodiscard]] bool toObject(std::string_view text);
    /// The same for a design that has been read.
    void take(BorderDesign read);

    /// What was last handed to sewing: see borderSewing.h.
    std::vector<MyPoint> plotPts;

  private:
    void setSafeArea(float width);
    void transformPatterns();
    /// Where the patterns have no ends to be joined by. A join before the first that is asked goes by that
    /// one.
    void joinByEdgesWithoutEnds(BorderDesign::Join firstAsked);
    void layOut(std::string_view guiAction);

    BorderParts borderParts;
    BorderLayout borderLayout;
};
