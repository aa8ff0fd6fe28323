// The point-to-point screen: copies of a pattern along a path, or a line that connects two places. "Sew"
// leaves the points in the data file (dataFile.h); any other way out leaves none there.
#pragma once

#include "designers/pointToPoint/PathDesign.h"
#include "ui/Form.h"

class DesignFrame;
class Panel;

namespace pointToPoint {
class PathPanel;
class PathView;
class PatternPanel;
}  // namespace pointToPoint

class frmPointToPoint : public Form {
    Q_OBJECT

  public:
    /// Over an area of that size, in inches.
    frmPointToPoint(float width, float height);

    pointToPoint::PathDesign design;
    bool wantsSewing = false;
    /// After any change of the design.
    void showDesign();

  private:
    void onLoad() override;
    bool mayClose(Closer closer) override;
    std::string hint() const;
    void sew();

    DesignFrame* frame;
    pointToPoint::PathView* view;
    pointToPoint::PathPanel* pathPanel;
    pointToPoint::PatternPanel* patternPanel;
    Panel *pathPage, *patternPage, *copiesPage;
};
