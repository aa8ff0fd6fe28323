/*
 * Lets the base border be dragged over a fixed picture of the pattern. A press picks an area from
 * the table, moves add the distance from the press to the totals of earlier drags, and the release
 * makes the sum the new totals. The border is transformed by the whole fitting each time, not step
 * by step. Handles, circle and pattern are drawn on resizing, the border at each change.
 */
#include "placement/polygon/screen/BorderPreview.h"

#include "geometry/lines/angles.h"
#include "geometry/points/Box2D.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/polygon/polygonDrawing.h"
#include "placement/polygon/PolygonPlacement.h"
#include "ui/MyColors.h"

using LockEdge = BaseBorder::LockEdge;

struct BorderPreview::Handle {
    enum class Drag { moveX, moveY, move, rotate, scale };

    float left, top, right, bottom;  // parts of the picture's width and height
    Drag drag;
    std::string_view words;
    LockEdge lockEdge = LockEdge::none;
};

namespace {

using Drag = BorderPreview::Handle::Drag;

// y grows downwards, so pulling the top locks the edge with the largest y, the foot, and pulling
// the foot locks the top. Should two areas claim a point, the earlier entry wins.
constexpr BorderPreview::Handle handles[] = {{0.2F, 0.8F, 0.8F, 1, Drag::moveX, "Left, right"},
                                             {0, 0, 0.2F, 1, Drag::moveY, "Up, down"},
                                             {0.2F, 0.2F, 0.8F, 0.8F, Drag::move, "Move"},
                                             {0.2F, 0, 0.8F, 0.2F, Drag::rotate, "Turn"},
                                             {0.8F, 0, 1, 0.33F, Drag::scale, "Pull top", LockEdge::maxY},
                                             {0.8F, 0.33F, 1, 0.67F, Drag::scale, "Size"},
                                             {0.8F, 0.67F, 1, 1, Drag::scale, "Pull foot", LockEdge::minY}};

Box2D areaOf(const BorderPreview::Handle& handle, const platform::Scale& frame) {
    Box2D area;
    area.setCoords(handle.left * frame.width, handle.top * frame.height, handle.right * frame.width,
                   handle.bottom * frame.height);
    return area;
}

}  // namespace

BorderPreview::BorderPreview(PolygonPlacement& shown) : placement(shown) {
    setObjectName(QStringLiteral("picPattern"));
    picture().setScaleToPixels();
    picture().isSmooth = true;
    picture().foreColour = MyColors::scaledGray(40);
    connect(this, &PictureBox::pressed, this, &BorderPreview::beginDrag);
    connect(this, &PictureBox::moved, this, &BorderPreview::drag);
    connect(this, &PictureBox::released, this, &BorderPreview::endDrag);
}

void BorderPreview::resizeEvent(QResizeEvent* event) {
    PictureBox::resizeEvent(event);
    drawBackground();
    redrawBorder(totals);
}

// Tied to the width alone: in a picture 480 pixels wide one unit takes 144, so a circle of radius
// 1 spans 288 of them.
double BorderPreview::drawScale() {
    return 0.3 * picture().scale().width;
}

void BorderPreview::drawBackground() {
    picture().removePicture();
    picture().cls();
    drawHandles();
    polygonPlacement::plotEncompassingCircle(picture(), placement.pattern(), drawScale(),
                                             MyColors::scaledGray(80));
    polygonPlacement::PlotPattern(picture(), placement.pattern(), drawScale(), plotColours::blue);
    // redrawBorder() clears the picture and draws the border alone, so the background has to be
    // kept for it here.
    picture().keep();
}

void BorderPreview::drawHandles() {
    using MyMath::toSingle;
    const auto& frame = picture().scale();
    picture().font = font();
    for (const Handle& handle : handles) {
        const Box2D area = areaOf(handle, frame);
        picture().drawBox(toSingle(area.left), toSingle(area.top),
                          toSingle(std::min(area.Right(), frame.width - 1)),
                          toSingle(std::min(area.Bottom(), frame.height - 1)), MyColors::scaledGray(88));
        const QSizeF size = picture().textSize(handle.words);
        picture().drawText(toSingle(area.left + (area.width - size.width()) / 2),
                           toSingle(area.top + size.height() / 2), handle.words);
    }
}

void BorderPreview::redrawBorder(const BaseBorder::Fitting& fitting, LockEdge lockEdge) {
    picture().cls();
    placement.baseBorder().transformBorder(fitting, lockEdge);
    polygonPlacement::plotNormalBorder(picture(), placement.baseBorder(), drawScale(), plotColours::guide);
}

void BorderPreview::resetTransform() {
    totals = {};
    dragged = nullptr;
    redrawBorder(totals);
}

const BorderPreview::Handle* BorderPreview::hitHandle(const Pointer& pointer) {
    for (const Handle& handle : handles)
        if (areaOf(handle, picture().scale()).ifHit(pointer.x, pointer.y)) return &handle;
    return nullptr;
}

void BorderPreview::beginDrag(const Pointer& pointer) {
    dragged = hitHandle(pointer);
    down = {pointer.x, pointer.y};
    withDrag = totals;
    // The result is unused: the call lets the border take its extents before the drag changes it.
    placement.baseBorder().getVerticalExtents();
}

void BorderPreview::drag(const Pointer& pointer) {
    if (dragged == nullptr || pointer.buttons != Qt::LeftButton) return;
    // Pixels become pattern units: 72 pixels at a scale of 144 move the border by 0.5.
    const double dx = (pointer.x - down.x) / drawScale();
    const double dy = (pointer.y - down.y) / drawScale();
    const Drag kind = dragged->drag;
    if (kind == Drag::moveX || kind == Drag::move) withDrag.dx = totals.dx + dx;
    if (kind == Drag::moveY || kind == Drag::move) withDrag.dy = totals.dy + dy;
    if (kind == Drag::rotate) {
        const MyPoint centre = MyMath::toPoint(picture().scale().width / 2, picture().scale().height / 2);
        // Only the pointer's x counts, as if it slid along the top edge. In a square picture,
        // going from the middle to the right edge turns the border by 45 degrees.
        withDrag.rotateAngle = totals.rotateAngle + MyMath::getAnglePoints(centre, {pointer.x, 0}) -
                               MyMath::getAnglePoints(centre, {down.x, 0});
    }
    if (kind == Drag::scale) {
        const double dScale = totals.dScale + (dragged->lockEdge == LockEdge::minY ? dy : -dy);
        // A refused scale leaves the last allowed one in withDrag, so the border stops there while
        // the finger goes on.
        if (placement.baseBorder().allowsScale(dScale)) withDrag.dScale = dScale;
    }
    redrawBorder(withDrag, dragged->lockEdge);
}

void BorderPreview::endDrag() {
    if (dragged == nullptr) return;
    redrawBorder(withDrag, dragged->lockEdge);
    totals = withDrag;
    // A locked edge is held by an extra vertical shift. Later redraws may come without the lock,
    // so the shift goes into the totals, read after the redraw above has applied the final
    // fitting.
    if (dragged->lockEdge != LockEdge::none) totals.dy -= placement.baseBorder().getVerticalOffset();
    dragged = nullptr;
}
