#include "ui/Form.h"

#include "ui/displayText.h"
#include "ui/MonitorManager.h"
#include "ui/returnKey.h"
#include "ui/toolTips.h"

#include <QApplication>
#include <QCloseEvent>
#include <QEventLoop>
#include <QLayout>
#include <QLoggingCategory>
#include <QPainter>
#include <QPointer>
#include <QPushButton>
#include <QScreen>
#include <QStyleOption>
#include <QWindow>

#include <algorithm>
#include <ranges>
#include <utility>

namespace {

// Switched on from outside with QT_LOGGING_RULES="morvane.screens.debug=true".
Q_LOGGING_CATEGORY(screens, "morvane.screens", QtInfoMsg)

std::vector<Form*> loaded;

/// The modal form that was loaded last after `form`.
Form* modalInFrontOf(const Form* form) {
    for (Form* other : std::views::reverse(loaded)) {
        if (other == form) break;
        if (other->isModal()) return other;
    }
    return nullptr;
}

/// Of the system's own dialogs too, in which people choose files and printers.
QWindow* windowInFront() {
    if (const QWidget* const dialog = QApplication::activeModalWidget()) return dialog->windowHandle();
    auto visible = std::views::reverse(loaded) | std::views::filter(&Form::isVisible);
    return visible.empty() ? nullptr : visible.front()->windowHandle();
}

QPushButton* primaryButton(const Form& form) {
    const QList<QPushButton*> buttons = form.findChildren<QPushButton*>();
    const auto found = std::ranges::find_if(buttons, [](const QPushButton* button) {
        return button->isVisible() && button->property("look").toString().startsWith(u"primary");
    });
    return found == buttons.end() ? nullptr : *found;
}

/// A finger that taps twice where once is enough must not press what comes to lie under it: the second tap
/// would cancel one screen and end the next.
class SecondTap : public QObject {
  public:
    static void guard() {
        static QPointer<SecondTap> instance;
        if (!instance) instance = new SecondTap;
    }

  private:
    SecondTap() : QObject(qApp) { qApp->installEventFilter(this); }

    /// Sees what happens to every window, also to the system's own and to open lists.
    bool eventFilter(QObject* receiver, QEvent* event) override {
        if (!receiver->isWindowType()) return false;
        switch (event->type()) {
            case QEvent::Show:
            case QEvent::Hide:
                hasChange |= static_cast<QWindow*>(receiver)->type() != Qt::ToolTip;
                return false;
            case QEvent::MouseButtonPress:
            case QEvent::MouseButtonDblClick:
                return isMeantForAnother(*static_cast<QMouseEvent*>(event));
            default:
                return false;
        }
    }

    /// Goes by the time at which the finger came down, however busy the program was.
    bool isMeantForAnother(const QMouseEvent& tap) {
        constexpr int farthest = 40;
        const auto pause = static_cast<qint64>(tap.timestamp() - std::exchange(time, tap.timestamp()));
        const QPoint way = tap.globalPosition().toPoint() - place;
        place += way;
        hasChange =
            hasChange && pause < QApplication::doubleClickInterval() && way.manhattanLength() < farthest;
        return hasChange;
    }

    bool hasChange = false;  // of the windows, since the last tap
    quint64 time = 0;
    QPoint place;
};

}  // namespace

/// One waiting call of showModal(). A form can be shown again by a handler that unloaded it, while the first
/// call has yet to return: so the call, not the form, knows whether it is over.
struct Form::Showing {
    QEventLoop loop;
    bool isOver = false;

    void end() {
        isOver = true;
        loop.quit();
    }
};

Form::Form(std::string_view name, std::string_view caption) {
    setObjectName(displayText(name));
    setWindowTitle(displayText(caption));
    SecondTap::guard();
    // The program ends with its home screen, not when no window happens to be open.
    setAttribute(Qt::WA_QuitOnClose, false);
    connect(qApp, &QCoreApplication::aboutToQuit, this, [this] {
        if (isLoaded()) finish();
    });
}

Form::~Form() {
    std::erase(loaded, this);
    if (showing) showing->end();
}

bool Form::isLoaded() const {
    return stage != Stage::unloaded;
}

const std::vector<Form*>& Form::loadedForms() {
    return loaded;
}

Form* Form::findLoaded(std::string_view name) {
    const QString wanted = displayText(name);
    const auto form = std::ranges::find(loaded, wanted, &Form::objectName);
    return form == loaded.end() ? nullptr : *form;
}

void Form::showModal() {
    if ((showing && isLoaded()) || stage == Stage::closing) return;
    Showing now;
    Showing* const before = std::exchange(showing, &now);
    const QPointer<Form> self(this);
    setWindowModality(Qt::ApplicationModal);
    show();
    if (!now.isOver) now.loop.exec();
    // The loop also ends with the program. Then nobody is asked any more.
    if (self && !now.isOver) finish();
    if (self) {
        showing = before;
        setWindowModality(Qt::NonModal);
    }
    if (!before) activateUnblocked();
}

bool Form::unload() {
    return tryToClose(Closer::program);
}

void Form::load() {
    if (isLoaded()) return;
    stage = Stage::loading;
    loaded.push_back(this);
    const QPointer<Form> self(this);
    onLoad();
    if (!self || stage != Stage::loading) return;
    stage = Stage::loaded;
    Utils::clearToolTips(*this);
}

void Form::setVisible(bool visible) {
    // A form that shows itself while it loads appears when that is done; one that closes does not come back.
    if (visible && (stage == Stage::loading || stage == Stage::closing)) return;
    if (!visible || isVisible()) return QWidget::setVisible(visible);
    const QPointer<Form> self(this);
    load();
    if (self && isLoaded() && !isVisible()) appear();
}

void Form::appear() {
    if (isModal()) {
        // An open menu would keep all taps to itself.
        if (QWidget* const popup = QApplication::activePopupWidget()) popup->close();
        // Keeps the window in front of the one it was opened from, also without a window manager's help.
        // Only a dialog tells the manager of that one. To make it small would take the whole program away.
        setWindowFlags((windowFlags() | Qt::Dialog) & ~Qt::WindowMinMaxButtonsHint);
        create();
        windowHandle()->setTransientParent(windowInFront());
    }
    const QRect monitor = screen()->availableGeometry();
    if (const Qt::WindowStates state = windowState(); isMaximized() || isFullScreen()) {
        // At once: otherwise the screen would be laid out and drawn in another size first.
        setGeometry(isFullScreen() ? screen()->geometry() : monitor);
        setWindowState(state);
    } else {
        if (!testAttribute(Qt::WA_Resized)) MonitorManager::fitToContents(*this);
        resize(size().boundedTo(MonitorManager::room(*this).size()));
        if (!testAttribute(Qt::WA_Moved)) move(monitor.center() - rect().center());
    }
    // Now, not while Qt shows the window: onResize() may unload the form.
    ensurePolished();
    if (layout()) layout()->activate();
    const QPointer<Form> self(this);
    QResizeEvent resized(size(), {});
    QApplication::sendEvent(this, &resized);
    if (!self || !isLoaded() || isVisible()) return;
    setAttribute(Qt::WA_PendingResizeEvent, false);
    QWidget::setVisible(true);
    qCDebug(screens, "%s shown", qPrintable(objectName()));
    activate();
}

/// After a modal form has closed.
void Form::activateUnblocked() {
    for (Form* form : std::views::reverse(loaded)) {
        form->activate();
        if (form->isModal()) break;
    }
}

/// Calls onActivate() when the present handler has ended.
void Form::activate() {
    const auto call = [this] {
        if (stage == Stage::loaded && isVisible() && !modalInFrontOf(this)) onActivate();
    };
    QMetaObject::invokeMethod(this, call, Qt::QueuedConnection);
}

bool Form::tryToClose(Closer closer) {
    if (stage == Stage::unloaded) return true;
    if (stage == Stage::closing) return false;
    const QPointer<Form> self(this);
    // From the start again afterwards: a handler may have closed this one too.
    if (Form* const inFront = modalInFrontOf(this))
        return inFront->tryToClose(closer) && (!self || tryToClose(closer));
    const Stage before = std::exchange(stage, Stage::closing);
    const bool may = mayClose(closer);
    if (!self) return true;
    stage = before;
    if (may) finish();
    return may;
}

void Form::finish() {
    stage = Stage::closing;
    const QPointer<Form> self(this);
    onUnload();
    if (!self) return;
    stage = Stage::unloaded;
    std::erase(loaded, this);
    hide();
    qCDebug(screens, "%s closed", qPrintable(objectName()));
    if (testAttribute(Qt::WA_DeleteOnClose)) deleteLater();
    if (!isModal()) return;
    if (showing) return showing->end();
    activateUnblocked();
}

void Form::closeEvent(QCloseEvent* event) {
    event->setAccepted(tryToClose(Closer::person));
}

void Form::resizeEvent(QResizeEvent* event) {
    QWidget::resizeEvent(event);
    if (isLoaded()) onResize();
}

void Form::paintEvent(QPaintEvent*) {
    const QWindow* const window = windowHandle();
    if (!isModal() || isFullScreen() || !window || !window->frameMargins().isNull()) return;
    QStyleOption edge;
    edge.initFrom(this);
    QPainter painter(this);
    style()->drawPrimitive(QStyle::PE_Widget, &edge, &painter, this);
}

void Form::keyPressEvent(QKeyEvent* event) {
    const bool isDialog = isModal() && !isMaximized() && !isFullScreen();
    if (isDialog && event->matches(QKeySequence::Cancel)) {
        close();
    } else if (QPushButton* const button = isReturnKey(*event) ? primaryButton(*this) : nullptr) {
        if (!event->isAutoRepeat()) button->click();
    } else {
        QWidget::keyPressEvent(event);
    }
}
