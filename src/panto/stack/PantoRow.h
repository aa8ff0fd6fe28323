// One band of a pantograph stack: a pattern, its size, and how it is repeated across the quilt. Lengths are
// inches; x runs from the left edge of the quilt, y down from its top. Drawing, printing, saving and sewing
// all go by repeats(), so they cannot disagree.
#pragma once

#include "panto/stack/PantoWorkFolder.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Modes 0 to 8 are a group plus a nesting.
namespace repeatMode {
enum Nesting { nestFit = 0, nestEnds = 1, nestWidth = 2 };
enum Group {
    fixedCount = 0,  // `reps` repeats are stretched over the row
    filled = 3,      // the count that needs the least stretching
    natural = 6      // as many as fit, unstretched
};
inline constexpr int equalCenter = 9;  // each in the middle of an equal share of the row
inline constexpr int equalEdges = 10;  // the first and the last at the ends of the row

/// "nest-fit", "nest-ends", "nest-width", "equal-center", "equal-edges".
std::string_view label(int mode);
}  // namespace repeatMode

/// Which repeats are mirrored, counted from 1.
enum FlipScheme { flipNone = 0, flipAll = 1, flipOdds = 2, flipEvens = 3 };

/// What becomes of a repeat that reaches beyond an end of its row.
enum WrapMode { wrapOff = 0, wrapAround = 1, wrapExclude = 2 };

class PantoRow {
  public:
    /// However narrow a pattern is.
    static constexpr int mostRepeats = 2000;
    /// That a person can ask for.
    static constexpr int mostChosenRepeats = 50;

    double top = 0, height = 0, width = 0;
    bool selected = false;
    // The stack's, as it was when the row was last laid out.
    bool vWrap = false;
    double quiltTop = 0, quiltHeight = 0;

    SharedPattern pattern;
    std::string patternfile;  // its name in the work folder
    std::string fullPatternFileName, absolutePatternFileName, copyrightInfo;
    double unitWidth = 0, unitHeight = 0;

    double patternWidth = 0, patternHeight = 0;  // a negative one mirrors the pattern
    double targetWidth = 0;
    int reps = 1;
    int repMode = 0;
    double truPantoWidth = 0;  // what the repeats cover: less than `width` in the natural modes
    float hMove = 0, vMove = 0;
    bool moveHalfFlag = false;  // every layout staggers the row anew
    int rotAngle = 0;           // degrees, counter-clockwise
    int HFlip = flipNone, VFlip = flipNone;
    int hWrapping = wrapAround;

    // Settings

    /// Takes back mode, rotation, moves and flips.
    void reset();
    void deletePanto();
    /// Fits it into the band.
    void loadPattern(SharedPattern newPattern);

    enum SizeCommand { addToSize, scaleByStep, setSides, scaleToSide, bandHeight, fitIntoBand, setBand };
    /// Width and height as the pattern lies after a quarter turn. A side of 0 is not given. With `limitFlag`
    /// the first two keep the pattern within the band.
    void setSize(SizeCommand command, double hgt = 0, double wid = 0, bool limitFlag = false);
    /// Whether it has the size that fitIntoBand gives it.
    bool isFitted() const;
    /// Of width to height, give or take a hundredth.
    bool hasOwnProportions() const;
    /// As it lies, before the stretch. Only a quarter turn counts.
    double seenWidth() const { return liesOnItsSide() ? patternHeight : patternWidth; }
    double seenHeight() const { return liesOnItsSide() ? patternWidth : patternHeight; }
    /// Adds to the moves; (0, 0) clears both.
    void setMove(double h, double v);
    void zeroHmove();
    bool isStaggered() const;
    void incrReps(int step);
    void incrRotAngle(int degrees);
    bool isItMe(double y) const { return top <= y && y < top + height; }

    // Layout

    /// Sizes and turns the pattern, and finds the count and the stretch of the mode.
    void transformPattern();
    /// Staggers the row if that is asked for, keeps its move within bounds, and places the repeats.
    void placeRepeats();

    /// Of one repeat as transformPattern left it; 0 without a pattern.
    double getPatternWidth() const { return turned ? turned->width * stretch : 0; }
    double getPatternHeight() const { return turned ? turned->height : 0; }
    double getRepeatTop() const { return top + height / 2 - getPatternHeight() / 2 + vMove; }
    /// Whether its ends lie all but one above the other.
    bool isClosedLoop() const;

    /// One repeat about the middle of its box.
    std::vector<MyPoint> transformedPoints() const;

    struct Repeat {
        MyPoint origin;
        MyPoint signs;  // -1 in a direction in which it is mirrored
    };
    /// From left to right as placeRepeats left them, without those that are excluded.
    const std::vector<Repeat>& repeats() const { return placed; }
    /// What is still to be done with those of repeats() that cross an end of the row.
    int wrapOfRepeats() const { return isContinued() ? wrapOff : hWrapping; }

    // As text

    std::string toString() const;
    /// The pattern itself is not in the text.
    void toObject(std::string_view text);
    /// Whether what was read can be laid out.
    bool isSound() const;

  private:
    /// The pattern at its size and angle, before the stretch. Rows that agree in these share it.
    struct Turned {
        SharedPattern source;
        double scaleX = 0, scaleY = 0;
        int degrees = 0;
        std::vector<MyPoint> points;
        double width = 0, height = 0;
        float leftEnd = 0, rightEnd = 0;  // where the pattern's ends lie across
    };
    bool liesOnItsSide() const { return rotAngle % 180 != 0 && rotAngle % 90 == 0; }
    void turnPattern();
    void applyRepeatMode();
    double coveredWidth(int count) const;
    int findBestCount() const;

    /// As the quilter has chosen it, but a closed pattern has no ends to be nested by.
    int nesting() const;
    /// Before the stretch.
    double endPointWidth() const;
    double getEndPointWidth() const { return endPointWidth() * stretch; }
    /// From the left side of a repeat's box to that end of the pattern that lies further left, and on the
    /// right.
    double leftDelta() const;
    double rightDelta() const;
    /// What a stagger is half of.
    double repeatWidth() const;
    void limitHMove();

    struct Layout {
        double x0 = 0, step = 0;
    };
    Layout getRepeatLayout() const;
    double shiftOf(int number) const;
    bool isContinued() const;

    std::shared_ptr<const Turned> turned;
    double stretch = 1;
    std::vector<Repeat> placed;
    std::string suppressWrapList;
};
