/*
 * Runs the screen on which a pattern is chosen, laid around the corner and handed over.
 * CornerArrangement holds the pieces and does the sums; the form passes on touches and draws the
 * result. A new pattern, a turn or a switch leads to showPieces, which fits the view, and the
 * viewChanged handler then draws guides and pieces; flips and drags call composeView alone. The
 * controls stay disabled until a pattern is ready. The form closes itself once a path is written;
 * closed otherwise, it hands over an empty one.
 */
#include "designers/cornerMaker/frmCornerMaker.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "geometry/points/ExtentsTracker.h"
#include "help/panel/screenHelp.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/MyColors.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/zoom/ZoomView.h"

#include <algorithm>

using enum CornerArrangement::Piece;

namespace {

constexpr struct { float left, width; } usualView{-450, 2100};

}  // namespace

frmCornerMaker::frmCornerMaker()
    : Form("frmCornerMaker", "Corner Maker"),
      frame(new DesignFrame(*this, "Corner Maker")),
      picCM(new ZoomView) {
    frame->showBackAsCancel();
    frame->addAction("Select Pattern", "select-pattern", [this] { selectPattern(); });
    frame->onAnswer([this] { transfer(corner.makeElbowPattern()); });
    makeView();
    makeControls();
}

void frmCornerMaker::makeView() {
    // A finger moves the pieces, so the view itself stands still.
    picCM->mouseLocked = true;
    picCM->zoomBar()->hide();
    picCM->setZoomFactors("1");
    // The left edge serves as the top edge too, so the view is square and runs from -450 to 1650
    // both ways.
    picCM->loadDims(usualView.left, usualView.left, usualView.width, usualView.width);
    frame->setDrawing(static_cast<QWidget*>(picCM));
    connect(picCM, &ZoomView::viewChanged, this, [this] {
        drawGuides();
        composeView();
    });
    connect(picCM->box(), &PictureBox::pressed, this, [this](const PictureBox::Pointer& pointer) {
        corner.press({pointer.x, pointer.y});
    });
    connect(picCM->box(), &PictureBox::moved, this, [this](const PictureBox::Pointer& pointer) {
        // Moves without a button held are no drags; press has set the anchor from which dragTo
        // measures its first step.
        if (pointer.buttons == Qt::NoButton || !corner.patternReady()) return;
        corner.dragTo({pointer.x, pointer.y});
        composeView();
    });
}

void frmCornerMaker::makeControls() {
    fraControls = frame->addPage("Pieces")->add(new Panel);
    auto* btnRotate = fraControls->addGroup("Rotate")->add(new ButtonGrid(3));
    for (const auto& [name, picture, degrees] :
         {std::tuple("Rotate Left", "m45", -45.0F), std::tuple("Rotate Back", "sqReset", 0.0F),
          std::tuple("Rotate Right", "p45", 45.0F)}) {
        // by keeps a copy of the angle, since the loop variables are gone when the button is
        // touched. A turn can change the size of the pieces, so the view is fitted again.
        const auto rotate = [this, by = degrees] {
            corner.rotate(by);
            showPieces();
        };
        btnRotate->add({}, picture, rotate)->setAccessibleName(displayText(name));
    }
    auto *fraTop = new Panel("Top Pattern"), *fraSide = new Panel("Side Pattern");
    fraControls->addRow({fraTop, fraSide});
    addFlips(*fraTop, top, 2);
    addFlips(*fraSide, side, 2);

    chkGhosting = fraControls->add(new Switch("Ghosting"));
    chkGhostEdit = fraControls->add(new Switch("Ghost Edit"));
    chkCorners = fraControls->add(new Switch("Elbow"));
    chkCorners->setChecked(true);
    for (const Switch* each : {chkCorners, chkGhosting, chkGhostEdit})
        connect(each, &Switch::clicked, this, &frmCornerMaker::showState);
    fraCorner = fraControls->addGroup("Elbow Only");
    // The grid comes back from addFlips with two buttons, and the third column takes OK.
    addFlips(*fraCorner, elbow, 3)->add("OK", R"(msgBoxImages\ok)", [this] { transferElbowOnly(); });
}

ButtonGrid* frmCornerMaker::addFlips(Panel& group, CornerArrangement::Piece piece, int columns) {
    using Flip = CornerArrangement::Flip;
    auto* grid = group.add(new ButtonGrid(columns));
    for (const Flip way : {Flip::horizontal, Flip::vertical}) {
        const bool isAcross = way == Flip::horizontal;
        grid->add(isAcross ? "Flip H" : "Flip V", isAcross ? "ed-fliph" : "ed-flipv", [this, piece, way] {
            corner.flip(piece, way);
            composeView();
        });
    }
    return grid;
}

void frmCornerMaker::onLoad() {
    addScreenHelp(*frame, "CORNERMAKER");
    showState();
}

void frmCornerMaker::onUnload() {
    // Closing without a transfer writes a file with no path in it. transfer sets wasTransferred
    // before it unloads, so its result is not overwritten here.
    if (!wasTransferred) corner.handOver({});
}

void frmCornerMaker::selectPattern() {
    Defines::setFileDialogMode(fileDialog::readPattern);
    const std::string path = fileDialog::show();
    // An empty path or a refused pattern ends here, and the subtitle still names the pattern in
    // use.
    if (!corner.selectPattern(path)) return;
    frame->setSubtitle(fileManager::getFileName(path));
    showState();
}

/// All that are on show, however long the pattern is.
void frmCornerMaker::showPieces() {
    if (!corner.patternReady()) return;
    constexpr float margin = 50;
    // Both axes share one pair of bounds, which keeps the view square, and the bounds begin at the
    // usual view, so it never gets smaller. A top piece with its middle at 1200 that reaches 600
    // to the right moves most from 1650 to 1850, and the view becomes 2300 wide.
    float least = usualView.left, most = least + usualView.width;
    for (const auto piece : {top, side, elbow, topGhost, sideGhost}) {
        if ((piece == topGhost || piece == sideGhost) && !chkGhosting->isChecked()) continue;
        const MyPoint middle = corner.middle(piece);
        const auto extents = ExtentsTracker::of(corner.points(piece));
        least = std::min({least, middle.x + extents.minX() - margin, middle.y + extents.minY() - margin});
        most = std::max({most, middle.x + extents.maxX() + margin, middle.y + extents.maxY() + margin});
    }
    picCM->loadDims(least, least, most - least, most - least);
}

void frmCornerMaker::showState() {
    // Ghost Edit is switched off before its state is copied to the arrangement, so hidden ghosts
    // are not edited.
    if (!chkGhosting->isChecked()) chkGhostEdit->setChecked(false);
    chkGhostEdit->setVisible(chkGhosting->isChecked());
    corner.editsGhosts = chkGhostEdit->isChecked();
    corner.hasElbow = chkCorners->isChecked();
    fraCorner->setVisible(corner.hasElbow);
    fraControls->setEnabled(corner.patternReady());
    frame->button(DesignFrame::sew)->setEnabled(corner.patternReady());
    frame->setHint(!corner.patternReady()
                       ? "Touch Select Pattern, and choose the border pattern that needs a corner."
                   : corner.editsGhosts ? "Ghost Edit is ON"
                                        : "Click and drag the TOP pattern to position them.");
    showPieces();
}

void frmCornerMaker::drawGuides() {
    platform::Picture& picture = picCM->picture();
    constexpr float out = -CornerArrangement::stripWidth;
    // The strip lines stop 50 short of the view's right edge, which puts their end at 1600 in the
    // usual view.
    const auto end = static_cast<float>(picture.scale().left + picture.scale().width) - 50;
    const platform::Line edges[] = {
        {0, 0, end, 0}, {0, 0, 0, end}, {out, out, end, out}, {out, out, out, end}};
    const platform::Line square[] = {{0, 0, out, out}, {out, 0, 0, out}, {0, out, 0, 0}, {out, 0, 0, 0}};
    picture.isSmooth = true;
    picture.drawLines(square, MyColors::scaledGray(90));
    picture.drawWidth = 2;
    picture.drawLines(edges, plotColours::grey);
    picture.drawWidth = 1;
    // composeView clears the picture and does not draw the guides again, so they depend on keep to
    // last.
    picture.keep();
}

void frmCornerMaker::composeView() {
    platform::Picture& picture = picCM->picture();
    picture.cls();
    if (!corner.patternReady()) return;
    const auto draw = [&](CornerArrangement::Piece piece, int colour) {
        const auto [x, y] = corner.middle(piece);
        const auto& path = corner.points(piece);
        std::vector<platform::Line> lines;
        lines.reserve(path.size());
        // A pen-up mark breaks the path, so no line is drawn to it or from it.
        for (std::size_t i = 1; i < path.size(); ++i)
            if (!isPenUp(path[i - 1]) && !isPenUp(path[i]))
                lines.push_back({path[i - 1].x + x, path[i - 1].y + y, path[i].x + x, path[i].y + y});
        drawManyLines(picture, lines, {colour, colour});
    };
    // Later pieces cover earlier ones, so the ghosts go first and lie under the rest.
    if (chkGhosting->isChecked()) {
        draw(topGhost, plotColours::lightGrey);
        draw(sideGhost, plotColours::lightGrey);
    }
    if (corner.hasElbow) draw(elbow, plotColours::guide);
    draw(top, plotColours::blue);
    draw(side, plotColours::blue);
}

void frmCornerMaker::transferElbowOnly() {
    // An answer other than Yes leaves the form open and writes nothing.
    if (TsUtilities::tsMessageBox(
            "",
            "Remember, this will transfer the Elbow Pattern only to Corvanel (Pattern Designer).\r\n"
            "Is this what you want?",
            "Yes,No") == "Yes")
        transfer(corner.makeElbowOnly());
}

void frmCornerMaker::transfer(const std::vector<Segment>& path) {
    // When the file cannot be written the form stays open, with the arrangement as it was.
    wasTransferred = corner.handOver(path);
    if (wasTransferred) unload();
}
