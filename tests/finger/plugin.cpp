// The finger in the built program. Qt loads it when the environment says so:
//
//     QT_PLUGIN_PATH=build/test/tests/finger
//     QT_QPA_GENERIC_PLUGINS="finger:carriage;OK;Open a Pattern;file=Block\Garden Snail;Back;Exit"
//
// docs/building.md lists the steps. Pictures are left in the working folder, failures go to the error output.
// Everything of the program that is used here is the program's own: the plugin brings no second copy.

#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "finger/Finger.h"
#include "finger/harmless.h"
#include "finger/Wanderer.h"
#include "geometry/points/sewingValues.h"
#include "platform/clock.h"
#include "simulator/SimulatedController.h"
#include "ui/displayText.h"
#include "ui/Form.h"

#include <QApplication>
#include <QFile>
#include <QGenericPlugin>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <utility>

namespace {

std::vector<QPointF> placesIn(const QString& numbers) {
    const QStringList each = numbers.split(u' ', Qt::SkipEmptyParts);
    std::vector<QPointF> places;
    for (qsizetype i = 0; i == 0 || i < each.size(); i += 2)
        places.emplace_back(each.value(i).toDouble(), each.value(i + 1).toDouble());
    return places;
}

/// In inches; 0 inside.
float beyondSafeArea(MyPoint place) {
    const auto& area = sewingValues::state;
    const float height = std::max(area.safeAreaHeight, area.savedSafeAreaHeight);
    return std::max({0.0F, -place.x, -place.y, place.x - area.safeAreaWidth, place.y - height});
}

class ScriptedFinger : public QObject, public Finger {
  public:
    explicit ScriptedFinger(const QString& script) {
        for (const QString& line : script.split(u';', Qt::SkipEmptyParts))
            note(line);
        qApp->installEventFilter(this);
    }

    ~ScriptedFinger() override {
        rvCalibrate::closeFtdiPorts();
        // The program may well end under a wandering finger: for a restart, say.
        if (hasStepsLeft() && !wanderer) reportNextStep(QStringLiteral("the program has ended"));
    }

  private:
    void note(const QString& line) {
        const QString verb = line.section(u'=', 0, 0);
        const QString rest = line.section(u'=', 1);
        const std::string text = storedText(rest);
        if (verb == u"carriage") return ports.devices.push_back(&controller);
        if (verb == u"jump") return void(clock.emplace());
        if (verb == u"number") return enterNumber(text);
        if (verb == u"name") return enterName(text);
        if (verb == u"file") return chooseFile(text);
        if (verb == u"save") return saveAs(text);
        if (verb == u"at") return drag(placesIn(rest));
        if (verb == u"window") return expectWindow(text);
        if (verb == u"text") return expectText(text);
        if (verb == u"wait") return wait(rest.toInt());
        if (verb == u"picture") return takePicture(text);
        if (verb == u"push") return then([this, to = placesIn(rest)[0]] { push(to); });
        if (verb == u"moves")
            return when([this, count = rest.toUInt()] { return controller.moves().size() >= count; });
        if (verb == u"stitches") return then([this, rest] { saveStitches(rest); });
        if (verb == u"wander")
            return wander(rest.section(u' ', 0, 0).toUInt(), rest.section(u' ', 1, 1).toInt(),
                          rest.section(u' ', 2));
        touch(storedText(line));
    }

    void push(QPointF to) { controller.push({static_cast<float>(to.x()), static_cast<float>(to.y())}); }

    void saveStitches(const QString& name) {
        QFile file(name);
        if (!file.open(QIODevice::WriteOnly)) return;
        for (const MyPoint stitch : controller.sewnPath())
            file.write((stitch.toString() + '\n').c_str());
    }

    void wander(unsigned seed, int steps, const QString& favourite) {
        harmless::ensure();
        wanderer.emplace(seed, favourite);
        controller.onCommand = [this](const std::string& command) { watchCarriage(command); };
        const auto attempt = [this](QWidget& window, Hand& hand) {
            harmless::expectProgress();
            // Now and then the other hand leads the carriage somewhere, also a little beyond the safe area.
            if (wanderer->anyBelow(4) == 0) {
                const double x = wanderer->anyBelow(440) / 10.0 - 1;
                push({x, wanderer->anyBelow(140) / 10.0 - 1});
            }
            wanderer->takeStep(window, hand);
            return QString();
        };
        for (int i = 0; i < steps; ++i)
            step(QStringLiteral("wander"), attempt);
    }

    /// A carriage that was pushed out may be driven back. Nudges and calibration are relative moves, and
    /// the self test may go anywhere.
    void watchCarriage(const std::string& command) {
        constexpr float overhang = 0.6F;
        const MyPoint place = controller.position();
        const bool isLeaving = beyondSafeArea(place) > std::max(overhang, beyondSafeArea(lastPlace) + 0.01F);
        lastPlace = place;
        if (!isLeaving || !command.starts_with("MA") || Form::findLoaded("frmRvSelfTest")) return;
        if (std::exchange(hasLeftSafeArea, true)) return;
        std::fprintf(stderr, "Fault in the carriage's way: %.2f, %.2f is outside the safe area\n",
                     double{place.x}, double{place.y});
    }

    /// When its first widget is made, the program has been wired and has not yet looked for a carriage.
    bool eventFilter(QObject* receiver, QEvent*) override {
        if (!receiver->isWidgetType()) return false;
        qApp->removeEventFilter(this);
        // Also without the simulated carriage: no test may find a real one.
        usbLink::state.ports = &ports;
        begin();
        return false;
    }

    void report(const QString& failure, Where) override {
        std::fprintf(stderr, "%s\n", qPrintable(failure));
        hasFailed = true;
    }

    void reportFault(const QString& fault, Where) override {
        std::fprintf(stderr, "Fault in %s\n", qPrintable(fault));
    }

    void finish() override {
        // From whatever the program is doing: a walk has no end that would be in order.
        if (hasFailed || wanderer) std::_Exit(hasFailed ? EXIT_FAILURE : EXIT_SUCCESS);
    }

    SimulatedController controller;
    SimulatedPorts ports;
    std::optional<platform::JumpingClock> clock;
    std::optional<Wanderer> wanderer;
    MyPoint lastPlace;
    bool hasLeftSafeArea = false;
    bool hasFailed = false;
};

class FingerPlugin : public QGenericPlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID QGenericPluginFactoryInterface_iid FILE "finger.json")

  public:
    QObject* create(const QString&, const QString& script) override { return new ScriptedFinger(script); }
};

}  // namespace

#include "plugin.moc"
