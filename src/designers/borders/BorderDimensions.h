// The size of a border by numbers: of outer edge, inner edge and width, two are set and the third follows.
#pragma once

#include <string>

class BorderDimensions {
  public:
    enum Value { outerEdge, innerEdge, borderWidth };

    BorderDimensions(double outerLength, double width);

    /// In inches, to three decimals.
    double get(Value value) const { return value == outerEdge ? outer : value == innerEdge ? inner : wid; }
    void set(Value value, double inches);
    /// Lets the quilter type it, within what the frame allows. An edge becomes the reference.
    void ask(Value value);
    /// The edge whose length stays when the width changes.
    Value reference() const { return referenceEdge; }

    /// Why no border can have this size; empty when one can.
    std::string objection() const;

  private:
    double outer, inner, wid;
    Value referenceEdge = outerEdge;
};
