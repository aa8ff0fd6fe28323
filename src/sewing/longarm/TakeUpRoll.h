// The roll onto which the sewn part of a quilt is wound. As it grows it leaves less room under the arm, so
// later slices have to be lower. Lengths are inches.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class TakeUpRoll {
  public:
    static TakeUpRoll& shared();

    /// All slices as low as the last has to be, all as high as the first may be, or each as high as it can.
    enum Mode { min = 0, max = 1, best = 2 };

    int modeType = min;
    float startDiameter = 1.5F;
    float quiltThickness = 0.25F;
    float quiltLength = 48;
    float safeHeightInit = 8;  // of the first slice

    /// The one height of all slices; for `best` the places of the cuts, measured from the quilt's start. The
    /// quilter is told when the roll leaves no room before the quilt ends.
    std::vector<float> getSlices() const;

    std::string toString() const;
    /// What is missing, or of no use, gets its default.
    void toObject(std::string_view text);
    void readVlParms();
    void saveVlParms() const;

  private:
    std::vector<float> getSliceHeights() const;
};
