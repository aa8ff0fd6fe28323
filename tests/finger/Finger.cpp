/*
 * Keeps a queue of noted steps and takes them from the front while the program handles its own
 * events. The public calls wrap their arguments in attempts or conditions and push them; a timer
 * in Walk looks at the program again and again and tries the first step. An attempt answers with
 * the obstacle it met, and an empty answer means that it is done. A step that meets an obstacle
 * stays first and is tried again until patience runs out; then the obstacle is reported and the
 * queue dropped. No step is taken before begin(), and end() puts a fresh Walk in place of the old
 * one.
 */
#include "finger/Finger.h"

#include "finger/Hand.h"
#include "finger/things.h"
#include "finger/windowFaults.h"
#include "platform/clock.h"
#include "ui/displayText.h"
#include "ui/pictureBox.h"

#include <QAbstractEventDispatcher>
#include <QApplication>
#include <QElapsedTimer>
#include <QLineEdit>
#include <QPushButton>
#include <QSet>
#include <QTimer>

#include <algorithm>
#include <deque>
#include <utility>

namespace {

// Milliseconds of the program's time.
constexpr int tick = 50;             // that passes between two looks at a program at rest
constexpr int timeToRead = 500;      // of a new window
constexpr int timeToReact = 2000;    // to a program that is still busy
constexpr int patience = 30'000;     // with a program at rest
constexpr int longWait = 1'800'000;  // for a condition

// Real ones: threads and other programs keep their own time, and the computer may have much else to do.
constexpr int leastRealPatience = 20'000;
// Ends a step under either clock, whatever the program's time says.
constexpr int mostRealPatience = 600'000;

// Looks in a row that each found a rest since the one before, so a short gap between two events
// does not pass for rest.
constexpr int looksUntilRest = 3;

QString quoted(const char* what, std::string_view name) {
    return QStringLiteral("%1 \"%2\"").arg(QLatin1String(what), displayText(name));
}

/// The one thing of that name, in sight; or what keeps a finger from it.
QString reach(std::vector<Thing>& things) {
    // Narrows the caller's list stage by stage, and the first stage that leaves nothing names the
    // obstacle. Of three things, one disabled and one covered, the third remains and the answer is
    // empty. Then the list holds exactly one thing, on which tapOn() relies.
    if (things.empty()) return QStringLiteral("there is no such thing");
    std::erase_if(things, [](const Thing& thing) { return !thing.isEnabled; });
    if (things.empty()) return QStringLiteral("it is disabled");
    // Scrolling comes before the question, or a thing that is merely out of view could count as
    // covered.
    std::erase_if(things, [](Thing& thing) { return thing.bringIntoSight(), thing.isCovered(); });
    if (things.empty()) return QStringLiteral("it is covered");
    if (things.size() > 1) return QStringLiteral("there are several: say \"Group > Name\" or \"Name#2\"");
    return {};
}

QString tapOn(std::vector<Thing> things, Hand& hand) {
    const QString obstacle = reach(things);
    if (obstacle.isEmpty()) hand.tap(*things[0].widget, things[0].place.center());
    return obstacle;
}

QString unless(bool isSo, const char* obstacle) {
    return isSo ? QString() : QString::fromLatin1(obstacle);
}

#ifdef Q_OS_WIN
constexpr int soon = 1;
#else
constexpr int soon = 0;
#endif

bool isFileDialog(const QWidget& window) {
    return window.objectName() == u"frmFileAccess";
}

template <typename Test>
std::vector<Thing> thingsThat(QWidget& window, Test test) {
    std::vector<Thing> things = thingsIn(window);
    std::erase_if(things, [&test](const Thing& thing) { return !test(*thing.widget); });
    return things;
}

QString tapOnPrimary(QWidget& window, Hand& hand) {
    return tapOn(
        thingsThat(window,
                   [](QWidget& widget) { return widget.property("look") == QStringLiteral("primary"); }),
        hand);
}

// Runs of blanks and line breaks in the text count as one blank. It must lie within a single entry
// of textsIn(), in the same case.
bool shows(QWidget& window, const QString& text) {
    return !textsIn(window).filter(text.simplified()).isEmpty();
}

}  // namespace

/// Takes the steps. It looks at the program whenever that handles events, also from inside its own touches.
class Finger::Walk : public QObject {
  public:
    // Has either an attempt or a condition; look() tells them apart by whether the condition is
    // set.
    struct Step {
        QString what;
        Where where;
        Attempt attempt;
        std::function<bool()> condition = {};  // in place of an attempt
        std::function<void()> code = {};       // after it
    };

    explicit Walk(Finger& owner) : finger(owner) {
        timer.setSingleShot(true);
        timer.callOnTimeout([this] { look(); });
    }

    void begin() {
        // By this a test program knows that its windows are being answered.
        qApp->setProperty("finger", true);
        // With this Walk as context the connection ends when end() replaces it.
        connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock, this,
                [this] { hasRested = true; });
#ifdef Q_OS_WIN
        // With a timer of no length Windows would never come to rest. So while the program is at work, the
        // finger looks every second time that events are handled.
        connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::awake, this, [this] {
            // The flag is cleared first, whatever follows: the first waking after a look only uses
            // it up, the second brings the next look forward. An inactive timer means that the
            // walk is over and must not be started again.
            if (std::exchange(hasJustLooked, false) || hasRested || !timeJumps || !timer.isActive()) return;
            timer.start(0);
        });
#endif
        const qint64 before = platform::now();
        QElapsedTimer real;
        real.start();
        platform::pause(tick);
        // Finds out whether the clock jumps: if a pause of 50 takes no real time, 50 > 0 + 25
        // holds; if it really takes 50, 50 > 75 does not.
        timeJumps = platform::now() - before > real.elapsed() + tick / 2;
        startStep();
        timer.start(0);
    }

    // Needs a step in the queue, since it names the first one.
    void reportNextStep(const QString& obstacle) {
        QString text = QStringLiteral("Cannot %1: %2.").arg(steps.front().what, obstacle);
        if (QWidget* const window = windowInFront()) {
            const QString picture = finger.pictureFolder + QStringLiteral("stuck.png");
            window->grab().save(picture);
            text += QStringLiteral("\nIn front is %1 (%2), with: %3")
                        .arg(window->objectName(), picture, textsIn(*window).join(u" | ").left(3000));
        }
        // The queue is emptied before report() runs, so a later look finds no steps and calls
        // finish().
        finger.report(text, std::exchange(steps, {}).front().where);
    }

    std::deque<Step> steps;

  private:
    // One look: restarts the timer, counts rest, lets a moving hand go on, and only then tries the
    // first step. A touch may open a modal window whose own event loop calls this again before the
    // outer call returns.
    void look() {
        // First, since what follows may return only when a window has closed.
        timer.start(timeJumps ? soon : 5);
        hasJustLooked = true;
        looksAtRest = std::exchange(hasRested, false) ? looksAtRest + 1 : 0;
        if (!hand.isAtRest()) {
            // The clocks start anew while the hand moves, so a long drag uses up none of the
            // step's patience.
            startStep();
            return hand.moveOn();
        }
        noticeWindow();
        const bool isAtRest = looksAtRest >= looksUntilRest;
        // For a program that never rests: from two seconds after the step's start it is tried all
        // the same, at most once per tick.
        const bool isDue = platform::now() - lastTry >= tick && platform::now() - started >= timeToReact;
        if (steps.empty()) {
            if (!isAtRest && !isDue) return;
            timer.stop();
            // Should finish() call end(), this Walk is destroyed, so nothing of it is used
            // afterwards.
            return finger.finish();
        }
        if (steps.front().condition ? tryCondition() : (isAtRest || isDue || isInHaste) && tryStep()) return;
        if (hasWaitedInVain()) return reportNextStep(lastObstacle);
        if (!isAtRest) return;
        // Each 50 ms that the finger lets pass needs three new looks at rest, so the program can
        // first deal with what the last ones set off.
        looksAtRest = 0;
        if (!timeJumps) return;
        rested += tick;
        platform::sleep(tick);
    }

    void startStep() {
        started = platform::now();
        rested = looksAtRest = 0;
        realTime.start();
        lastObstacle = QStringLiteral("the program does not come to rest");
    }

    // When time jumps, only the sleeps of look() count: patience is exceeded after 601 of them,
    // 601 * 50 = 30'050. As those may be over in an instant, 20 real seconds must have passed too.
    bool hasWaitedInVain() const {
        if (realTime.hasExpired(mostRealPatience)) return true;
        const qint64 waited = timeJumps ? rested : realTime.elapsed();
        return waited > (steps.front().condition ? longWait : patience) &&
               realTime.hasExpired(leastRealPatience);
    }

    void noticeWindow() {
        QWidget* const window = windowInFront();
        if (window == front) return;
        front = window;
        frontSince = platform::now();
    }

    bool tryCondition() {
        lastObstacle = QStringLiteral("it never came true");
        if (!steps.front().condition()) return false;
        steps.pop_front();
        startStep();
        // Lets the next step go ahead without rest or reading time, so that it meets the state the
        // condition saw.
        isInHaste = true;
        return true;
    }

    bool tryStep() {
        lastTry = platform::now();
        // Haste is good for one try; if that fails, the step waits like the others.
        const bool wasInHaste = std::exchange(isInHaste, false);
        if (!front) lastObstacle = QStringLiteral("no window is open");
        if (!front || (!wasInHaste && lastTry - frontSince < timeToRead)) return false;
        // What has just been changed gets its place first.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
        // The layout events may have run code that deleted the window, which clears the pointer.
        if (!front) return false;
        // A panel that slides in is over an edge for a moment: only what stays is a fault.
        const QStringList found = newFaults();
        // A fault seen 300 ms into the step holds it back; if it is still there at 500, the step
        // is tried and the fault reported with it.
        if (!found.isEmpty() && !wasInHaste && lastTry - started < timeToRead) return false;
        lastObstacle = steps.front().attempt(*front, hand);
        if (!lastObstacle.isEmpty()) return false;
        // Taken off the queue before its code runs, so that the code finds only the steps still to
        // come.
        const Step step = std::move(steps.front());
        steps.pop_front();
        examine(found, step.where);
        startStep();
        if (step.code) {
            // Code between a condition and a touch does not use up the haste: after when(),
            // then(), touch() the touch still follows at once.
            isInHaste = wasInHaste;
            step.code();
        }
        return true;
    }

    QStringList newFaults() const {
        // A window without an object name is not examined, as its pictures are named after it.
        QStringList found = front->objectName().isEmpty() ? QStringList() : windowFaults(*front);
        found.removeIf([this](const QString& fault) { return faults.contains(fault); });
        found.removeDuplicates();
        return found;
    }

    // Runs after the attempt, which may have deleted the window. Its faults are then not
    // remembered, and can still be reported when they are met again.
    void examine(const QStringList& found, Where where) {
        if (!front || front->objectName().isEmpty()) return;
        if (!pictured.contains(front->objectName())) {
            pictured += front->objectName();
            front->grab().save(finger.pictureFolder + front->objectName() + QStringLiteral(".png"));
        }
        for (const QString& fault : found) {
            faults += fault;
            // One file per window name: a later fault overwrites the picture of an earlier one.
            front->grab().save(finger.pictureFolder + front->objectName() + QStringLiteral("-fault.png"));
            finger.reportFault(fault, where);
        }
    }

    Finger& finger;
    Hand hand;
    QTimer timer;
    bool timeJumps = false;

    bool hasRested = false;  // since the last look: the program had nothing to do but wait for a person
    int looksAtRest = 0;
    bool hasJustLooked = false;
    bool isInHaste = false;

    // Of the step that is next
    qint64 started = 0, lastTry = 0, rested = 0;
    QElapsedTimer realTime;
    QString lastObstacle;

    QPointer<QWidget> front;
    qint64 frontSince = 0;
    // Window names and fault texts dealt with already; each is handled once in the life of this
    // Walk.
    QSet<QString> pictured, faults;
};

Finger::Finger() : walk(std::make_unique<Walk>(*this)) {}

// Defined here because the header only declares Walk, and unique_ptr needs the whole type to
// delete it.
Finger::~Finger() = default;

void Finger::begin() {
    walk->begin();
}

void Finger::end() {
    qApp->setProperty("finger", false);
    // Drops the steps that are left, the timer and the memory of faults; pictureFolder stays.
    walk = std::make_unique<Walk>(*this);
}

bool Finger::hasStepsLeft() const {
    return !walk->steps.empty();
}

void Finger::reportNextStep(const QString& obstacle) {
    walk->reportNextStep(obstacle);
}

void Finger::step(const QString& what, Attempt attempt, Where where) {
    walk->steps.push_back({what, where, std::move(attempt)});
}

// The name is looked up at each try, not now, since the window may not be open yet.
void Finger::touch(std::string_view name, Where where) {
    const auto attempt = [name = displayText(name)](QWidget& window, Hand& hand) {
        return tapOn(thingsCalled(window, name), hand);
    };
    step(quoted("touch", name), attempt, where);
}

// "12.5" becomes seven steps: the window, Clear, four keys and OK. Waiting for the keypad keeps
// the keys from being sought in the window before it.
void Finger::enterNumber(std::string_view number, Where where) {
    expectWindow("frmKeyPad", where);
    touch("Clear", where);
    for (const char& key : number)
        touch({&key, 1}, where);
    touch("OK", where);
}

void Finger::setNumber(std::string_view name, std::string_view number, Where where) {
    touch(name, where);
    enterNumber(number, where);
}

void Finger::enterName(std::string_view name, Where where) {
    const auto attempt = [name = displayText(name)](QWidget& window, Hand& hand) {
        // A keyboard counts as open when a line edit has the focus and there is a key called
        // "Space".
        auto* const field = qobject_cast<QLineEdit*>(window.focusWidget());
        if (!field || thingsCalled(window, QStringLiteral("Space")).empty())
            return QStringLiteral("no keyboard is open");
        // With everything selected one Backspace empties the field; otherwise the name would be
        // added to the old text.
        field->selectAll();
        hand.press(window, Qt::Key_Backspace);
        hand.type(window, name);
        return QString();
    };
    step(quoted("enter", name), attempt, where);
    touch("Enter", where);
}

// "Block\Garden Snail" gives three steps: open Block, tap Garden Snail, tap the primary button. As
// separate steps, each name is sought only after the one before has been dealt with.
void Finger::chooseFile(std::string_view path, Where where) {
    const QStringList names = displayText(path).split(u'\\');
    for (qsizetype i = 0; i < names.size(); ++i) {
        const auto attempt = [name = names[i], isFolder = i + 1 < names.size()](QWidget& window, Hand& hand) {
            if (!isFileDialog(window)) return QStringLiteral("the file dialog is not open");
            const std::vector<Thing> cells = cellsCalled(window, name);
            if (!isFolder) return tapOn(cells, hand);
            // A folder that is not on the page is sought among the dialog's things, as "Block#1".
            if (cells.empty()) return tapOn(thingsCalled(window, name + QStringLiteral("#1")), hand);
            hand.tapTwice(*cells[0].widget, cells[0].place.center());
            return QString();
        };
        step(quoted("choose", storedText(names[i])), attempt, where);
    }
    step(quoted("take", path), tapOnPrimary, where);
}

// Touches the only line edit in reach to bring up the keyboard, enters the name there, then
// confirms in the dialog.
void Finger::saveAs(std::string_view name, Where where) {
    const auto touchField = [](QWidget& window, Hand& hand) {
        if (!isFileDialog(window)) return QStringLiteral("the file dialog is not open");
        return tapOn(thingsThat(window, [](QWidget& widget) { return widget.inherits("QLineEdit"); }), hand);
    };
    step(quoted("save as", name), touchField, where);
    enterName(name, where);
    // Without its filter the dialog has taken the name already.
    const auto confirm = [](QWidget& window, Hand& hand) {
        return isFileDialog(window) ? tapOnPrimary(window, hand) : QString();
    };
    step(quoted("save as", name), confirm, where);
}

void Finger::pressKey(Qt::Key key, Where where) {
    const auto attempt = [key](QWidget& window, Hand& hand) {
        hand.press(window, key);
        return QString();
    };
    step(QStringLiteral("press a key"), attempt, where);
}

void Finger::touchAt(QPointF place, std::string_view drawing, Where where) {
    drag({place}, drawing, where);
}

// The way needs at least one point, as the first one names the step. Points become pixels only at
// the try, by the scale that the drawing has then.
void Finger::drag(std::vector<QPointF> way, std::string_view drawing, Where where) {
    const auto attempt = [way, name = displayText(drawing)](QWidget& window, Hand& hand) {
        PictureBox* const box = drawingIn(window, name);
        if (!box) return QStringLiteral("there is no drawing");
        std::vector<QPoint> pixels;
        for (const QPointF& place : way)
            pixels.push_back(box->positionOf(place.x(), place.y()).toPoint());
        // Only the start is tested; the rest of the way may lead over covered places.
        if (Thing{box, QRect(pixels[0], QSize(1, 1)), {}}.isCovered())
            return QStringLiteral("that place is not in sight");
        hand.drag(*box, pixels);
        return QString();
    };
    step(QStringLiteral("touch the drawing at %1, %2").arg(way.at(0).x()).arg(way.at(0).y()), attempt, where);
}

void Finger::expectWindow(std::string_view name, Where where) {
    const auto attempt = [name = displayText(name)](QWidget& window, Hand&) {
        return unless(window.objectName() == name, "it does not come");
    };
    step(quoted("see", name), attempt, where);
}

void Finger::expectText(std::string_view text, Where where) {
    const auto attempt = [text = displayText(text)](QWidget& window, Hand&) {
        return unless(shows(window, text), "it is not there");
    };
    step(quoted("read", text), attempt, where);
}

// Passes at the first try that does not find the text, so one that has yet to appear must be
// expected first.
void Finger::expectNoText(std::string_view text, Where where) {
    const auto attempt = [text = displayText(text)](QWidget& window, Hand&) {
        return unless(!shows(window, text), "it stays");
    };
    step(quoted("see the end of", text), attempt, where);
}

// The code waits for a window in front like any attempt. Steps that it notes go behind those
// already in the queue.
void Finger::then(std::function<void()> code, Where where) {
    step(
        QStringLiteral("go on"), [](QWidget&, Hand&) { return QString(); }, where);
    walk->steps.back().code = std::move(code);
}

// Asked at each look while the hand is still, with or without a window or rest, so it should be
// quick and bear repetition.
void Finger::when(std::function<bool()> condition, Where where) {
    walk->steps.push_back({QStringLiteral("wait for the condition"), where, {}, std::move(condition)});
}

void Finger::wait(int milliseconds, Where where) {
    // Time counts from the first try, not from the call: wait(200) first tried at 1000 passes at
    // 1200. The -1 marks a wait not yet begun.
    const auto hasPassed = [milliseconds, start = qint64{-1}]() mutable {
        if (start < 0) start = platform::now();
        return platform::now() - start >= milliseconds;
    };
    when(hasPassed, where);
}

void Finger::takePicture(std::string_view name, Where where) {
    // The folder is read at the try, so it may still be set after the step is noted. A picture
    // that cannot be written is tried again like any other obstacle.
    const auto attempt = [this, name = displayText(name)](QWidget& window, Hand&) {
        return unless(window.grab().save(pictureFolder + name + QStringLiteral(".png")), "it is not written");
    };
    step(quoted("take the picture", name), attempt, where);
}
