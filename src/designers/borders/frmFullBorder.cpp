/*
 * Builds a frame for a whole quilt from one or two border designs, shows it with its measure and
 * saves it. readBorder turns a border file into a Piece for the top, the side or both;
 * makeFullBorder joins the pieces into a frame, and showBorder brings labels, hint, readout and
 * zoom in line with it. A frame opened from a file takes the place of the built one but leaves the
 * pieces alone, so that choosing a design later builds from them again. The drawing itself is made
 * on the view's viewChanged signal.
 */
#include "designers/borders/frmFullBorder.h"

#include "borders/design/borderFile.h"
#include "borders/design/BorderObj.h"
#include "borders/design/borderSewing.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/sewingValues.h"
#include "help/panel/HelpPanel.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"
#include "ui/zoom/ZoomView.h"

using TsUtilities::tsMessageBox;

namespace {

constexpr std::string_view placing =
    "To sew a saved full border, open it as a pattern and place it by \"Full Border\".";
// Shown in place of the text above when the frame exceeds the safe area in either direction. It
// quotes the caption "By Ends" from JoinsPanel, as warning() does, so a new caption there has to
// be carried over to both.
constexpr std::string_view oneSideAtATime =
    "This frame is larger than the safe area. Sew such a border one side at a time: choose Corner, and By "
    "Ends under Joins. \"Sew All\" sews the first side with both corners. Turn the quilt by a quarter, and "
    "sew only the Border by \"Sew Part\". Then do both once more.";

}  // namespace

frmFullBorder::frmFullBorder()
    : Form("frmFullBorder", "Full Border"),
      frame(new DesignFrame(*this, "Full Border")),
      picZoom(new ZoomView) {
    frame->setDrawing(picZoom);
    frame->setFirstStep("Choose a border design for the top and the bottom of the quilt.", "Choose a Design",
                        R"(borders\readtopborder)", [this] { chooseTopBorder(); });
    frame->on(DesignFrame::open, [this] { openFullBorder(); });
    frame->on(DesignFrame::save, [this] { saveFullBorder(); });
    frame->on(DesignFrame::help, [] { Utils::showHelp("Full Border", {}, {}); });
    if (HelpPanel::manager) (new HelpPanel(this, "FULLBORDER"))->init();
    connect(picZoom, &ZoomView::viewChanged, this, &frmFullBorder::drawFullBorder);

    Panel* const page = frame->addPage("Designs");
    // The returned label is kept in the Source, where showBorder fills it with the name of the
    // design.
    const auto addSource = [page](const char* title, const char* caption, const char* picture,
                                  std::function<void()> choose) {
        Panel* const group = page->addGroup(title);
        group->add(new ButtonGrid(1))->add(caption, picture, std::move(choose));
        QLabel* const label = group->add(new FittedLabel("hint"));
        label->setFixedHeight(32);
        return label;
    };
    top.label = addSource("Top and bottom, with the corners", "Select Top Border", R"(borders\readtopborder)",
                          [this] { chooseTopBorder(); });
    side.label = addSource("Left and right", "Select Side Border", R"(borders\readsideborder)",
                           [this] { chooseSideBorder(); });
    lblHowToSew = page->addNote({});
}

void frmFullBorder::onLoad() {
    // The border in the working file serves as top and side at once, so the screen can open with a
    // finished frame. Without a top piece the empty screen is shown directly, because
    // makeFullBorder would begin with a message.
    if (fileManager::fileExists(borderFile::workingFile()))
        readBorder(borderFile::workingFile(), {&top, &side});
    if (top.piece) return makeFullBorder();
    showBorder();
}

void frmFullBorder::chooseTopBorder() {
    // An empty path is ignored by readBorder, and the frame is then rebuilt from the pieces held
    // already.
    readBorder(fileDialog::choose(fileDialog::readBorder), {&top});
    makeFullBorder();
}

void frmFullBorder::chooseSideBorder() {
    // Without a top no file is asked for, and makeFullBorder tells the user what is missing.
    if (top.piece) readBorder(fileDialog::choose(fileDialog::readBorder), {&side});
    makeFullBorder();
}

/// The top brings the corners, so the side leaves its own out.
void frmFullBorder::readBorder(const std::string& path, std::initializer_list<Source*> sources) {
    BorderObj read;
    if (path.empty() || !borderFile::open(read, path)) return;
    // Where that border alone lies on the quilt, begins and ends means nothing to the frame.
    read.design.sewAlign = {};
    // Levelling and the cutting of the corners must come before renderAsStored, since the points
    // below are taken from the rendered border.
    if (read.isMarked()) read.layLevel();
    if (read.design.hasCorners()) read.design.gapManager.cutCornersAlike();
    read.renderAsStored();
    const std::string parts = text::upperCase(read.parts().letters);
    for (Source* source : sources) {
        auto points = borderSewing::getBorderData(
            read, source == &top ? sewSelection::all(parts) : sewSelection::getNonCorner(parts));
        // A source that gets no points keeps the piece, name and flag it had. The message is meant
        // for a design chosen for one part; when both parts are read at loading, an empty one is
        // passed over in silence.
        if (points.empty()) {
            if (sources.size() == 1)
                tsMessageBox("", "This design has no patterns for that part of the border.", "OK");
            continue;
        }
        source->piece = {std::move(points), read.design.bLines, read.design.borderType};
        // Set only where the corners could be joined by ends but are not yet, 'E' being the code
        // of that join. warning() then advises By Ends instead of the miter.
        source->couldJoinByEnds = read.design.joinCode[BorderDesign::CornerToBorder] != 'E' &&
                                  read.design.borderType != BorderType::block &&
                                  read.mayJoinByEnds(BorderDesign::CornerToBorder);
        source->name = path == borderFile::workingFile() ? "The border you are designing"
                                                         : fileManager::getFileName(path);
    }
}

void frmFullBorder::makeFullBorder() {
    if (!top.piece) {
        tsMessageBox("", "You must select at least one border file to continue.", "OK");
        return;
    }
    // As long as no side is chosen, the top design runs down the sides too.
    border = fullBorder::buildFullBorder(*top.piece, side.piece.value_or(*top.piece));
    openedName.clear();
    showBorder();
}

void frmFullBorder::openFullBorder() {
    const std::string path = fileDialog::choose(fileDialog::readFullBorder);
    // An empty path, or a text from which no border can be read, leaves the frame on show as it
    // was.
    auto read = path.empty() ? std::nullopt : fullBorder::read(fileManager::readTextFile(path));
    if (!read) return;
    border = std::move(read);
    openedName = fileManager::getFileName(path);
    showBorder();
}

void frmFullBorder::saveFullBorder() {
    if (!border) {
        tsMessageBox("", "There is nothing to save.", "OK");
        return;
    }
    const std::string path = fileDialog::choose(fileDialog::saveFullBorder);
    // The order matters: the question about overwriting is put only for a real path, and the
    // subtitle changes only after save has reported success.
    if (!path.empty() && TsUtilities::mayOverwrite(path) && border->save(path))
        frame->setSubtitle(fileManager::getFileName(path));
}

void frmFullBorder::showBorder() {
    for (const Source* source : {&top, &side})
        source->label->setText(displayText(openedName.empty() ? source->name : ""));
    frame->setSubtitle(openedName);
    frame->setEmpty(!border);
    if (!border) return;
    if (border->isDrawnIn) {
        frame->setWarning(warning());
    } else {
        frame->setHint("Choose other designs for the top or the sides if you like, then touch Save.");
    }
    const ExtentsTracker box = border->extents();
    const auto& area = sewingValues::state;
    // Both measures have to fit. With a safe area of 24 by 20, a frame of 22 by 21 already counts
    // as too large.
    const bool fits = box.getWidth() <= area.safeAreaWidth && box.getHeight() <= area.safeAreaHeight;
    lblHowToSew->setText(displayText(fits ? placing : oneSideAtATime));
    frame->setReadout(numbers::toText(numbers::roundTo(box.getWidth(), 2)) + " × " +
                      numbers::toText(numbers::roundTo(box.getHeight(), 2)) + " in");
    // A square window about the centre of the frame, a tenth larger than its longer side. A frame
    // of 80 by 60 gives 88, which leaves 4 free at the left and right and 14 above and below.
    const double size = 1.1 * box.maxDim();
    picZoom->loadDims(box.getCenterPoint().x - size / 2, box.getCenterPoint().y - size / 2, size, size);
}

std::string frmFullBorder::warning() const {
    // Two sources of the same name count as one design, which is the case after loading the
    // working file. The advice on joins is then the useful one, as it is when the top serves for
    // the sides too.
    if (side.piece && side.name != top.name)
        return "These two designs do not suit each other: the corners of the frame overlap.";
    return std::string("The frame comes out smaller and its corners overlap: ") +
           (top.couldJoinByEnds ? "choose By Ends, under Joins." : "use Miter.");
}

void frmFullBorder::drawFullBorder() {
    if (!border) return;
    platform::Picture& picture = picZoom->picture();
    // From 120,000 points on, the lines are drawn without smoothing.
    picture.isSmooth = border->patData.size() < 120'000;
    for (const auto& box : {border->outerBox, border->innerBox})
        PointListUtils::plotPointArray(picture, box, {.colour = plotColours::grey, .close = true});
    PointListUtils::plotPointArray(picture, border->patData, {.colour = plotColours::blue});
}
