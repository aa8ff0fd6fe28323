/*
 * Takes the quilter through the marks of a sewn zone: going to a mark, stitching it and confirming
 * at the end. markNextZone() sets up the ZoneMarking, shows the form modally and returns its
 * result. The buttons for moving, stitching and pulling the bobbin run through act(), which drops
 * further requests while one is at work and then calls refreshMarks(). That brings the labels,
 * buttons, close-up and sewing screen in line with the marking, which holds the state of the
 * marks.
 */
#include "sewing/zones/screen/frmMarkZoneOptions.h"

#include "carriage/control/frmPullBobbin.h"
#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "core/program/programEnd.h"
#include "core/text/numbers.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/preferences.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/zones/markShapes.h"
#include "sewing/zones/zoneDialogs.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/messages/labelTexts.h"
#include "ui/MonitorManager.h"
#include "ui/MyColors.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "zones/holder/QuiltInterfaceHolder.h"

#include <QBoxLayout>
#include <QLabel>
#include <QScopedValueRollback>

using TsUtilities::tsMessageBox;
using zoneDialogs::isAgreed;

namespace {

// The close-up shows 1.5 inches on 200 pixels, about 133 pixels to the inch.
constexpr int closeUpPixels = 200;
constexpr float closeUpInches = 1.5F;

struct StitchButton {
    std::string_view caption, picture;
};
// Indexed by the number of the marking mode, so the order must match ZoneMarking::Mode, as must
// that of the choices in makeControls().
constexpr std::array<StitchButton, 3> stitchButtons{{{"Single Stitch", "marker-single-stitch"},
                                                     {"Sew Marker", "marking-sew-mark"},
                                                     {"Sew Pull Bobbin", "marking-bobbin-mark"}}};

void pullBobbin(frmPullBobbin::Mode mode, MyPoint point) {
    frmPullBobbin::init(mode, point);
    Defines::showPullBobbin();
}

QLabel* makeLabel(const char* look, std::string_view labelName = {}) {
    auto* label = new QLabel;
    setLook(label, look);
    if (!labelName.empty()) Utils::useLabelText(*label, labelName);
    return label;
}

// A mark can belong to several zone corners. Each owner adds its glyph at the same point, and
// together they form the shape of the mark.
void drawGlyphs(platform::Picture& picture, const ZoneMark& mark, MyPoint at, int colour, int width) {
    for (const ZoneMark::Owner& owner : mark.owners)
        markShapes::drawCornerGlyph(picture, owner.corner, at, colour, width);
}

// The white disc of half the radius covers the middle of the pink one and leaves a ring. The fill
// style goes back to transparent at the end, so that what is drawn next is not filled.
void drawTarget(platform::Picture& picture, MyPoint at) {
    picture.fillStyle = platform::FillStyle::solid;
    picture.fillColour = MyColors::myRGB(255, 200, 200);
    picture.drawCircle(at.x, at.y, markShapes::legLength, picture.fillColour);
    picture.fillColour = MyColors::white();
    picture.drawCircle(at.x, at.y, markShapes::legLength / 2, picture.fillColour);
    picture.fillStyle = platform::FillStyle::transparent;
}

}  // namespace

// The form holds only a reference to the marking, which therefore has to be declared before it and
// outlive it. The result is read from the form after showModal() has returned.
std::string frmMarkZoneOptions::markNextZone(ZoneAddress sewn, const std::string& nextZoneScreen) {
    ZoneMarking marking(sewn);
    std::string result = "BYPASSED";
    if (!marking.marks().empty()) {
        stitchSupport::eraseCornerLabels();
        frmMarkZoneOptions form(marking, nextZoneScreen);
        form.showModal();
        result = form.zoneMarkingResult;
    }
    return result;
}

frmMarkZoneOptions::frmMarkZoneOptions(ZoneMarking& marksToMake, std::string screenOfNextZone)
    : Form("frmMarkZoneOptions", "Mark Next Zone"),
      marking(marksToMake),
      nextZoneScreen(std::move(screenOfNextZone)),
      firstMove([this] {
          // Stopped here as well as in act(), because act() returns before its own stop when other
          // work is going on.
          firstMove.stop();
          // The argument is a step: -1 and 1 belong to Previous and Next, and 0 sends the carriage
          // to the mark that is current already.
          act([this] { marking.goToMark(0); });
      }),
      flasher([this] { flashDone(); }) {
    // These callbacks capture nothing of the form, so they stay valid in the marking after the
    // form is gone.
    marking.pullBobbinAtStart = [](MyPoint point) { pullBobbin(frmPullBobbin::Mode::start, point); };
    marking.pullBobbinAtEnd = [](MyPoint point) { pullBobbin(frmPullBobbin::Mode::end, point); };

    QLabel* const lblTitle = makeLabel("title");
    lblTitle->setText(displayText("Add Zone Markers"));
    Utils::useLabelText(*lblTitle, "Zone Marker Title");
    QLabel* const lblSubTitle = makeLabel("hint");
    lblSubTitle->setText(displayText("Add the marks for the next zone using your selected Marking Method."));
    auto* heading = new QHBoxLayout;
    heading->setSpacing(24);
    heading->addWidget(lblTitle);
    heading->addWidget(lblSubTitle, 1);

    auto* work = new QHBoxLayout;
    work->setSpacing(24);
    work->addLayout(makeCloseUp());
    work->addLayout(makeControls(), 1);
    QVBoxLayout* const page = dialogPage(*this, 8);
    page->addLayout(heading);
    page->addLayout(work);
    needsNoTitle(*this);
}

QLayout* frmMarkZoneOptions::makeCloseUp() {
    picMarkLabel = new PictureBox;
    picMarkLabel->setFixedSize(closeUpPixels, closeUpPixels);
    QLabel* const lblTargetDiameter = makeLabel("hint", "target diameter");
    lblTargetDiameter->setAlignment(Qt::AlignCenter);
    auto* column = new QVBoxLayout;
    column->setSpacing(0);
    column->addWidget(picMarkLabel);
    column->addWidget(lblTargetDiameter);
    column->addStretch();
    return column;
}

QLayout* frmMarkZoneOptions::makeControls() {
    auto* buttons = new QHBoxLayout;
    buttons->setSpacing(8);
    const auto add = [&](std::string_view caption, std::string_view picture, std::function<void()> work) {
        auto* button = new PictureButton(caption, this);
        ImageLoader::loadPic(*button, picture);
        button->setFixedHeight(96);
        button->setMinimumWidth(128);
        // Wrapping the work in act() here gives every button of this row the same lock and the
        // same refresh. A button connected directly would have neither.
        connect(button, &PictureButton::clicked, this, [this, work = std::move(work)] { act(work); });
        buttons->addWidget(button, 1);
        return button;
    };
    // With a single mark there is nowhere to step to, so Previous and Next are hidden.
    const bool areSeveral = marking.marks().size() > 1;
    add("Previous", "marker-prev-mark", [this] { marking.goToMark(-1); })->setVisible(areSeveral);
    add("Next", "marker-next-mark", [this] { marking.goToMark(1); })->setVisible(areSeveral);
    add("Left and Back", "marker-move-machine-left", [this] {
        marking.outAndBack(-1);
    })->setMinimumWidth(152);
    add("Right and Back", "marker-move-machine-right", [this] {
        marking.outAndBack(1);
    })->setMinimumWidth(152);
    btnPullBobbin = add("Pull Bobbin", "marker-pull-bobbin", [this] { marking.pullBobbinHere(); });
    // Made without caption and picture, since both depend on the marking mode and are filled in by
    // refreshMarks().
    btnStitch = add({}, {}, [this] { marking.stitchMark(); });
    btnStitch->setMinimumWidth(176);

    btnMarkingMode = new ChoiceGrid(
        3, {{"One Stitch", "MarkingMode1"}, {"Shape", "MarkingMode2"}, {"With Bobbin Pull", "MarkingMode3"}});
    for (int mode = 0; mode < btnMarkingMode->count(); ++mode)
        btnMarkingMode->button(mode)->setFixedHeight(56);
    // The form is placed again after the refresh, because the caption of the stitch button and the
    // presence of Pull Bobbin change with the mode, and with them the width that the buttons need.
    connect(btnMarkingMode, &ChoiceGrid::chose, this, [this](int mode) {
        marking.setMode(static_cast<ZoneMarking::Mode>(mode));
        refreshMarks();
        standAtFoot();
    });
    QLabel* const lblMode = makeLabel("heading");
    lblMode->setText(displayText("Marking Mode"));
    auto* modes = new QHBoxLayout;
    modes->setSpacing(16);
    modes->addWidget(lblMode);
    modes->addWidget(btnMarkingMode, 1);

    auto* column = new QVBoxLayout;
    column->setSpacing(8);
    column->addLayout(buttons);
    column->addLayout(modes);
    column->addLayout(makeAnswers());
    return column;
}

QLayout* frmMarkZoneOptions::makeAnswers() {
    auto* btnHelp = new PictureButton("Help", this);
    auto* btnCancel = new PictureButton("Cancel", this);
    btnOK = new PictureButton("OK", this);
    connect(btnHelp, &PictureButton::clicked, this, [] { Utils::showHelp("Apply Zone Markers", "", ""); });
    connect(btnCancel, &PictureButton::clicked, this, [this] { unload(); });
    connect(btnOK, &PictureButton::clicked, this, [this] {
        // Set before unload(), because mayClose() chooses its question by it. When the quilter
        // decides to stay, it goes back to CANCEL, so that a later Cancel gets its own question
        // and result.
        zoneMarkingResult = "DONE";
        if (!unload()) zoneMarkingResult = "CANCEL";
    });
    lblMark = makeLabel(nullptr);
    lblDone = makeLabel("title");
    lblDone->setText(displayText("Done"));
    auto* row = new QHBoxLayout;
    row->setSpacing(16);
    row->addWidget(lblMark);
    row->addWidget(lblDone);
    row->addLayout(answerRow({btnHelp, btnCancel, btnOK}), 1);
    ImageLoader::loadPic(*btnHelp, R"(borders\help)");
    return row;
}

void frmMarkZoneOptions::onLoad() {
    // The refresh comes before the placing, since it decides which buttons show. The first move is
    // left to a timer, so that loading is finished before the carriage sets off.
    refreshMarks();
    standAtFoot();
    firstMove.start(250);
}

/// Of the sewing screen, in the width that its buttons need now.
void frmMarkZoneOptions::standAtFoot() {
    adjustSize();
    // When the sewing screen is not loaded, the form is resized but not placed.
    if (const Form* sewing = findLoaded("frmRovanta")) MonitorManager::standAtFoot(*this, sewing->geometry());
}

bool frmMarkZoneOptions::mayClose(Closer) {
    // Tested before anything else, so while work is going on the answer is no, whoever wants to
    // close the form.
    if (isAtWork) return false;
    // The carriage does not set off behind a question.
    firstMove.stop();
    if (programEnd::state.isToldByComputer) return true;
    // The result tells the two ways of closing apart: it is DONE only while OK is closing the
    // form. Otherwise the question about cancelling is asked, even when all marks are made.
    if (zoneMarkingResult == "CANCEL") return isAgreed(tsMessageBox("FILE:Cancel Zone Marking", "", "OK"));
    if (!marking.allMarked()) return isAgreed(tsMessageBox("FILE:Not All Marked", "", "OK"));
    // With every mark made, the last check is a hint: when hints are off, the form closes without
    // a question.
    return !preferences::state.zoneMarkingHintsOn ||
           isAgreed(tsMessageBox("FILE:All Marked Final Check", "", "OK"));
}

// The marks drawn on the sewing screen's picture are cleared with the form. That picture can be
// absent.
void frmMarkZoneOptions::onUnload() {
    flasher.stop();
    if (platform::Picture* const quilt = plotObject::shared().destObj) quilt->cls();
}

// A request that arrives while another is at work is dropped, not queued. The state from before
// the work is kept, so that "Done" flashes only when this very step made the last mark, and not on
// later moves between finished marks.
void frmMarkZoneOptions::act(const std::function<void()>& work) {
    if (isAtWork) return;
    firstMove.stop();
    const bool wasDone = marking.allMarked();
    {
        // The flag is put back at the end of this block, also after an exception; otherwise the
        // form could neither work nor close any more.
        const QScopedValueRollback atWork(isAtWork, true);
        work();
    }
    refreshMarks();
    if (wasDone || !marking.allMarked()) return;
    flashesLeft = 6;
    flasher.start(300);
}

void frmMarkZoneOptions::refreshMarks() {
    const auto mode = static_cast<std::size_t>(marking.mode());
    btnMarkingMode->setChosen(static_cast<int>(mode));
    btnStitch->setText(displayText(stitchButtons.at(mode).caption));
    ImageLoader::loadPic(*btnStitch, stitchButtons.at(mode).picture);
    btnPullBobbin->setVisible(marking.mode() == ZoneMarking::Mode::sewWithBobbinPull);

    const bool isDone = marking.allMarked();
    lblMark->setText(displayText("Mark " + numbers::toText(static_cast<int>(marking.markIndex()) + 1) +
                                 " of " + numbers::toText(static_cast<int>(marking.marks().size())) +
                                 (marking.current().isMarked ? ": stitched" : ": not stitched yet")));
    lblDone->setVisible(isDone);
    // The primary look leads to what comes next: the stitch button until all marks are made, then
    // OK.
    setLook(btnStitch, isDone ? nullptr : "primary");
    setLook(btnOK, isDone ? "primary" : nullptr);
    ImageLoader::loadPic(*btnOK, isDone ? R"(MsgBoxImages\continue-green)" : R"(MsgBoxImages\Continue-red)");
    drawCloseUp();
    drawMarksOnSewingScreen();
}

void frmMarkZoneOptions::drawCloseUp() {
    const ZoneMarking::Mark& mark = marking.current();
    const MyPoint at = mark.inDesign.point;
    platform::Picture& picture = picMarkLabel->picture();
    picture.isSmooth = true;
    picture.font = font();
    // The mark lies in the middle: at (10, 20) the view starts at (9.25, 19.25) and is 1.5 wide
    // and high.
    picture.setScale({at.x - closeUpInches / 2, at.y - closeUpInches / 2, closeUpInches, closeUpInches});
    picture.cls();
    // The target goes first because its filled discs would cover the stitching and the glyphs.
    drawTarget(picture, at);
    QuiltInterfaceHolder::shared().plotAll(picture, plotColours::blue);
    drawGlyphs(picture, mark.inDesign, at, mark.isMarked ? plotColours::red : MyColors::scaledGray(45), 3);
    for (const ZoneMark::Owner& owner : mark.inDesign.owners) {
        const std::string label = markShapes::cornerLabel(owner, nextZoneScreen);
        const QSizeF size = picture.textSize(label);
        const MyPoint way = markShapes::inwards(owner.corner);
        constexpr double aside = 0.3;
        // Half the text size is taken off to centre the label 0.3 from the mark, towards the
        // inside of its owner's corner. With a way of 1 and a label 0.4 wide, the text starts at x
        // + 0.1.
        picture.drawText(static_cast<float>(at.x + way.x * aside - size.width() / 2),
                         static_cast<float>(at.y + way.y * aside - size.height() / 2), label);
    }
}

void frmMarkZoneOptions::drawMarksOnSewingScreen() const {
    platform::Picture* const quilt = plotObject::shared().destObj;
    if (quilt == nullptr) return;
    quilt->cls();
    for (const ZoneMarking::Mark& mark : marking.marks()) {
        // Compared by address and not by position, which relies on current() referring to an
        // element of marks().
        const bool isCurrent = &mark == &marking.current();
        // The wide highlight is drawn under the thin glyph, so it shows as a border around the
        // current mark. Here the marks stand at their place, while the close-up uses their point
        // in the design.
        if (isCurrent) drawGlyphs(*quilt, mark.inDesign, mark.place, plotColours::highlight, 6);
        const int unmarked = isCurrent ? MyColors::black() : MyColors::scaledGray(60);
        drawGlyphs(*quilt, mark.inDesign, mark.place, mark.isMarked ? plotColours::red : unmarked, 2);
    }
}

void frmMarkZoneOptions::flashDone() {
    // From 6 the count runs 5, 4, 3, 2, 1, 0, and odd numbers disable the label. It goes dim three
    // times and ends enabled when the timer stops.
    lblDone->setEnabled(--flashesLeft % 2 == 0);
    if (flashesLeft == 0) flasher.stop();
}
