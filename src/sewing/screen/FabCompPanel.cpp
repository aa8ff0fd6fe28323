/*
 * Lets the user fit a placed pattern to the fabric by setting adjustments on its border sections
 * where the needle stands. mayStart must agree before startFabComp remembers the state and draws;
 * the panel then ends through fabCompAccept or fabCompCancel, both of which emit closed. In
 * between, the buttons that change adjustments go through adjusting, which transforms the pattern
 * and redraws it. The adjustments live in the shared FabricPlacing; the panel keeps only what it
 * needs to undo them and to tell whether the border has changed.
 */
#include "sewing/screen/FabCompPanel.h"

#include "carriage/control/motors.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "platform/picture.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/placing/FabricPlacing.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QLabel>

#include <algorithm>

using TsUtilities::tsMessageBox;

namespace {

// The values are the positions of the two choices in btnSegMode, so both have to keep the same
// order.
enum SegMode { lines, arcs };

FabricPlacing& fabric() {
    return FabricPlacing::shared();
}

// One of three things is enough: a listed job type, the method "Zone" with any fill, or a listed
// pair. "On Point" with "Stretch" is in the list, "On Point" with "Fit" is not.
bool isFabCompPlacement() {
    using namespace activeJob;
    constexpr int jobs[] = {virtualLongarm, pantographPattern, placedBorders,
                            zonedTopBorder, zonedBottomBorder, placementScreen};
    constexpr std::string_view methods[] = {"Block:Fit",           "Block:Stretch",    "Four Points:Fit",
                                            "Four Points:Stretch", "Tilted Block:Fit", "Tilted Block:Stretch",
                                            "Triangle:Fit",        "Triangle:Stretch", "On Point:Stretch"};
    const SewParameters& settings = SewParameters::shared();
    return std::ranges::count(jobs, state.activeJobType) > 0 || settings.placementMethod == "Zone" ||
           std::ranges::count(methods, settings.placementMethod + ":" + settings.fillMethod) > 0;
}

bool fabCompPrerequisitesMet() {
    if (TsUtilities::confirmPlacementPerformed() != "Yes") return false;
    const SewParameters& settings = SewParameters::shared();
    const bool isFit = isFabCompPlacement();
    // A margin of zero is enough, but a single negative one, such as a width of -0.5, refuses the
    // tool. The text below then speaks of margins only if the placement itself was suitable.
    if (isFit && settings.patternMarginHeight >= 0 && settings.patternMarginWidth >= 0) return true;
    const char* const need = isFit ? "the pattern margins must be set so the placed\r\n"
                                     "pattern is within the placement boundaries."
                                   : "you must first place the pattern using one of\r\n"
                                     "the following placement methods:\r\n\r\n"
                                     "  * Block - Fit or Stretch\r\n"
                                     "  * Four Points - Fit or Stretch\r\n"
                                     "  * Tilted Block - Fit or Stretch\r\n"
                                     "  * Triangle - Fit or Stretch\r\n"
                                     "  * On Point - Stretch\r\n"
                                     "  * Borders and Corners\r\n"
                                     "  * Rindle (Pantograph)";
    tsMessageBox("", std::string("In order to use the Fabric Compensation Tool,\r\n") + need, "OK");
    return false;
}

}  // namespace

FabCompPanel::FabCompPanel() {
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Expanding);
    QLabel* const title = add(new QLabel(displayText("Fabric Compensation Tool")));
    setLook(title, "heading");
    title->setFixedHeight(40);

    // Choosing another section changes no adjustment, so it redraws without the transformation
    // that adjusting adds.
    const auto select = [](int step) {
        fabric().fabCompSelectBorder(step);
        fabCompRedraw();
    };
    ButtonGrid* const sections = addGroup("Select Section")->add(new ButtonGrid(2));
    sections->add("Previous", "fabCompPrev", [select] { select(-1); });
    sections->add("Next", "fabCompNext", [select] { select(1); });

    Panel* const adjust = addGroup("Adjust");
    ButtonGrid* const points = adjust->add(new ButtonGrid(2));
    btnFabCompAdd = points->add("Add Adjustment", R"(TsImages\FabComp Add Point)",
                                adjusting([this] { fabCompAddAdjustment(); }));
    btnFabCompRemoveLast = points->add("Remove Last", R"(TsImages\FabComp Remove Point)",
                                       adjusting([] { fabric().fabCompRemoveLastAnchor(); }));
    points->add("Reset Segment", R"(TsImages\FabComp Reset Section)",
                adjusting([] { fabric().fabCompClearAllAnchors(); }));
    points->add("Reset All", R"(TsImages\FabComp Reset All)", adjusting([] { fabric().fabCompStart(); }));

    btnSegMode = adjust->add(new ChoiceGrid(2, {{"Lines", "lines-off"}, {"Arcs", "arcs-off"}}));
    btnSegMode->setChosen(lines);
    lblSmooth = adjust->add(new NumberField("Smoothing Level", {.upper = 10, .step = 1, .decimals = 0}));
    // Smoothing plays a part only with lines. The hidden field keeps its value, so the level is
    // back when lines are chosen again.
    connect(btnSegMode, &ChoiceGrid::chose, this, [this](int mode) { lblSmooth->setVisible(mode == lines); });
    connect(lblSmooth, &NumberField::changed, this,
            adjusting([this] { fabric().fabCompRefreshSmooth(getFabCompSmoothFactor()); }));

    auto* btnFabCompCancel = new PictureButton("Cancel");
    auto* btnFabCompOK = new PictureButton("OK");
    // The cast is unchecked and relies on the panel's own layout being a QBoxLayout, which the
    // stretch and the answer row need.
    auto* page = static_cast<QBoxLayout*>(layout());
    page->addStretch();
    page->addLayout(answerRow({btnFabCompCancel, btnFabCompOK}));
    connect(btnFabCompOK, &PictureButton::clicked, this, &FabCompPanel::fabCompAccept);
    connect(btnFabCompCancel, &PictureButton::clicked, this, &FabCompPanel::fabCompCancel);
}

// The checks run from the plainest to the last question, and the first refusal ends them, so
// fabCompCheck is not reached without a pattern and a suitable placement. Any answer of it but
// "CANCEL" lets the tool start.
bool FabCompPanel::mayStart() {
    if (plotObject::shared().stitchAry.lines.empty()) {
        tsMessageBox("", "There is no pattern. This request has been ignored.", "OK");
        return false;
    }
    return fabCompPrerequisitesMet() && PlacementManager::fabCompCheck() != "CANCEL";
}

void FabCompPanel::startFabComp() {
    // Has to come before anything is changed, since fabCompCancel puts back what is held here.
    before.emplace();
    fabric().readFabCompResolution();
    // Adjustments that are in force are there to go on with.
    if (!PlacementManager::fabCompOn()) {
        fabric().fabCompStart();
        fabric().fabCompLoadPattern();
    }
    // Taken after a possible fresh start, so that fabCompAccept compares with the border the user
    // began with.
    borderBefore = fabric().fabricCompensation.points();
    drawAll();
}

std::vector<QAbstractButton*> FabCompPanel::pointButtons() const {
    return {btnFabCompAdd, btnFabCompRemoveLast};
}

void FabCompPanel::drawAll() {
    platform::Picture* const picture = plotObject::shared().destObj;
    if (picture == nullptr) return;
    stitchSupport::clearQuiltingPicture();
    // fabCompRedraw does not draw these lines again, so they go into the cleared picture here,
    // before it is kept.
    fabric().fabCompDrawBorderLines(*picture);
    picture->keep();
    fabCompRedraw();
}

void FabCompPanel::fabCompRedraw() {
    platform::Picture* const picture = plotObject::shared().destObj;
    if (picture == nullptr) return;
    fabric().fabCompPlotBorder(*picture, true);
    fabric().fabCompPlotPattern(*picture);
    // Drawn last, so that border and pattern do not cover the marks.
    stitchSupport::drawMarks();
}

// Wraps a change for a button or field. The transformation has to follow the change and precede
// the drawing, or the picture would show the pattern as it was. Both run even when the change did
// nothing, as when the needle could not be located. The returned function owns the change, because
// it outlives this call.
std::function<void()> FabCompPanel::adjusting(std::function<void()> change) {
    return [change = std::move(change)] {
        change();
        fabric().fabCompTransform();
        fabCompRedraw();
    };
}

void FabCompPanel::fabCompAddAdjustment() {
    const auto needle = rvControlPanelProcs::locateNeedle();
    if (!needle) return;
    const float x = numbers::roundTo(needle->x, 3), y = numbers::roundTo(needle->y, 3);
    // The mode is asked before the level, since the hidden smoothing field may still hold a
    // number. With lines, level 0 sets a plain anchor and any other a smoothed one.
    if (btnSegMode->chosen() == arcs) return fabric().fabCompMakeArc(x, y);
    if (getFabCompSmoothFactor() == 0) return fabric().fabCompSetAnchor(x, y);
    fabric().fabCompSetSmooth(x, y, getFabCompSmoothFactor());
}

float FabCompPanel::getFabCompSmoothFactor() const {
    // Levels 0 to 10 become 0 to 0.5, so level 5 gives 0.25. Level 0 gives exactly 0, which the
    // comparison in fabCompAddAdjustment relies on.
    return static_cast<float>(lblSmooth->value() / 20);
}

void FabCompPanel::fabCompAccept() {
    // An unchanged border is treated as a cancel, so the placement is not updated for nothing.
    if (fabric().fabricCompensation.points() == borderBefore) return fabCompCancel();
    // A refusal here leaves the panel open with its adjustments, and cancelling is still possible.
    if (!PlacementManager::mayCompensate()) return;
    before.reset();
    fabric().fabCompAccept();
    // Comes after the acceptance, so that the placement is made with the adjustments in force.
    rvQuiltTransformations::updatePlacement();
    Q_EMIT closed();
}

void FabCompPanel::fabCompCancel() {
    // Needs a startFabComp before it: the remembered state is empty until then, and again after
    // either answer.
    before->putBack();
    before.reset();
    Q_EMIT closed();
}
