// What the geometry reads of the sewing settings and of the carriage. The settings and the safe-area set-up
// fill it in; every use reads it afresh.
#pragma once

namespace sewingValues {

struct State {
    // The safe area reaches from (0, 0) to here, in inches.
    float safeAreaWidth = 42;
    float safeAreaHeight = 12;
    // As it was recorded. Some jobs work with less for a while.
    float savedSafeAreaHeight = 0;
    // Whether a path that leaves the safe area is sewn on along its edge instead of being cut there.
    bool sewThru = true;
    // When a pattern is loaded, a jump shorter than this is closed, in inches.
    float GAPTOL = 0.2F;
    // Whether pieces that clipping has left over are dropped then, up to two stitches long.
    bool REMOVEFRAGMENTS = false;

    int stitchesPerInch() const { return perInch; }
    /// Fewer than 6 is no setting and gives 8.
    void setStitchesPerInch(int count) { perInch = count < 6 ? 8 : count; }
    /// In inches.
    float stitchLength() const { return 1.0F / static_cast<float>(perInch); }

  private:
    int perInch = 10;
};
inline State state;

}  // namespace sewingValues
