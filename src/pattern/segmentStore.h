// What the pattern designer edits: its top layer in one of two buffers, the bottom layer for tracing, the
// mirror lines, and a copy of the top layer as it was last saved or read. Pattern files are read into it, and
// everything that edits, draws or flattens the design works on its positions directly.
//
// The top layer is positions 0 to segmentCount - 1 of the active buffer, in sewing order. What stands behind
// them is kept for redo, and the position right behind the last one is where sketching goes on. Where a
// segment does not start at the end of the one before, the thread is trimmed.
//
// An edit that makes a new layer from the old one calls setSpareBuffer(), writes into the spare buffer while
// it reads the active one, and then calls flipBuffer().
#pragma once

#include "core/files/Stacker.h"
#include "geometry/curves/Segment.h"

#include <array>
#include <cstdlib>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace ArrayHandler {

/// Room for a whole layer, where a position never written to holds a new segment. It takes memory only as far
/// as it was written to.
class SegmentTable {
  public:
    static constexpr int mostSegments = 500'000;

    SegmentTable();
    Segment& operator[](int position) { return positions.get()[position]; }
    std::span<Segment> first(int count) { return {positions.get(), static_cast<std::size_t>(count)}; }

  private:
    struct Release {
        void operator()(Segment* memory) const { std::free(memory); }
    };
    std::unique_ptr<Segment, Release> positions;
};

/// The designer's screen as the store needs it.
class DesignView {
  public:
    /// Draws the design upon a fresh background.
    virtual void redrawPattern() = 0;
    /// Makes the background anew, to which the bottom layer belongs.
    virtual void refreshBackground() = 0;
    /// Leaves the mode in which the design is dragged by a box.
    virtual void endBoxMode() = 0;
    /// The design has no file any more: the file's name goes from the screen and its title.
    virtual void forgetFileName() = 0;
    /// The design has been saved there.
    virtual void showFileName(const std::string& path) = 0;
    /// The template behind the design goes.
    virtual void forgetTemplate() = 0;

  protected:
    ~DesignView() = default;
};

struct State {
    std::array<SegmentTable, 2> segmentBuffer;
    int activeSlot = 0;
    int spareSlot = 1;
    int segmentCount = 0;
    int redoMark = -1;  // the last position that redo may bring back

    SegmentTable bottomLayer;
    int bottomCount = 0;

    std::vector<Segment> mirrorLines = std::vector<Segment>(4101);
    int mirrorCount = 0;
    int mirrorRedoMark = 0;

    std::vector<Segment> savedCopy;
    bool hasSavedCopy = false;
    std::string savedFileName;

    int lineColor = 0;  // of segments that come from files, which know no colours; the settings fill it in
    Stacker undoStack;  // of the designer
    DesignView* view = nullptr;
};
inline State state;

inline SegmentTable& activeBuffer() {
    return state.segmentBuffer[state.activeSlot];
}
inline SegmentTable& spareBuffer() {
    return state.segmentBuffer[state.spareSlot];
}
inline std::span<Segment> topLayer() {
    return activeBuffer().first(state.segmentCount);
}
inline std::span<Segment> mirrors() {
    return std::span(state.mirrorLines).first(state.mirrorCount);
}

/// Changes the count within its limits; the user is told when the design is too large. 0 makes the layer
/// empty and ends redo: a new count is set by 0 and then the count.
void addSegmentCount(int delta);
/// Replace the top layer and the mirrors by what a file holds.
void setTopLayer(std::span<const Segment> segments);
void setMirrors(std::span<const Segment> mirrors);
void setSpareBuffer();
/// The spare buffer becomes the top layer, with so many segments.
void flipBuffer(int count);

/// While sketching: one segment less, and one more again.
void undoSegment();
void redoSegment();

void unselectAll();

/// Peels the design: the top layer goes first, with the next call the mirrors, then the bottom layer. One
/// that bears a copyright notice may go at once, if the user agrees.
void clearPattern();
/// Empties the top layer and the mirrors without asking.
void resetPattern();

void clearSavedCopy();
/// An empty design leaves the copy as it is.
void keepSavedCopy(std::string_view fileName);
std::string getSavedFileName();
/// Selection and colour do not count.
bool isSameShape(const Segment& a, const Segment& b);
/// Whether the design is exactly what that file holds. An empty one never is.
bool isUnchangedSinceSave();

void copyToBottomLayer();
void swapLayers();

// Both layers become one, in which the bottom layer's segments come first. They stay as they are when that
// would be too large, which the user is told.
void mergeBottomToTop();
void mergeTopToBottom();

}  // namespace ArrayHandler
