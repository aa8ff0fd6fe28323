// The numbers of the quilt's set-up, for one direction: so many blocks of this size make a quilt of that.
#pragma once

struct Quilt;

struct QuiltAxis {
    static constexpr double QMIN = 0.5, QMAX = 200;

    /// Of the quilt as it is.
    QuiltAxis(int blocks, float size);

    int count;
    double blockSize, quiltSize;
    bool fromQuilt = false;  // the quilt's size was entered last, so it is the blocks that give way

    /// After one of the numbers has changed.
    void keepConsistent();

    static Quilt makeQuilt(const QuiltAxis& across, const QuiltAxis& down);
};
