// The ways from the pantograph designer to the machine. Each returns when the sewing or the placement screen
// has closed; designFit::mustClose() tells whether the designer has to close too.
#pragma once

#include <string>

class PantoDesign;

namespace handOff {

/// What the traffic light shows.
struct Grade {
    enum Light { off, green, yellow, red };
    Light light = off;
    std::string explanation;
};
Grade gradeFit(const PantoDesign& design);

/// Zone by zone, unless the design does not fit.
void sewAsRows(PantoDesign& design);
/// All of it as one pattern that is still to be placed.
void sewAsPattern(PantoDesign& design);
/// Goes on with a zone project that the user chooses.
void resumeZoneSewing();

/// Lets the quilter measure the quilt with the needle, and gives the design that size.
void measureQuilt(PantoDesign& design);

}  // namespace handOff
