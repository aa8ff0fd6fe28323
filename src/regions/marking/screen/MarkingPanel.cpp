/*
 * Ties the buttons and the list box to the shared DrawList. The buttons change DrawList first, and
 * loadDrawings() then fills the list box again, because a row is matched to a name by its number
 * alone. In the other direction, a newly selected row makes its drawing the active one, and points
 * go to that drawing. The changed() signal tells the screen to draw.
 */
#include "regions/marking/screen/MarkingPanel.h"

#include "carriage/control/motors.h"
#include "core/asking/messageBox.h"
#include "regions/marking/DrawList.h"
#include "ui/controls.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/PictureButton.h"

#include <QHBoxLayout>
#include <QListWidget>

using TsUtilities::tsMessageBox;

namespace {

// A list without a selection reports row -1, which gives an empty name here; the callers take that
// as nothing selected.
std::string nameAt(int row) {
    const auto& names = DrawList::shared().names();
    return row >= 0 && row < std::ssize(names) ? names[static_cast<std::size_t>(row)] : std::string();
}

}  // namespace

MarkingPanel::MarkingPanel(Closing closing)
    : btnPoints(new ButtonGrid(closing == Closing::offered ? 4 : 3)), lstDrawList(new QListWidget) {
    addGroup("Points")->add(btnPoints);
    const auto addPointButton = [this](const char* caption, const char* picture, Point action) {
        btnPoints->add(caption, picture, [this, action] { captureMarkPoint(action); });
    };
    // pointButtons() fetches these three by index, so they have to stay first and in this order.
    addPointButton("Add", R"(borders\add-big)", Point::add);
    addPointButton("Remove Last", R"(borders\remove-last-big)", Point::removeLast);
    addPointButton("Remove All", R"(borders\remove-all-big)", Point::removeAll);
    if (closing == Closing::offered) addPointButton("Close Shape", "polygons", Point::close);

    Panel* const markings = addGroup("Drawings");
    markings->add(makeList());
    ButtonGrid* const btnDrawAdd = markings->add(new ButtonGrid(3));
    btnDrawAdd->add("Add Drawing", "add_marking", [this] { addDrawing(); });
    btnDrawAdd->add("Remove Selected", R"(borders\remove-selected)", [this] { removeSelectedDrawing(); });
    btnDrawAdd->add("Remove All", R"(borders\remove-all)", [this] { removeAllDrawings(); });
    // Clicks in the list and the steps of the arrow buttons both arrive here, as both change the
    // current row.
    connect(lstDrawList, &QListWidget::currentRowChanged, this, &MarkingPanel::activateSelectedDrawing);
}

QWidget* MarkingPanel::makeList() {
    auto* btnDrawSel = new ButtonGrid(1);
    // These buttons have no caption, so they are given an accessible name.
    btnDrawSel->add({}, "up", [this] { stepDrawingSelection(-1); })->setAccessibleName(QStringLiteral("-"));
    btnDrawSel->add({}, "down", [this] { stepDrawingSelection(1); })->setAccessibleName(QStringLiteral("+"));
    btnDrawSel->setFixedWidth(56);
    auto* list = new QWidget;
    list->setFixedHeight(104);
    auto* row = new QHBoxLayout(list);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(lstDrawList, 1);
    row->addWidget(btnDrawSel);
    return list;
}

void MarkingPanel::loadDrawings() {
    quietly(lstDrawList, [&] { DrawList::shared().loadListBox(*lstDrawList); });
    // Called directly because the list was filled inside quietly(). It makes DrawList's active
    // drawing agree with the selected row.
    activateSelectedDrawing();
}

std::vector<QAbstractButton*> MarkingPanel::pointButtons() const {
    return {btnPoints->button(0), btnPoints->button(1), btnPoints->button(2)};
}

void MarkingPanel::captureMarkPoint(Point action) {
    DrawList& drawings = DrawList::shared();
    if (action == Point::add) {
        // The needle is located once, before a name may be asked for, so the point is where it
        // stood at the press. If it can't be located, no point is added.
        const auto needle = rvControlPanelProcs::locateNeedle();
        // When DrawList does not take the point, the quilter is asked for a new drawing and the
        // point is offered again. If the name is left empty and there is still no current drawing,
        // the point is dropped.
        if (needle && !drawings.addPoint(needle->x, needle->y)) {
            addDrawing();
            if (drawings.currentPoly()) drawings.addPoint(needle->x, needle->y);
        }
    }
    if (action == Point::removeLast) drawings.removeLastPoint();
    if (action == Point::removeAll) drawings.removeAllPoints();
    if (action == Point::close) drawings.closeMarks();
    // Needed even after addDrawing(), whose own signal comes before the point is added.
    Q_EMIT changed();
}

void MarkingPanel::addDrawing() {
    const std::string name = Utils::showKeyboardInput({}, "Name the new drawing");
    // An empty name or one that addName() refuses leaves the list as it is.
    if (!name.empty() && DrawList::shared().addName(name)) loadDrawings();
}

void MarkingPanel::removeSelectedDrawing() {
    const std::string name = nameAt(lstDrawList->currentRow());
    if (name.empty()) {
        tsMessageBox("", "You must select which drawing to remove.", "OK");
    } else if (tsMessageBox("", "Are you sure you want to delete '" + name + "'?", "Yes,No") == "Yes") {
        DrawList::shared().removeName(name);
        loadDrawings();
    }
}

void MarkingPanel::removeAllDrawings() {
    if (tsMessageBox("", "Are you sure? This will remove all your markings.", "Yes,No") != "Yes") return;
    DrawList::shared().init();
    loadDrawings();
}

void MarkingPanel::stepDrawingSelection(int step) {
    const int row = lstDrawList->currentRow() + step;
    // Stops at both ends. With nothing selected the row is -1, so a step down selects row 0 and a
    // step up does nothing.
    if (row >= 0 && row < lstDrawList->count()) lstDrawList->setCurrentRow(row);
}

void MarkingPanel::activateSelectedDrawing() {
    const std::string name = nameAt(lstDrawList->currentRow());
    if (!name.empty()) DrawList::shared().setActive(name);
    // Sent without a selection too, so the screen is also drawn anew once the last drawing is
    // gone.
    Q_EMIT changed();
}
