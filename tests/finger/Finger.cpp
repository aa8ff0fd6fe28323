// Uses a running program as a person does: touches one thing after another, each as soon as its window is in
// front and it can be touched. A test starts the program with
//
//     QT_PLUGIN_PATH=build/test/tests/plugins
//     QT_QPA_GENERIC_PLUGINS="finger:frmSelectFrame/Hoop Frame;frmMaster/Exit"
//
// A thing goes by its caption or its object name. Of every window it touches, the finger leaves a picture in
// the working folder, "frmMaster.png". When something cannot be touched within a minute, it says what there
// was instead and ends the program with 1.
#include <QAbstractButton>
#include <QApplication>
#include <QDeadlineTimer>
#include <QGenericPlugin>
#include <QTest>
#include <QTimer>

#include <cstdio>
#include <cstdlib>

namespace {

constexpr int patience = 60'000;
constexpr int pause = 10;

/// No window takes a touch while a modal one is in front of it.
QWidget* windowInFront() {
    if (QWidget* const modal = QApplication::activeModalWidget()) return modal;
    for (QWidget* const window : QApplication::topLevelWidgets())
        if (window->isVisible() && window->windowType() != Qt::ToolTip) return window;
    return nullptr;
}

QString captionOf(const QWidget* thing) {
    const auto* const button = qobject_cast<const QAbstractButton*>(thing);
    return button ? button->text() : QString();
}

/// Buttons are touched in the middle, a page of pictures on its first one.
QPoint placeToTouch(const QWidget* thing) {
    return captionOf(thing).isEmpty() ? QPoint(48, 48) : thing->rect().center();
}

bool canBeTouched(const QWidget* thing) {
    const QWidget* const window = thing->window();
    return thing->isVisible() && thing->isEnabled() &&
           window->childAt(thing->mapTo(window, placeToTouch(thing))) == thing;
}

class Finger : public QObject {
  public:
    explicit Finger(const QString& steps) : ahead(steps.split(u';')) { lookAgain(); }
    ~Finger() override {
        if (!ahead.isEmpty()) std::fprintf(stderr, "The end came before %s\n", qPrintable(ahead.first()));
    }

  private:
    void lookAgain() {
        QTimer::singleShot(pause, this, [this] { look(); });
    }

    void look() {
        QWidget* const window = windowInFront();
        QWidget* const thing = window ? find(*window) : nullptr;
        if (!thing) {
            if (limit.hasExpired()) giveUp(window);
            return lookAgain();
        }
        window->grab().save(window->objectName() + QStringLiteral(".png"));
        ahead.removeFirst();
        limit.setRemainingTime(patience);
        // Before the touch, which may open a window and return only when that has closed.
        if (!ahead.isEmpty()) lookAgain();
        QTest::mouseClick(thing, Qt::LeftButton, {}, placeToTouch(thing));
    }

    /// What the next step touches, if that is possible by now.
    QWidget* find(const QWidget& window) const {
        const QString name = ahead.first().section(u'/', 1);
        if (window.objectName() != ahead.first().section(u'/', 0, 0)) return nullptr;
        for (QWidget* const thing : window.findChildren<QWidget*>())
            if ((captionOf(thing) == name || thing->objectName() == name) && canBeTouched(thing))
                return thing;
        return nullptr;
    }

    [[noreturn]] void giveUp(const QWidget* window) const {
        QStringList offered;
        if (window)
            for (const auto* const button : window->findChildren<QAbstractButton*>())
                if (canBeTouched(button)) offered += button->text();
        std::fprintf(stderr, "Nobody could touch %s. In front is %s with: %s\n", qPrintable(ahead.first()),
                     window ? qPrintable(window->objectName()) : "nothing",
                     qPrintable(offered.join(QStringLiteral(", "))));
        std::_Exit(1);
    }

    QStringList ahead;  // "frmMaster/Exit"
    QDeadlineTimer limit{patience};
};

class FingerPlugin : public QGenericPlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID QGenericPluginFactoryInterface_iid FILE "finger.json")

  public:
    QObject* create(const QString&, const QString& steps) override { return new Finger(steps); }
};

}  // namespace

#include "Finger.moc"
