// Bends the pattern of a block between two waves, its envelopes. They run across the whole quilt, so the
// patterns of a row still meet.
#pragma once

struct Block;
struct Quilt;

class Ripple {
  public:
    enum Shape { normal, zigzag, hills, valleys, arches };

    Ripple(const Block& block, const Quilt& quilt);

    /// The y of a point at `x` of the quilt that lay `below` the middle of the block's pattern.
    double rippleOffset(double x, double below, double middle) const;

  private:
    struct Envelope {
        int shape;
        int inversion;
        double period;
        double side;  // -1 is the top

        /// In heights of the block, from its middle.
        double rippleEnvelope(double x) const;
    };

    Envelope top, bottom;
    double height;
};
