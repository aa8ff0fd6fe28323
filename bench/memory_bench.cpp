// The memory of the whole program. A finger opens every screen, with the largest design where it takes one,
// and closes it again, round after round. The program has to stay below a gigabyte at all times, and the last
// round must leave it no larger than the one before.
//
// A tour that is given as an argument is taken in place of all: so heaptrack shows what one screen leaves.
#include "core/program/runMode.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "finger/Finger.h"
#include "help/tutorials/teachMode.h"
#include "machine/link/linkState.h"
#include "oneDraw.h"
#include "pattern/files/nativeText.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "shell/frmMaster.h"
#include "shell/Wiring.h"
#include "simulator/SimulatedController.h"
#include "support/firstAnswers.h"
#include "support/house.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QNetworkProxy>

#include <cstdio>
#include <filesystem>
#include <malloc.h>
#include <sys/resource.h>

namespace {

constexpr int rounds = 3;
// In megabytes. The smallest copy of the design, its bare points, takes four.
constexpr double mostMemory = 1000;
constexpr double mostGrowth = 2;

/// From the home screen back to it: captions to touch, and these. "largest" chooses the design in the file
/// dialog, "=" stands before a text that has to be there.
constexpr std::string_view tours[] = {
    "Options;OK",
};

void writeLargestDesign(const std::string& path) {
    std::vector<Segment> segments;
    for (const PlotLine& line : wanderingStitches())
        segments.emplace_back().makeSeg(Segment::line, line.x1, line.y1, 0, 0, 0, 0, line.x2, line.y2, 0);
    segments.pop_back();  // the designer keeps one place free
    platform::writeFile(path,
                        nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::everywhere));
}

/// What the program holds, without what the allocator keeps for later.
double heldMemory() {
    const auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

double peakMemory() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return static_cast<double>(usage.ru_maxrss) * 1024 / 1e6;
}

class Tourist : public Finger {
  public:
    Tourist(const std::vector<std::string_view>& chosen, const QString& pictures) {
        pictureFolder = pictures;
        for (int round = 0; round < rounds; ++round) {
            for (const std::string_view tour : chosen)
                take(tour);
            then([this] { held.push_back(heldMemory()); });
        }
        begin();
    }

  private:
    void take(std::string_view tour) {
        for (const std::string_view word : text::split(tour, ";")) {
            if (word == "largest") {
                chooseFile(R"(Patterns\Block\Largest)");
            } else if (word.starts_with('=')) {
                expectText(word.substr(1));
            } else if (word.starts_with('+')) {
                enterNumber(word.substr(1));
            } else if (word.starts_with('?')) {
                takePicture(word.substr(1));
            } else {
                touch(word);
            }
            if (getenv("V")) then([=] { std::printf("%s: %.1f peak %.0f\n", std::string(word).c_str(), heldMemory(), peakMemory()); std::fflush(stdout); });
        }
        expectWindow("frmMaster");
    }

    void report(const QString& failure, Where) override {
        std::printf("memory BROKEN: %s\n", qPrintable(failure));
    }
    void reportFault(const QString&, Where) override {}  // the journeys see to the look

    void finish() override {
        const bool isGood = std::ssize(held) == rounds && conclude();
        std::fflush(stdout);
        std::filesystem::remove_all(platform::realPath(platform::installFolder()).toStdString());
        std::_Exit(isGood ? EXIT_SUCCESS : EXIT_FAILURE);  // from whatever screen is open
    }

    bool conclude() const {
        const auto isWithin = [](const char* name, double figure, double most) {
            std::printf("%-32s %8.2f  allowed %5.0f  %s\n", name, figure, most, figure < most ? "" : "TOO LARGE");
            return figure < most;
        };
        const bool isSmall = isWithin("memory/peak, MB", peakMemory(), mostMemory);
        isWithin("memory/atHome, MB", held.back(), mostMemory);
        return isWithin("memory/growth, MB", held.back() - held[rounds - 2], mostGrowth) && isSmall;
    }

    std::vector<double> held;  // after each round
};

}  // namespace

int main(int argc, char* argv[]) {
    qputenv("QT_QPA_PLATFORM", house::offscreenMonitor().toUtf8());
    QApplication application(argc, argv);
    std::vector<std::string_view> chosen(argv + 1, argv + argc);
    std::erase_if(chosen, [](std::string_view word) { return word.starts_with("--"); });
    if (chosen.empty()) chosen.assign(std::begin(tours), std::end(tours));

    const TemporaryInstallFolder folder;
    house::layOut(platform::realPath(folder.path()));
    answerFirstQuestions(folder);
    writeLargestDesign(folder.path(R"(Patterns\Block\Largest.kpf)"));
    runMode::choose(runMode::simulation);
    teachMode::set(false);
    QNetworkProxy::setApplicationProxy({QNetworkProxy::HttpProxy, QStringLiteral("127.0.0.1"), 1});

    const platform::JumpingClock clock;
    applyTouchStyle(application);
    const Wiring wiring;
    SimulatedPorts noPorts;
    usbLink::state.ports = &noPorts;
    frmMaster master;
    const Tourist tourist(chosen, getenv("PICS") ? QString::fromUtf8(getenv("PICS")) : platform::realPath(folder.path()));
    master.show();
    QApplication::exec();
    std::puts("memory BROKEN: the program has ended.");
    return EXIT_FAILURE;
}
