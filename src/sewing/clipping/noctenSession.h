// What the clipping screen is handed and what it keeps from one opening to the next, and its options file.
#pragma once

#include "sewing/clipping/trimming.h"

#include <optional>

namespace noctenSession {

/// What a clipping is made with, beside the regions.
struct Choices {
    clipping::Keep keep = clipping::Keep::out;
    clipping::SewCode sewCode = clipping::SewCode::continuous;

    /// What "Apply" has left of the pattern: the regions trim that further.
    struct Applied {
        std::string mode, extents;
        clipping::Paths pattern;
        clipping::Limits limits;
    };
    std::optional<Applied> applied = {};
};

struct State {
    /// How the screen is to open: "BACKGROUND", "CONTINUE", "RESET" or "NEW". Afterwards how it was left:
    /// "CANCEL", or as clipping::Trimmed has it.
    std::string noctenMode;
    clipping::Path noctenWorkArea;   // the safe area, the zone or the slice
    std::optional<Choices> inForce;  // those of the clipping that the screen is to open with

    std::string majorMode = "BACKGROUND";  // or "CREATE", "APPLY": what the drawing shows
    std::string sewBorder = "NONE";        // or "SEWBORDER"; for scripts
    std::string stateText;
};
inline State state;

/// Notes the modes in `stateText`.
void toString();
/// "SAVED" brings them back; any other word, or nothing noted, sets the defaults.
void toObject(std::string_view command);

/// "Sew Continuous" where the file says nothing sound. It is written back.
clipping::SewCode readOptions();
/// A failure is told.
void saveOptions(clipping::SewCode code);

}  // namespace noctenSession
