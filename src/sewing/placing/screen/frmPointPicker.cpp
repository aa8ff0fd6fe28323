#include "sewing/placing/screen/frmPointPicker.h"

#include "carriage/control/DestinationMark.h"
#include "carriage/control/SewingView.h"
#include "core/text/numbers.h"
#include "platform/paths.h"
#include "regions/marking/DrawList.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/stitchAccess.h"
#include "ui/DesignFrame.h"
#include "ui/launchers.h"
#include "ui/MyColors.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/zoom/ZoomView.h"

#include <algorithm>

namespace {

EndPointAdjust& ends() {
    return PlacedStitches::ends();
}

// Room for nudges round the pattern, also round one that is a straight line.
double marginAround(double width, double height) {
    const auto [smaller, larger] = std::minmax(width, height);
    return smaller < 0.01 ? std::max(larger / 4, 0.25) : smaller / 4;
}

void showHelpPage() {
    Utils::showHelp(
        "End Point Adjustment Tool",
        platform::installFolder() + R"(supt\Resources\EmbeddedText\Help\End Point Adjust Help.txt)", "");
}

}  // namespace

void frmPointPicker::adjust() {
    frmPointPicker form(Purpose::adjust);
    // The question is asked while the numbers are still in sight.
    form.frame->on(DesignFrame::sew, [&form] {
        endPointFlow::state.chosenStart = ends().selectSewStart();
        form.accept();
    });
    form.showModal();
    endPointFlow::state.endPointPanelResult = form.accepted ? "OK" : "CANCEL";
    ends().setNudgeStatus();
}

bool frmPointPicker::pick() {
    frmPointPicker form(Purpose::pick);
    form.showModal();
    return form.accepted;
}

frmPointPicker::frmPointPicker(Purpose purpose)
    : Form("frmPointPicker", "End Point Adjust"),
      frame(new DesignFrame(*this, "End Point Adjust")),
      view(new ZoomView),
      destination(std::make_unique<DestinationMark>(*view->box())) {
    frame->setDrawing(view);
    view->picture().isSmooth = true;
    frame->on(DesignFrame::help, showHelpPage);
    frame->showBackAsCancel();
    frame->onAnswer([this] { accept(); });

    Panel* const page = frame->addPage("");
    addSelection(*page->addGroup("Select Point"));
    if (purpose == Purpose::adjust) addNudging(*page->addGroup("Adjust Point"));
    frame->setHint(purpose == Purpose::adjust ? "Touch a point, then move it with the arrows."
                                              : "Touch the point about which the pattern is to turn.");

    connect(view, &ZoomView::viewChanged, this, &frmPointPicker::redrawZoomView);
    connect(view, &ZoomView::tapped, this, [this](const PictureBox::Pointer& pointer) {
        ends().whichpoint({pointer.x, pointer.y});
        selectionChanged();
    });
}

void frmPointPicker::addSelection(Panel& group) {
    auto* btnPointSel = group.add(new ButtonGrid(4));
    btnPointSel->add("First", "PickPointFirst", [this] { select(0); });
    btnPointSel->add("Prev", "PickPointPrev", [this] { select(ends().selectedIndex() - 1); });
    btnPointSel->add("Next", "PickPointNext", [this] { select(ends().selectedIndex() + 1); });
    btnPointSel->add("Last", "PickPointLast", [this] { select(ends().getLastEndPoint() - 1); });
    lblPoint = group.add(new NumberField("End Point Number", {.decimals = 0}));
    lblPoint->onTouch = [this] { askForNumber(); };
    chkMove = group.add(new Switch("Auto Move"));
    chkShow = group.add(new Switch("Show Selected"));
    chkMove->setChecked(true);
    chkShow->setChecked(true);
    connect(chkShow, &Switch::clicked, this, &frmPointPicker::drawNudgeView);
}

void frmPointPicker::addNudging(Panel& group) {
    radStepSize = group.add(new StepSizes(3));
    auto* btnPointSelNudge = group.add(new ButtonGrid(4));
    const auto addArrow = [&](const std::string& word, NudgeDirection direction) {
        btnPointSelNudge->add(word, R"(tsImages\sm-alignment-nudge-)" + word,
                              [this, direction] { nudgeCurrentPoint(direction); });
    };
    addArrow("Left", NudgeDirection::left);
    addArrow("Right", NudgeDirection::right);
    addArrow("Up", NudgeDirection::up);
    addArrow("Down", NudgeDirection::down);
    auto* btnReset = group.add(new ButtonGrid(2));
    btnReset->add("Reset Current", "reset-current", [this] {
        ends().clearCurrentNudge();
        drawNudgeView();
    });
    btnReset->add("Reset All", "reset-all", [this] {
        ends().clearNudges();
        drawNudgeView();
    });
}

frmPointPicker::~frmPointPicker() = default;

void frmPointPicker::onLoad() {
    sewingView::state.destMarkerInFront = [this](std::optional<MyPoint> place) { destination->show(place); };
    lblPoint->setValue(ends().selectedIndex() + 1);
    const PlotLine box = stitchAccess::getBdims();
    const double width = box.x2 - box.x1;
    const double height = box.y2 - box.y1;
    const double margin = marginAround(width, height);
    view->loadDims(box.x1 - margin, box.y1 - margin, width + 2 * margin, height + 2 * margin);
}

void frmPointPicker::onUnload() {
    sewingView::state.destMarkerInFront = {};
}

void frmPointPicker::accept() {
    accepted = true;
    unload();
}

void frmPointPicker::select(int position) {
    ends().setIdx(position);
    selectionChanged();
}

void frmPointPicker::askForNumber() {
    const std::string number =
        Utils::showKeypadInput("End Point Number", "", "integer", numbers::toText(ends().getLastEndPoint()),
                               "1", "Enter the desired end point number.");
    if (!number.empty()) select(numbers::toInt(number) - 1);
}

void frmPointPicker::selectionChanged() {
    lblPoint->setValue(ends().selectedIndex() + 1);
    chkShow->setChecked(true);
    drawNudgeView();
    if (chkMove->isChecked()) moveToPoint(*this, "Moving to the end point");
}

void frmPointPicker::nudgeCurrentPoint(NudgeDirection direction) {
    radStepSize->nudge(direction);
    drawNudgeView();
    moveToPoint(*this, "Nudging End Point..");
}

// What stays while points are selected and nudged is drawn once for each view.
void frmPointPicker::redrawZoomView() {
    platform::Picture& picture = view->picture();
    chkShow->setChecked(true);
    stitchAccess::plotStitchAry(picture, MyColors::scaledGray(40), 1);
    DrawList::shared().drawLines(picture, MyColors::scaledGray(60));
    ends().labelEndPoints(picture);
    picture.keep();
    drawNudgeView();
}

void frmPointPicker::drawNudgeView() {
    PlacedStitches::drawNudges(view->picture(), chkShow->isChecked());
}
