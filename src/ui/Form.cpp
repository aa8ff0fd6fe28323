#include "ui/Form.h"

#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/MonitorManager.h"
#include "ui/returnKey.h"
#include "ui/secondTap.h"
#include "ui/toolTips.h"
#include "ui/Veil.h"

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
#include <optional>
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

bool isDialog(const Form& form) {
    return form.isModal() && !form.isMaximized() && !form.isFullScreen();
}

/// Dims the forms that have a dialog in front of them, and no others.
void dimBehindDialogs() {
    const QString name = QStringLiteral("veil");
    bool isBehind = false;
    for (Form* form : std::views::reverse(loaded)) {
        auto* veil = form->findChild<Veil*>(name, Qt::FindDirectChildrenOnly);
        if (isBehind && !veil) {
            veil = new Veil(*form);
            veil->setObjectName(name);
        }
        if (veil) veil->setVisible(isBehind);
        isBehind |= form->isVisible() && isDialog(*form) && !Veil::keepsBackInSight(*form);
    }
}

/// A modal form shuts the others out only once it is seen. If it waits for something while it loads, another
/// tap on the button that opened it would open it a second time. Stop has to work all the same.
class ShutOut : public QObject {
  public:
    explicit ShutOut(const Form& form) : loading(&form) { qApp->installEventFilter(this); }

  private:
    bool eventFilter(QObject* receiver, QEvent* event) override {
        const bool isTap =
            event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick;
        if (!isTap || !receiver->isWidgetType()) return false;
        const QWidget* const window = static_cast<QWidget*>(receiver)->window();
        const auto self = std::ranges::find(loaded, loading);
        const bool isBehind = self != loaded.end() && std::find(loaded.begin(), self, window) != self;
        return isBehind && !window->findChild<Veil*>(QStringLiteral("stopCover"), Qt::FindDirectChildrenOnly);
    }

    const Form* loading;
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
    secondTap::guard();
    // The program ends with its home screen, not when no window happens to be open.
    setAttribute(Qt::WA_QuitOnClose, false);
    connect(qApp, &QCoreApplication::aboutToQuit, this, [this] {
        if (isLoaded()) finish();
    });
}

Form::~Form() {
    if (std::erase(loaded, this) > 0) dimBehindDialogs();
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
    std::optional<ShutOut> shutOut;
    if (isModal()) shutOut.emplace(*this);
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
        const QRect place = geometry();
        // Keeps the window in front of the one it was opened from, also without a window manager's help.
        // Only a dialog tells the manager of that one. To make it small would take the whole program away.
        setWindowFlags((windowFlags() | Qt::Dialog) & ~Qt::WindowMinMaxButtonsHint);
        // Qt now takes its place for that of the frame, and the title bar would push the window down.
        if (testAttribute(Qt::WA_Moved)) setGeometry(place);
        create();
        windowHandle()->setTransientParent(windowInFront());
    }
    if (isDialog(*this)) showDialogTitle(*this);
    const QRect monitor = screen()->availableGeometry();
    if (const Qt::WindowStates state = windowState(); isMaximized() || isFullScreen()) {
        // At once: otherwise the screen would be laid out and drawn in another size first.
        setGeometry(isFullScreen() ? screen()->geometry() : monitor);
#ifdef Q_OS_WIN
        // The new flags have given the window its frame back. Only a change of the state takes it away.
        setWindowState(Qt::WindowNoState);
#endif
        setWindowState(state);
    } else {
        if (!testAttribute(Qt::WA_Resized)) MonitorManager::fitToContents(*this);
        resize(size().boundedTo(MonitorManager::room(*this).size()));
        if (!testAttribute(Qt::WA_Moved)) MonitorManager::placeForm(*this, "CENTER");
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
    dimBehindDialogs();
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
    dimBehindDialogs();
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
    if (isDialog(*this) && event->matches(QKeySequence::Cancel)) {
        close();
    } else if (QPushButton* const button = isReturnKey(*event) ? primaryButton(*this) : nullptr) {
        if (!event->isAutoRepeat()) button->click();
    } else {
        QWidget::keyPressEvent(event);
    }
}
