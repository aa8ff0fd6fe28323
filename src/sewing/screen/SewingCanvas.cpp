/*
 * Holds the drawing of the safe area and what floats above it: the level line, the path of a move,
 * the needle, and two cards that can be pushed aside. rvPlaceCanvas fits the picture into the
 * widget, sets its scale in inches, makes it the target of plotObject and then asks by signal for
 * the stitches. A resize goes through the same path and afterwards puts the cards and the label
 * back into place. In simulation, touches on the picture move the carriage and may be recorded.
 */
#include "sewing/screen/SewingCanvas.h"

#include "carriage/control/carriagePlace.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/safeArea.h"
#include "carriage/control/ZonePlacementCapture.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/frontPanel/recording.h"
#include "sewing/job/vlHandler.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/messages/labelTexts.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/pictureFile.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QPainter>
#include <QPlainTextEdit>
#include <QVBoxLayout>

#include <algorithm>
#include <cmath>

class FloatingCard final : public QFrame {
  public:
    FloatingCard(QWidget* parent, int itsWidth, QPoint start)
        : QFrame(parent), column(new QVBoxLayout(this)), third(start) {
        setLook(this, "card");
        setFixedWidth(itsWidth);
        column->setContentsMargins(16, 16, 16, 16);
        hide();
    }

    // Call it again when the contents or the parent's size change. The free room is shared out by
    // third: a card 560 wide in a parent of 1000 leaves 440, so it stands at 0, 220 or 440. The
    // height never exceeds that of the parent.
    void takePlace() {
        const int wanted = hasHeightForWidth() ? heightForWidth(width()) : sizeHint().height();
        resize(width(), std::min(wanted, parentWidget()->height()));
        const QSize room = parentWidget()->size() - size();
        move(room.width() * third.x() / 2, room.height() * third.y() / 2);
    }

    QVBoxLayout* const column;

  private:
    // Taking the press keeps it from the widget below and makes the release come to this card.
    void mousePressEvent(QMouseEvent*) override {}
    void mouseReleaseEvent(QMouseEvent* event) override {
        // On a card 480 wide a touch at 100 gives 300 / 480 = 0, the left side, and one at 400
        // gives 2, the right side. The clamp is for a finger that has slid off the card before it
        // was lifted.
        third = {std::clamp(3 * event->pos().x() / width(), 0, 2),
                 std::clamp(3 * event->pos().y() / height(), 0, 2)};
        takePlace();
    }

    QPoint third;  // of the drawing, across and down: 0 to 2
};

// The path is kept in inches and turned into pixels when it is painted, so it stays right when the
// picture gets another scale.
class SewingCanvas::PathMark final : public PictureMark {
  public:
    explicit PathMark(PictureBox* over) : PictureMark(over) { setVisible(true); }

    void add(QLineF line) {
        // Normalized because a move may go left or up. The small margin gives a step of no length
        // an area too; united would pass over a null rectangle.
        const QRectF around = QRectF(line.p1(), line.p2()).normalized().adjusted(-0.01, -0.01, 0.01, 0.01);
        bounds = lines.empty() ? around : bounds.united(around);
        lines.push_back(line);
        repaint();
    }
    void clear() {
        if (!lines.empty()) repaint();
        // The bounds may stay as they are, since add starts them afresh when there are no lines.
        lines.clear();
    }

  private:
    QPointF pixel(QPointF place) const { return pixelAt(place.x(), place.y()); }
    QRectF extent() const override {
        // The margin leaves room for the width of the pen and its smoothed edges.
        return QRectF(pixel(bounds.topLeft()), pixel(bounds.bottomRight())).adjusted(-4, -4, 4, 4);
    }
    void paint(QPainter& painter) const override {
        painter.save();
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QPen(QColor::fromRgb(platform::raster::pixelOf(plotColours::red)), 2));
        for (const QLineF& line : lines)
            painter.drawLine(pixel(line.p1()), pixel(line.p2()));
        painter.restore();
    }

    std::vector<QLineF> lines;  // in inches
    QRectF bounds;
};

SewingCanvas::SewingCanvas()
    : fraEdge(new QFrame(this)),
      picStitchPrep(new PictureBox(this)),
      linLevel(picStitchPrep),
      movePath(std::make_unique<PathMark>(picStitchPrep)),
      lblDestMarker(*picStitchPrep),
      lblCursor(*picStitchPrep),
      lblEmptyZone(new QLabel(displayText("Empty Zone"), this)) {
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    setMinimumSize(120, 120);
    setLook(fraEdge, "bar");
    linLevel.setColour(plotColours::guide);
    linLevel.setWidth(2);
    // The marks lie over picStitchPrep, which the class therefore declares before them.
    lblCursor.place(carriagePlace::state.position);
    lblCursor.setVisible(usbLink::isSimulation());
    lblEmptyZone->setAlignment(Qt::AlignCenter);
    Utils::useLabelText(*lblEmptyZone, "Empty Zone");
    lblEmptyZone->hide();
    // Both cards must exist before the first resize, which places them without asking.
    makeInstructions();
    makeCapture();
    connect(picStitchPrep, &PictureBox::pressed, this, &SewingCanvas::leadCarriage);
    connect(picStitchPrep, &PictureBox::moved, this, &SewingCanvas::leadCarriage);
}

// Stands here and not in the header, because unique_ptr needs the full PathMark to delete it.
SewingCanvas::~SewingCanvas() = default;

void SewingCanvas::makeInstructions() {
    fraImgInstructions = new FloatingCard(this, 560, {1, 1});
    imgInstructions = new QLabel;
    lblInstructionImageText = new QLabel;
    lblInstructionImageText->setWordWrap(true);
    for (QLabel* label : {imgInstructions, lblInstructionImageText}) {
        label->setAlignment(Qt::AlignCenter);
        fraImgInstructions->column->addWidget(label);
    }
}

void SewingCanvas::makeCapture() {
    fraZoneCapture = new FloatingCard(this, 480, {0, 0});
    auto* title = new QLabel(displayText("Zone Placement Coordinate Capture"));
    setLook(title, "heading");
    txtZoneCapture = new QPlainTextEdit;
    txtZoneCapture->setReadOnly(true);
    auto* fraCaptureButtons = new ButtonGrid(3);
    fraCaptureButtons->add("Clear", {}, [this] {
        ZonePlacementCapture::init();
        txtZoneCapture->clear();
    });
    fraCaptureButtons->add("To Notepad", {}, ZonePlacementCapture::toNotepad);
    fraCaptureButtons->add("Hide", {}, [this] { fraZoneCapture->hide(); });
    for (QWidget* part : std::initializer_list<QWidget*>{title, txtZoneCapture, fraCaptureButtons})
        fraZoneCapture->column->addWidget(part);
}

void SewingCanvas::resizeEvent(QResizeEvent*) {
    rvPlaceCanvas();
    fraImgInstructions->takePlace();
    fraZoneCapture->takePlace();
    // Shows or hides nothing new: a label that is shown is centred again.
    showEmptyZone(!lblEmptyZone->isHidden());
}

void SewingCanvas::rvPlaceCanvas() {
    constexpr int margin = 24, edge = 2;
    // While the safe area is still being set up there is nothing to fit, so picture and edge are
    // both hidden.
    const bool hasArea =
        TsUtilities::isSafeAreaSet() && activeJob::state.activeJobType != activeJob::safeAreaSetup;
    picStitchPrep->setVisible(hasArea);
    fraEdge->setVisible(hasArea);
    if (!hasArea) return;
    // The stored width and height may carry a sign; here they are lengths.
    const float across = std::abs(sewingValues::state.safeAreaWidth);
    const float down = std::abs(sewingValues::state.safeAreaHeight);
    // Before the early return, so that the plot knows its area even while the drawing has to wait.
    plotObject::shared().loadArea(0, 0, across, down);
    // The size is not the real one yet, and a large design takes long to draw.
    if (!isVisible() && !testAttribute(Qt::WA_Resized)) return;

    double fittedWidth = across, fittedHeight = down;
    vlHandler::fitKeepingAspect(width() - 2 * (margin + edge), height() - 2 * (margin + edge), fittedWidth,
                                fittedHeight, 1);
    const double perInch = fittedWidth / across;
    QRect place(QPoint(), QSizeF(fittedWidth + 2 * margin, fittedHeight + 2 * margin).toSize());
    place.moveCenter(rect().center());
    picStitchPrep->setGeometry(place);
    fraEdge->setGeometry(place.adjusted(-edge, -edge, edge, edge));
    platform::Picture& picture = picStitchPrep->picture();
    // The scale takes in the margin around the area. If 20 by 10 inches are fitted to 800 by 400
    // pixels, an inch is 40 pixels, and the picture of 848 by 448 begins at -24 / 40 = -0.6 and is
    // 21.2 inches wide.
    picture.setScale(
        {-margin / perInch, -margin / perInch, place.width() / perInch, place.height() / perInch});
    // Must be set before the signal, as those who answer it draw through plotObject.
    plotObject::shared().destObj = &picture;
    Q_EMIT wantsDrawing();
}

void SewingCanvas::leadCarriage(const PictureBox::Pointer& pointer) {
    // A real carriage is not led from the screen, and a running button action must not have its
    // position changed under it.
    if (!usbLink::isSimulation() || !pointer.buttons.testFlag(Qt::LeftButton) ||
        TsUtilities::isButtonActionRunning())
        return;
    const PlotLine& area = plotObject::shared().safeArea;
    // A finger in the margin or beyond it holds the carriage at the border of the safe area.
    const MyPoint place{std::clamp(pointer.x, area.x1, area.x2), std::clamp(pointer.y, area.y1, area.y2)};
    carriagePlace::state.position = place;
    moveCursor(place);
    if (!RecordState::state.recordOn) return;
    // button names what has just gone down, buttons what is held. A new press therefore starts a
    // new piece of the recording, and the drag after it adds points to that piece.
    if (pointer.button == Qt::LeftButton) modDraw::addRecordBreak();
    modDraw::addRecordPoint(place);
}

void SewingCanvas::drawMoveStep(MyPoint from, MyPoint to) {
    movePath->add({from.x, from.y, to.x, to.y});
}

void SewingCanvas::clearMovePath() {
    movePath->clear();
}

void SewingCanvas::placeLevelLine(float y) {
    // Moves the line across the whole width without showing it; that is left to showLevelLine.
    linLevel.place({0, y, sewingValues::state.safeAreaWidth, y});
}

void SewingCanvas::showEmptyZone(bool isShown) {
    lblEmptyZone->setVisible(isShown);
    if (!isShown) return;
    lblEmptyZone->adjustSize();
    lblEmptyZone->move(rect().center() - lblEmptyZone->rect().center());
}

void SewingCanvas::loadInstructionImage(const std::string& image, const std::string& text) {
    constexpr int pictureHeight = 260;
    // This one name leaves the card as it is, shown or hidden. It is checked before the empty
    // name, which hides the card.
    if (text::equalIgnoringCase(fileManager::getFileName(image), "endofsewing.bmp")) return;
    if (image.empty()) return fraImgInstructions->hide();
    const bool isThere = !pictureFile(fpManager::fpPath(R"(screenInstructions\)" + image)).isEmpty();
    ImageLoader::loadPic(*imgInstructions,
                         isThere ? R"(TsImages\screenInstructions\)" + image : R"(TsImages\noImage)",
                         pictureHeight);
    lblInstructionImageText->setText(displayText(text));
    lblInstructionImageText->setHidden(text.empty());
    fraImgInstructions->show();
    // After the text is set, because the height of the card depends on it.
    fraImgInstructions->takePlace();
    if (!isThere)
        TsUtilities::tsMessageBox("No Image Picture", "There is no picture file for: " + image, "OK");
}

void SewingCanvas::toggleCapture() {
    fraZoneCapture->setVisible(fraZoneCapture->isHidden());
    fraZoneCapture->takePlace();
    // After the change of visibility, since showCapture ignores a hidden card. What was logged
    // meanwhile is thus fetched when the card opens.
    showCapture(ZonePlacementCapture::toString());
}

void SewingCanvas::showCapture(const std::string& log) {
    if (fraZoneCapture->isHidden()) return;
    txtZoneCapture->setPlainText(displayText(log));
    // Keeps the newest entries in view.
    txtZoneCapture->moveCursor(QTextCursor::End);
}
