// Uses a running program as a person does: touches one thing after another, each as soon as that is possible.
// A thing goes by its caption or its object name. A test starts the program with
//
//     QT_PLUGIN_PATH=build/test/tests/finger
//     QT_QPA_GENERIC_PLUGINS="finger:Open a Pattern;Close;Exit"
//
// Of every window it touches, the finger leaves a picture in the working folder, "frmMaster.png".

// Touches come in through the window, as those of a real finger do.
#define QTEST_QPA_MOUSE_HANDLING

#include <QAbstractButton>
#include <QApplication>
#include <QGenericPlugin>
#include <QTest>
#include <QTimer>

#include <algorithm>
#include <cstdio>

namespace {

// In the corner: there, a page of pictures has its first one.
constexpr QPoint placeToTouch(20, 20);

bool isCalled(const QWidget* thing, const QString& name) {
    const auto* const button = qobject_cast<const QAbstractButton*>(thing);
    return thing->objectName() == name || (button && button->text() == name);
}

bool canBeTouched(const QWidget* thing) {
    const QWidget* const window = thing->window();
    const QWidget* const modal = QApplication::activeModalWidget();
    return thing->isVisible() && thing->isEnabled() && (!modal || modal == window) &&
           window->childAt(thing->mapTo(window, placeToTouch)) == thing;
}

class Finger : public QObject {
  public:
    explicit Finger(const QString& things) : ahead(things.split(u';')) { lookLater(); }
    ~Finger() override {
        if (!ahead.isEmpty()) std::fprintf(stderr, "Nobody could touch %s\n", qPrintable(ahead.first()));
    }

  private:
    void lookLater() {
        if (!ahead.isEmpty()) QTimer::singleShot(10, this, &Finger::look);
    }

    void look() {
        const QWidgetList all = QApplication::allWidgets();
        const auto next = std::ranges::find_if(
            all, [this](QWidget* thing) { return isCalled(thing, ahead.first()) && canBeTouched(thing); });
        if (next == all.end()) return lookLater();
        QWidget* const window = (*next)->window();
        window->grab().save(window->objectName() + QStringLiteral(".png"));
        ahead.removeFirst();
        // Before the touch, which may open a window and return only when that has closed.
        lookLater();
        QTest::mouseClick(*next, Qt::LeftButton, {}, placeToTouch);
    }

    QStringList ahead;
};

class FingerPlugin : public QGenericPlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID QGenericPluginFactoryInterface_iid FILE "finger.json")

  public:
    QObject* create(const QString&, const QString& things) override { return new Finger(things); }
};

}  // namespace

#include "Finger.moc"
