// The stitches of a placement: the one place where they are cut and where their end points are nudged, so
// that what is drawn is what is sewn. What they are cut from is the first of these that is in force:
//
//     what the clipping regions left, "c";  the fabric compensation;  the ditch line;  the placed pattern,
//     "b".
//
// Asking twice costs nothing and does no harm: stitches that are still those of the same lines and settings
// are not cut again, and no nudge is added twice. So nobody has to keep a flag of whether they are current.
#pragma once

#include "placement/shaped/ends/EndPointAdjust.h"
#include "sewing/placing/fingerprint.h"

#include <optional>
#include <string>

struct SegmentArray;

namespace platform {
class Picture;
}

class PlacedStitches {
  public:
    static PlacedStitches& shared();

    bool ditchMode = false;  // the quilter wants the ditch sewn, where the placement has one

    /// Also for the fill "Border Only", which has nothing else.
    bool isDitchSewn() const;

    /// The stitches as they are to be sewn. Nudges of stitches that are no more are forgotten.
    void prepare();
    /// The same without the nudges.
    void cut();
    /// Those of these lines, whatever is in force.
    void cutFrom(const SegmentArray& array);
    /// Those of the ditch or of the placed pattern, which the tools begin with.
    void cutPlain();
    /// When the stitches are others than at the last call, the run's table of moves is emptied, unless it is
    /// to be kept for a run that goes on.
    void handToRun(bool keepMoves);
    std::optional<Fingerprint> handedToRun() const { return handedOn; }
    /// Those that were handed to it last.
    void noteSewn() { sewn = handedOn; }
    bool haveChangedSinceSewn() const { return sewn && sewn != handedOn; }

    // End points

    static EndPointAdjust& ends();
    /// Lists the starts and ends of the stitches anew when the stitches have changed or when forced to:
    /// "INITOK". Else "INITBYPASSED", or "NOPATTERN" without stitches. Those of the same stitches keep their
    /// nudges.
    std::string initEndPoints(bool forceInit);
    /// What clipping regions leave has ends of its own. Those of the whole pattern are kept for when the
    /// regions are changed or given up.
    void putEndsOfWholeAside();
    void takeUpEndsOfWhole();
    /// Nothing happens while the nudges are not active, or belong to other stitches.
    void applyEndPointNudges();
    /// Takes all back and switches them off. The stitches follow at the next prepare().
    static void clearNudges();
    /// Above the kept picture: the nudged stretches, and the selected point if asked for.
    static void drawNudges(platform::Picture& picture, bool showNode);

  private:
    /// All that a cut depends on, and what came of it.
    struct Cut {
        Fingerprint source, stitches;
        int stitchesPerInch;
        float areaWidth, areaHeight;
        bool sewThru;
        int sidesClipped;

        bool operator==(const Cut&) const = default;
    };
    static Cut describeCut(Fingerprint source);
    bool areListed() const;

    struct ListedEnds {
        EndPointAdjust ends;
        std::optional<Fingerprint> stitches;
    };

    std::optional<Cut> lastCut;
    std::optional<Fingerprint> listed;  // the stitches that the end points belong to
    ListedEnds endsOfWhole;
    std::optional<Fingerprint> handedOn, sewn;
    bool areNudged = false;
};
