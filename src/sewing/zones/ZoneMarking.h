// Stitches the marks against which later zones are laid, while the placement is still that of the zone just
// sewn. frmMarkZoneOptions shows it. Whatever moves the carriage does so under Stop, and ends there.
#pragma once

#include "zones/model/Zone.h"

#include <functional>
#include <string>
#include <vector>

class ZoneMarking {
  public:
    struct Mark {
        ZoneMark inDesign;
        MyPoint place;  // on the machine
        bool isMarked = false;
    };
    enum class Mode { singleStitch, sew, sewWithBobbinPull };

    /// They begin at the end that is nearer to the carriage.
    explicit ZoneMarking(ZoneAddress sewn);

    /// Shows the screen for pulling the bobbin thread at the start or the end of a mark.
    std::function<void(MyPoint)> pullBobbinAtStart, pullBobbinAtEnd;

    /// None for a zone that has none; nothing below may be called then.
    const std::vector<Mark>& marks() const { return list; }
    std::size_t markIndex() const { return index; }
    const Mark& current() const { return list[index]; }
    bool allMarked() const;

    Mode mode() const { return markMode; }
    /// It is kept for the next time.
    void setMode(Mode newMode);

    /// To the next mark for 1, the one before for -1, and the current one for 0.
    void goToMark(int step);
    /// An inch to the left for -1 or to the right for 1, to see the mark; the next time back to it.
    void outAndBack(int direction);
    void stitchMark();
    void pullBobbinHere();

  private:
    bool moveTo(MyPoint place);
    bool stitchAt(const std::vector<MyPoint>& places);
    bool sewShape();
    bool mayStitchOutside() const;

    std::vector<Mark> list;
    std::size_t index = 0;
    Mode markMode;
    bool isOut = false;
};
