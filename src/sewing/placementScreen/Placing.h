// What the quilter works on at the placement screen: one pattern, its method, its touch points and its edits,
// and what has been captured so far. The panels and the view change it and show it; only this class knows the
// placement box. The pattern is placed once for each change, however often it is drawn.
#pragma once

#include "borders/fullBorder/FullBorderPlacement.h"
#include "placement/box/Brevant.h"
#include "placement/box/placementBox.h"
#include "sewing/placementScreen/Captures.h"

#include <QObject>

#include <functional>

namespace brevant {

class Placing : public QObject {
    Q_OBJECT

  public:
    /// Told each step of a long work before it is done, with a percentage.
    using ShowProgress = std::function<void(std::string_view text, int percent)>;

    // The pattern. When reading fails the user has been told, and all is as it was.

    /// patternToPlace::state.selectedPatternFile, by the method that was used last.
    bool readInitialPattern();
    bool readPatternWithProgress(const std::string& path, const ShowProgress& show);
    void reversePatternDirection(const ShowProgress& show);
    /// The pattern as it was read, placed nowhere, and no captures.
    void reset();
    /// For the quilter, to whom the scratch file of a designer means nothing.
    std::string patternName() const { return isHandedOver ? "Unsaved pattern" : name; }
    void showPatternInformation() const;

    // The methods

    std::vector<std::string> methods() const;
    std::string method() const { return methodList.selected(); }
    /// The method of a full border. Its fills say which of the two boxes can be touched.
    bool isFullBorder() const { return method() == "Full Border"; }
    /// With its default fill, and its touch points in the middle of the safe area.
    void chooseMethod(std::string_view newMethod);
    /// Those of the method; "Toggle" stands for toggleTriangle().
    std::vector<std::string> fillMethodNames() const;
    std::string fillMethod() const;
    void chooseFill(std::string fill);
    /// Between a triangle with equal sides and one that fits the pattern.
    void toggleTriangle();
    bool isTriangleFitted() const { return placeBox.getTriangleMode() == "HULL"; }
    void takeNewSafeArea();

    // The touch points

    /// Brings the touched point to the carriage, with quick placement the selected one. False for none.
    bool moveCorner(const PlacementTouch& touch);
    bool isPlaced() const { return isFullBorder() ? borderPlacement.isPlaced() : placeBox.isPlaced(); }
    /// Of a full border the outer ones.
    Path touchPoints() const;
    bool isQuick() const { return prenloChecked && !isFullBorder(); }
    void setQuick(bool isOn);
    void stepNode(int step);

    // Edits. Margins are inches inside the outline. Only those of a full border can be negative; its two are
    // the inner and the outer one.

    enum class Side { horizontal, vertical };
    bool marginsApply() const { return method() != "One Point" && method() != "Two Points"; }
    MyPoint margins() const;
    void setMargin(Side side, float inches);
    bool mayUnlockMargins() const {
        return method() == "Four Points" || method() == "Block" || isFullBorder();
    }
    bool areMarginsLocked() const { return marginsLocked; }
    void lockMargins(bool isLocked);
    void clearMargins();

    bool sizeApplies() const { return method() == "One Point"; }
    bool sizeLocked = true;
    MyPoint boxSize() const { return placeBox.getBoxDims(); }
    void setSide(Side side, float inches);
    void resetSize();

    bool rotationApplies() const { return method() != "Two Points" && method() != "Triangle"; }
    float rotation() const;
    /// By so many degrees more; 0 takes all turns back.
    void turn(float degrees);
    void setRotation(float degrees);
    /// "HFLIP", "VFLIP" or "FLIPRESET".
    void flip(std::string_view command);

    // The result

    /// Finds it anew where it lies: by "Trim Auto Close" it may have fewer lines, or more.
    void place();
    const Path& placed() const { return placedPoints; }
    /// Tells the quilter when there is no line to be sewn.
    bool hasSize() const;
    MyPoint placedSize() const { return placeBox.getPlacedSize(); }
    /// The lines through the touch points, and inside the margins.
    Path ditchOutline() const;
    Path marginOutline() const;
    bool isInSafeArea() const { return placeBox.inBounds() && multiPlacements.areInSafeArea(); }
    void plotNodes(platform::Picture& picture, float radius) const;
    std::string usageParameters() const;

    // Multi-pattern placement

    bool isMulti() const { return multiPlace; }
    /// Either way the captures go.
    void setMulti(bool isOn);
    const Captures& captures() const { return multiPlacements; }
    void noteCapturesSaved() { multiPlacements.areKept = true; }
    void noteCapturesSewn();
    /// Asks, unless nothing would be lost with them.
    bool mayLoseCaptures() const;
    void capture(Path path);
    /// Both capture the pattern. Then its placement stands in the middle again, or goes on from its end.
    void captureAndCopy();
    void captureAndGoOn();
    void removeLastCapture();
    void removeCaptures();
    /// Takes back the edits and the touch points.
    void placeAfresh();

  Q_SIGNALS:
    void changed();

  private:
    bool readFullBorder(const std::string& path);
    void refreshMethodList();
    void restoreMethodAndFill();
    void setPlacementMethod();
    void prepareEnvelope(const ShowProgress& show);
    void edit(const std::function<void()>& change);
    void setBoxSize(MyPoint size);

    placementBox placeBox;
    FullBorderPlacement borderPlacement;
    bool hasFullBorder = false;
    Brevant methodTable;
    RolloDex methodList;
    std::string name;
    bool isHandedOver = false;
    Path placedPoints;
    Captures multiPlacements;
    bool patternReversed = false;
    bool marginsLocked = true;
    bool prenloChecked = false;
    bool multiPlace = false;
};

}  // namespace brevant
