/*
 * Builds the controls for the kinds of path once, each kind in a frame of its own, and then shows
 * the frame that fits the design. Control runs in a circle: a touched button changes the design
 * and emits edited(), the screen answers with showDesign(), and that sets the controls again from
 * the design. Frames and buttons are found by index, so the order in which they are added has to
 * match the enums and the numbers in showDesign() and showConnection(). A change of kind or of
 * connection type asks through mayLosePath() first, while the reset buttons act at once.
 */
#include "designers/pointToPoint/screen/PathPanel.h"

#include "carriage/control/CarriageLink.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>

namespace pointToPoint {

PathPanel::PathPanel(PathDesign& edited) : DesignPanel(edited), lblPlacement(add(new QLabel)) {
    setLook(lblPlacement, "title");
    auto* kinds = add(new ButtonGrid(2));
    kinds->add("Select", R"(home\buttons\pointtopoint)", edit([this] { selectKind(); }));
    btnResetAll =
        kinds->add("Reset All", "reset-all", edit([this] { design.editPointList(PathDesign::removeAll); }));
    // All frames are made before one is filled, so they stand in the order of Kind whatever the
    // order of the calls below. showDesign() uses each entry without a test for null.
    for (Panel*& group : kindFrames)
        group = add(new Panel);
    const auto frameOf = [this](Kind kind) -> Panel& { return *kindFrames[static_cast<std::size_t>(kind)]; };
    makePoints(frameOf(Kind::points));
    makeLine(frameOf(Kind::line));
    // An arc has one handle between its ends, for which H1 stands.
    btnArc = makeCurve(frameOf(Kind::arc), {{"Start", Curve::V1}, {"Mid", Curve::H1}, {"End", Curve::V2}});
    // These four stand in the order of Curve::Point, which lets showDesign() pass activePoint on
    // as the index of the button.
    btnSpline = makeCurve(frameOf(Kind::spline),
                          {{"Start", Curve::V1}, {"H1", Curve::H1}, {"H2", Curve::H2}, {"End", Curve::V2}});
    makeShape(frameOf(Kind::shape));
    makeFreeHand(frameOf(Kind::freeHand));
    makeConnections(frameOf(Kind::connections));
    lblPatternCount = add(new NumberField(
        "Patterns", {.lower = 1, .upper = mostPatterns, .step = 1, .decimals = 0, .title = "Pattern Count"}));
    connect(lblPatternCount, &NumberField::changed, this,
            edit([this] { design.setCount(numbers::toInt32(lblPatternCount->value())); }));
}

// The answer of the dialog is turned back into a kind by its name, and an answer that names none
// changes nothing. The caller wraps this in edit(), so edited() follows in either case.
void PathPanel::selectKind() {
    const auto kind =
        kindNamed(Utils::showChoiceDialog(text::join(kindNames, ","), "Point Placement Options"));
    // The tests run from left to right, so the question comes up only for a kind that differs.
    // Whoever chooses the kind already in use is not asked and keeps the path.
    if (kind && *kind != design.kind() && mayLosePath()) design.setKind(*kind);
}

// Without an unsewn path this is true at once and nobody is asked. Otherwise "Yes" alone gives
// leave, and whatever else the box returns counts as a no.
bool PathPanel::mayLosePath() const {
    return !design.hasUnsewnPath() ||
           TsUtilities::tsMessageBox("", "This will remove your path.\r\nDo you wish to proceed?",
                                     "Yes,No") == "Yes";
}

// showDesign() reaches these buttons as 0, 1 and 2, so a new one belongs at the end or the numbers
// there must change too.
void PathPanel::makePoints(Panel& group) {
    btnPoints = group.addGroup("Points")->add(new ButtonGrid(3));
    btnPoints->add("Add", "plus", edit([this] { design.editPointList(PathDesign::add); }));
    btnPoints->add("Remove Last", "minus", edit([this] { design.editPointList(PathDesign::removeLast); }));
    btnPoints->add("Remove All", "remove-all", edit([this] { design.editPointList(PathDesign::removeAll); }));
}

// The start needs just a tapped place, but the end also needs a path that has a point, which
// showDesign() checks before it opens button 1.
void PathPanel::makeLine(Panel& group) {
    btnLinePoints = group.addGroup("The cross becomes")->add(new ButtonGrid(2));
    btnLinePoints->add("Start Point", R"(Brevant\TwoPoints\StartPoint)",
                       edit([this] { design.editPointList(PathDesign::first); }));
    btnLinePoints->add("End Point", R"(Brevant\TwoPoints\EndPoint)",
                       edit([this] { design.editPointList(PathDesign::last); }));
}

// Serves the arc and the spline, which differ in their lists of points. The index of a button is
// its place in the list: in the arc "End" is 2, and points[2].second is V2. The caller keeps the
// returned grid, so that showDesign() can mark the active point.
ChoiceGrid* PathPanel::makeCurve(Panel& group,
                                 const std::vector<std::pair<std::string_view, Curve::Point>>& points) {
    auto* choice = group.addGroup("Point to move")->add(new ChoiceGrid(static_cast<int>(points.size())));
    for (const auto& point : points)
        choice->add(point.first);
    // The handler holds a copy of the list, because the parameter is a reference that is gone when
    // a button is touched. It emits edited() itself, as edit() takes only actions without an
    // argument.
    connect(choice, &ChoiceGrid::chose, this, [this, points](int index) {
        design.activePoint = points[index].second;
        // The choice is stored first, so that the tap goes to the new point and not to the one
        // chosen before. hint() tells the user of this jump.
        if (carriageLink::isOpen()) design.takePressPoint();
        Q_EMIT edited();
    });
    group.add(new ButtonGrid(1))->add("Reset", {}, edit([this] { design.resetCurve(); }));
    return choice;
}

void PathPanel::makeShape(Panel& group) {
    lblSides =
        group.add(new NumberField("Sides", {.lower = 3, .upper = mostSides, .step = 1, .decimals = 0}));
    chkOnPoint = group.add(new Switch("On Point"));
    chkClockwise = group.add(new Switch("Clockwise"));
    // Whichever control changes, all three are read and a whole shape is handed over, so the
    // design never gets a mixture of old and new settings.
    const auto remake = edit([this] {
        design.makeShape(
            {numbers::toInt32(lblSides->value()), chkOnPoint->isChecked(), chkClockwise->isChecked()});
    });
    lblSides->onTouch = [this, remake] {
        const std::string sides =
            Utils::showKeypadInput("Pattern Count", "", "integer", "200", "3", "Set Pattern Count");
        // An empty answer keeps the number of sides, and the shape is then made again from that
        // number.
        if (!sides.empty()) lblSides->setValue(numbers::toInt(sides));
        remake();
    };
    connect(lblSides, &NumberField::changed, this, remake);
    connect(chkOnPoint, &Switch::clicked, this, remake);
    connect(chkClockwise, &Switch::clicked, this, remake);
}

// Start and Stop are open in turn, depending on isCapturing(), and Smooth waits until the path has
// points. showDesign() relies on this order.
void PathPanel::makeFreeHand(Panel& group) {
    btnFreeHand = group.addGroup("Drawing")->add(new ButtonGrid(3));
    btnFreeHand->add("Start", "draw-pattern", edit([this] { design.startFreeHand(); }));
    btnFreeHand->add("Stop", R"(TavroLevel1\stop)", edit([this] { design.stopCapture(); }));
    btnFreeHand->add("Smooth", "smooth", edit([this] { design.smoothFreeHand(); }));
}

void PathPanel::makeConnections(Panel& group) {
    btnConnectionType =
        group.addGroup("Connection")
            ->add(new ChoiceGrid(2, {{"Target Points", ""}, {"Spline", ""}, {"Arc", ""}, {"Free Hand", ""}}));
    connect(btnConnectionType, &ChoiceGrid::chose, this, edit([this] {
                // The index of the button is cast to the type, so the choices have to follow the
                // order of Connection::Type. "Target Points" is the button of Connection::line.
                const auto type = static_cast<Connection::Type>(btnConnectionType->chosen());
                Connection& link = design.connection;
                // A connection without a shape of its own has nothing to lose and changes without
                // a question. After a no the type stays, and the edited() that follows makes
                // showConnection() put the mark back on the old button.
                if (type != link.type() && (!link.isShaped() || mayLosePath())) link.start(type);
            }));
    makeConnectionTools(group);
}

// Fills an entry of connectionFrames for each type, since showConnection() goes through them all.
// The handlers keep a reference to the connection of the design, so they act on its state at the
// time of the touch.
void PathPanel::makeConnectionTools(Panel& group) {
    Connection& link = design.connection;
    Panel& targets = *(connectionFrames[Connection::line] = group.addGroup("The cross becomes"));
    btnTargetPoints = targets.add(new ButtonGrid(2));
    const std::pair<std::string_view, Connection::Target> points[] = {{"StartPoint", Connection::startPoint},
                                                                      {"End Point", Connection::endPoint},
                                                                      {"Start Slope", Connection::startSlope},
                                                                      {"End Slope", Connection::endSlope}};
    for (const auto& point : points)
        btnTargetPoints->add(point.first, {}, edit([&link, target = point.second] {
                                 // Both sides are optional, so an empty cursor would wipe the
                                 // target. showConnection() keeps the grid shut until there is a
                                 // cursor.
                                 link.targetPoints[target] = link.cursorPoint;
                             }));
    targets.add(new ButtonGrid(1))->add("Reset", {}, edit([&link] { link.targetPoints = {}; }));

    Panel& spline = *(connectionFrames[Connection::spline] = group.addGroup("Handle to move"));
    btnHandleSelect = spline.add(new ChoiceGrid(2, {{"Start Handle", ""}, {"End Handle", ""}}));
    connect(btnHandleSelect, &ChoiceGrid::chose, this, edit([this, &link] {
                // Button 0 is the handle at the start, H1, and button 1 the one at the end, H2.
                link.connectionHandle = btnHandleSelect->chosen() == 0 ? Curve::H1 : Curve::H2;
            }));
    spline.add(new ButtonGrid(1))->add("Reset", {}, edit([&link] {
                                           link.connectionHandle = Curve::H1;
                                           link.start(Connection::spline);
                                       }));

    Panel& arc = *(connectionFrames[Connection::arc] = group.addGroup("Make it straight again"));
    // The type in force is simply started again. This goes past the test in makeConnections(),
    // which would ignore a type that does not change.
    arc.add(new ButtonGrid(1))->add("Reset", {}, edit([&link] { link.start(Connection::arc); }));

    Panel& freeHand = *(connectionFrames[Connection::freeHand] = group.addGroup("Drawing"));
    btnWizFreeHand = freeHand.add(new ButtonGrid(4));
    btnWizFreeHand->add("Start", "draw-pattern", edit([&link] { link.start(Connection::freeHand); }));
    btnWizFreeHand->add("Stop", R"(TavroLevel1\stop)", edit([&link] { link.stopConnectionFreeHand(); }));
    btnWizFreeHand->add("Smooth", "smooth", edit([&link] { link.smoothConnectionFreeHand(2); }));
    btnWizFreeHand->add("Reset", "reset", edit([&link] { link.resetFreeHand(); }));
}

// Sets the controls of hidden frames too, so that a frame is up to date when its kind is chosen.
void PathPanel::showDesign() {
    lblPlacement->setText(displayText(design.kindName()));
    for (std::size_t kind = 0; kind < kindFrames.size(); ++kind)
        kindFrames[kind]->setVisible(static_cast<Kind>(kind) == design.kind());
    lblPatternCount->setVisible(design.hasCount());
    lblPatternCount->setValue(design.count());

    // After a tap on an empty design, Add and Start Point are open, while Remove Last, Remove All,
    // Reset All and End Point stay shut.
    const bool isTapped = design.releasePoint.has_value(), hasPoints = !design.path().empty();
    btnResetAll->setEnabled(hasPoints);
    btnPoints->button(0)->setEnabled(isTapped);
    btnPoints->button(1)->setEnabled(hasPoints);
    btnPoints->button(2)->setEnabled(hasPoints);
    btnLinePoints->button(0)->setEnabled(isTapped);
    btnLinePoints->button(1)->setEnabled(isTapped && hasPoints);
    btnSpline->setChosen(design.activePoint);
    // The arc has three buttons for four possible points: V1 is 0, V2 is 2, and H1 as well as H2
    // show as the middle, 1.
    btnArc->setChosen(design.activePoint == Curve::V2 ? 2 : design.activePoint == Curve::V1 ? 0 : 1);
    lblSides->setValue(design.shape().sides);
    chkOnPoint->setChecked(design.shape().isOnPoint);
    chkClockwise->setChecked(design.shape().isClockwise);
    btnFreeHand->button(0)->setEnabled(!design.isCapturing());
    btnFreeHand->button(1)->setEnabled(design.isCapturing());
    btnFreeHand->button(2)->setEnabled(hasPoints);
    showConnection();
}

void PathPanel::showConnection() {
    const Connection& link = design.connection;
    btnConnectionType->setChosen(link.type());
    for (int type = Connection::line; type <= Connection::freeHand; ++type) {
        // The other types need two ends to run between. The line stays open at all times, because
        // its tools are the ones that set those ends.
        btnConnectionType->button(type)->setEnabled(type == Connection::line || link.hasEnds());
        connectionFrames[type]->setVisible(type == link.type());
    }
    btnTargetPoints->setEnabled(link.cursorPoint.has_value());
    btnHandleSelect->setChosen(link.connectionHandle == Curve::H1 ? 0 : 1);
    btnWizFreeHand->button(1)->setEnabled(link.isCapturing());
}

std::string PathPanel::hint() const {
    // Comes before the kinds, because with an open link the choice of a point already moves it,
    // and the texts below do not say so.
    if (design.isCurve() && carriageLink::isOpen())
        return "The point that you choose jumps to your last tap. Then tap where it is to go.";
    switch (design.kind()) {
        case Kind::points:
            return "Tap the drawing, then Add. Select has lines, curves and shapes.";
        case Kind::line:
            return "Tap the drawing, then Start Point or End Point.";
        case Kind::arc:
            return "Set the start and the end by tapping the drawing, then the middle.";
        case Kind::spline:
            return "Choose a point, then tap where it is to go.";
        case Kind::shape:
            return "Set the number of sides, then touch Sew.";
        case Kind::freeHand:
            return design.isCapturing() ? "Draw the path in one stroke, then touch Stop."
                                        : "Touch Start to draw a path with your finger.";
        case Kind::connections:
            break;
    }
    return connectionHint();
}

// Missing ends come first, whatever the type, as nothing else can be done before they are set.
std::string PathPanel::connectionHint() const {
    const Connection& link = design.connection;
    if (!link.hasEnds()) return "Tap the drawing, then StartPoint or End Point.";
    if (link.type() == Connection::line)
        return "The line leaves away from its start slope and heads for its end slope.";
    // Only the spline and the arc get here with this answer. PathView gives them the drag at any
    // zoom.
    if (link.type() != Connection::freeHand) return "Drag on the drawing to bend the line.";
    return link.isCapturing() ? "Draw from the start to the end, then touch Stop."
                              : "Touch Start to draw it anew.";
}

}  // namespace pointToPoint
