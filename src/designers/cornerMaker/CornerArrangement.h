// The work of the corner maker: one border pattern three times around the corner of a frame, as the side
// piece, the elbow and the top piece. The frame's inner corner is at 0, 0 and its strips are 400 units wide;
// the side runs down from it and the top to the right.
#pragma once

#include "pattern/files/OlvendPattern.h"

#include <array>
#include <optional>

class CornerArrangement {
  public:
    /// A ghost is a second copy farther along the strip, to see how the border would go on. It is never
    /// handed over.
    enum Piece { side, elbow, top, sideGhost, topGhost };
    static constexpr float stripWidth = 400;

    bool hasElbow = true;
    /// Flips and drags go to the ghosts.
    bool editsGhosts = false;

    // The pattern. What cannot be used has been told to the user, and has changed nothing.

    bool selectPattern(const std::string& path);
    bool patternReady() const { return rotAngle.has_value(); }
    /// By so many degrees more; 0 takes all turns back. Flips and places begin anew.
    void rotate(float degrees);

    // The pieces

    /// As seen on the screen.
    enum class Flip { horizontal, vertical };
    void flip(Piece piece, Flip way);
    /// Takes hold of the piece whose line lies there, or else of that of the strip; in the middle of the
    /// quilt, of the one that was held last.
    void press(MyPoint place);
    void dragTo(MyPoint place);

    /// A piece's path about 0, 0, and where that lies.
    const std::vector<MyPoint>& points(Piece piece) const { return pieces[piece].points; }
    MyPoint middle(Piece piece) const;

    // Handing over to the pattern designer

    /// Up the side, across the corner and out along the top.
    std::vector<Segment> makeElbowPattern() const;
    std::vector<Segment> makeElbowOnly() const { return segmentsOf(elbow); }
    /// False when the file could not be written, which the user has been told.
    bool handOver(std::span<const Segment> path) const;

  private:
    struct State {
        MyPoint signs{1, 1};
        MyPoint middle;  // of a ghost, from that of its piece
        std::vector<MyPoint> points;
    };

    bool preparePattern(OlvendPattern pattern, float degrees);
    void drawPiece(Piece piece);
    float distanceTo(Piece piece, MyPoint place) const;
    std::vector<Segment> segmentsOf(Piece piece) const;

    OlvendPattern cornerPattern;
    std::optional<float> rotAngle;
    float patScale = 1;
    float picSize = stripWidth;  // the side of the square in which a piece can turn
    std::array<State, 5> pieces;
    std::optional<Piece> dragTarget;
    MyPoint dragAnchor;
};
