#include "help/panel/HelpPanel.h"

#include "help/panel/HelpView.h"
#include "help/panel/PanelFrame.h"
#include "ui/DesignFrame.h"
#include "ui/Veil.h"

#include <QAbstractButton>
#include <QApplication>
#include <QLayout>

#include <algorithm>
#include <array>

namespace {

constexpr int gap = 8;

std::vector<HelpPanel*> panels;

/// Screens on which the machine can be set up from the help.
std::string buttonListOf(std::string_view screen) {
    if (screen == "RINDLE") return "Settings,Set Screen Scaling";
    if (screen == "ROVANTA") return "Settings,Self Test";
    const bool hasSettings =
        screen == "PLACEMENT" || screen == "MORVANE" || screen == "CORVANEL" || screen == "BORDERS";
    return hasSettings ? "Settings" : "";
}

bool isStop(const QObject* object) {
    const auto* button = qobject_cast<const QAbstractButton*>(object);
    return button && button->isEnabled() && button->isVisibleTo(button->window()) &&
           (button->text().compare(u"Stop", Qt::CaseInsensitive) == 0 ||
            button->property("look").toString() == u"stop");
}

bool isDesignScreen(const QWidget& screen) {
    return screen.findChild<DesignFrame*>({}, Qt::FindDirectChildrenOnly) != nullptr;
}

/// On a design screen that is the drawing: the help speaks of the buttons around it.
QRect roomIn(const QWidget& screen, QSize needed) {
    const QRect whole = screen.rect().adjusted(gap, gap, -gap, -gap);
    if (!isDesignScreen(screen)) return whole;
    constexpr int barAndHint = 128;
    const QRect drawing = whole.adjusted(0, barAndHint, -DesignFrame::panelWidth(screen.width()), 0);
    return needed.boundedTo(drawing.size()) == needed ? drawing : whole;
}

QRect placeAt(QPoint cell, QSize size, const QRect& room) {
    const QSize spare = (room.size() - size).expandedTo({0, 0});
    return {room.topLeft() + QPoint(spare.width() * cell.x() / 2, spare.height() * cell.y() / 2), size};
}

}  // namespace

HelpPanel::HelpPanel(QWidget* screen, std::string_view helpScreenName)
    : QObject(screen), buttonList(buttonListOf(helpScreenName)), owner(screen), name(helpScreenName) {
    panels.push_back(this);
}

HelpPanel::~HelpPanel() {
    std::erase(panels, this);
    delete fraContextHelp;
}

void HelpPanel::init(std::string_view subScreen) {
    sendHelpCommand("INITCONTEXTHELP," + name + ',' + std::string(subScreen));
}

void HelpPanel::sendHelpCommand(const std::string& command) {
    if (manager) manager(command, *this);
}

void HelpPanel::showEverywhere(const HelpView& view) {
    for (HelpPanel* panel : panels)
        panel->show(view);
}

bool HelpPanel::readEdits(ContextHelpScreen& page) const {
    if (isEditing) fraContextHelp->readEdits(page);
    return isEditing;
}

QWidget* HelpPanel::frame() const {
    return fraContextHelp;
}

void HelpPanel::show(const HelpView& view) {
    isWanted = view.isShown;
    isShrunk = view.isShrunk;
    isEditing = isWanted && view.editMode == HelpView::editing;
    if (!isWanted) {
        qApp->removeEventFilter(this);
        if (fraContextHelp) fraContextHelp->hide();
        return;
    }
    if (!fraContextHelp)
        fraContextHelp =
            new PanelFrame(owner, [this](const std::string& command) { sendHelpCommand(command); });
    fraContextHelp->display(view);
    anchorCell = isEditing ? QPoint(0, 0) : view.anchorCell;
    // In the middle the tab would be in the way as much as the panel, and in a dialog's corners stand its
    // answers.
    if (view.isShrunk && (anchorCell == QPoint(1, 1) || !isDesignScreen(*owner))) anchorCell = {1, 0};
    qApp->installEventFilter(this);
    placeHelp();
}

/// While there is something to stop, the panel waits unseen: it must neither lie on Stop nor open a window in
/// front of it.
void HelpPanel::placeHelp() {
    isAboutToMove = false;
    if (!isWanted || !fraContextHelp) return;
    const auto buttons = owner->findChildren<QAbstractButton*>();
    const auto found = std::ranges::find_if(buttons, isStop);
    stop = found == buttons.end() ? nullptr : *found;
    // Nobody can touch this one behind a dialog, where a tab would only be in the way, and a page would be
    // the second one if the dialog has its own.
    const QWidget* const inFront = QApplication::activeModalWidget();
    const bool isBehind = inFront && inFront != owner->window();
    const auto isInFront = [&](const HelpPanel* panel) { return panel->owner->window() == inFront; };
    if (stop || (isBehind && (isShrunk || std::ranges::any_of(panels, isInFront))))
        return fraContextHelp->hide();

    const QSize size = fraContextHelp->sizeHint();
    fraContextHelp->setGeometry(placeAt(anchorCell, size, roomIn(*owner, size)));
    fraContextHelp->show();
    fraContextHelp->raise();
    for (Veil* veil : owner->findChildren<Veil*>(Qt::FindDirectChildrenOnly))
        veil->raise();
}

bool HelpPanel::eventFilter(QObject* watched, QEvent* event) {
    const QEvent::Type type = event->type();
    // A button that takes the word "Stop", or gives it up, tells of that only by being painted.
    constexpr std::array telling{QEvent::Show,  QEvent::Hide,          QEvent::Resize,
                                 QEvent::Paint, QEvent::WindowBlocked, QEvent::WindowUnblocked};
    if (std::ranges::find(telling, type) == telling.end()) return false;
    if (isAboutToMove || !watched->isWidgetType() ||
        static_cast<QWidget*>(watched)->window() != owner->window())
        return false;

    const bool isStopChanged =
        stop ? watched == stop && (type == QEvent::Hide || !isStop(watched)) : isStop(watched);
    // What a screen builds later, as the home screen does, would lie in front of the panel.
    const bool isNewPart = type == QEvent::Show && watched->parent() == owner && watched != fraContextHelp;
    if (isStopChanged || isNewPart || (watched == owner && type != QEvent::Paint)) {
        isAboutToMove = true;
        QMetaObject::invokeMethod(this, &HelpPanel::placeHelp, Qt::QueuedConnection);
    }
    return false;
}
