// Stretches each row of a pantograph made of block patterns so that it takes up an offset over its whole
// length. The plot object hands in its rows, and has its stitches drawn and sewn through here. No screen
// switches it on at present.
#pragma once

#include "pattern/plot/plotNeighbours.h"

#include <string>
#include <vector>

class BlockPantoComp : public BlockScaling {
  public:
    static BlockPantoComp& shared();

    bool isBlockPanto = false;
    bool scaleStitches = false;  // they are drawn stretched too

    std::string scaleType() const override;
    float scalePoint(float x, int stitch, float offsetScale) const override;
    /// A list that does not suit the stitches changes nothing.
    void loadData(const std::string& rowList, std::span<const PlotLine> stitches) override;

    /// In inches, to 3 decimals.
    float offset() const { return xOffset; }
    void makeScales(float newOffset);
    /// -1 for a stitch that lies in none.
    int getRow(int stitch) const;
    /// A heading, and a line for each row.
    std::vector<std::string> getScaleReport() const;

  private:
    struct Row {
        int first = 0, last = 0;
        float width = 0, height = 0;
        int stitchCount = 0;
        float density = 0;
    };
    std::vector<Row> rows;
    std::vector<float> scales;
    float xOffset = 0;
};
