// The memory of the whole program. A finger opens every screen, with the largest design where it takes one,
// and closes it again, round after round. The program has to stay below a gigabyte at all times, and the last
// round must leave it no larger than the one before.
//
// A tour that is given as an argument is taken in place of all: so heaptrack shows what one screen leaves.
#include "carriage/link/linkState.h"
#include "core/program/runMode.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "finger/Finger.h"
#include "help/tutorials/teachMode.h"
#include "oneDraw.h"
#include "pattern/files/nativeText.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "quietPlatform.h"
#include "shell/frmMaster.h"
#include "shell/Wiring.h"
#include "simulator/SimulatedController.h"
#include "support/firstAnswers.h"
#include "support/house.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QNetworkProxy>
#include <QPixmapCache>
#include <QWidget>

#include <cstdio>
#include <filesystem>
#include <limits>
#include <malloc.h>
#include <sys/resource.h>

namespace {

constexpr int rounds = 3;
// In megabytes. The smallest copy of the design, its bare points, takes four.
constexpr double mostMemory = 1000;
constexpr double mostGrowth = 2;

/// From the home screen back to it: captions to touch, and these. "largest" chooses the design in the file
/// dialog, "+" stands before a number for the keypad, "=" before a text that has to be there, and "<" closes
/// the window in front. "afresh" declines to resume the session of the round before.
constexpr std::string_view tours[] = {
    "Open a Pattern;largest;OK;=Largest;Sew;Yes;Optimize;=1 section;Done;Size and Flip;<;Stitching;<;"
    "Plug-ins;Pattern Nocten;Cancel;Back;Back",
    "Pattern Designer;Open;largest;=499999 segments;Plug-ins;Pantograph Preview;<;Back",
    "Quilt Layout;Read Pattern;largest;=Largest;Setup;Across;+1;Down;+1;Block Height;+6;OK;Select;Select All;"
    "Place;Tools;Virtual Longarm;Sew;Back;Back;Sew;No;Zone Manager;Yes;<;Back;Back;No",
    "Pantograph;Choose a Pattern;largest;=Largest;Back;No",
    "Borders;afresh;None;Length and Width;Border Width:;+6;Outer Edge Length:;+21;OK;Pattern;Choose "
    "Fill;largest;"
    "=Largest;Full Border;Back;Back;No",
    "Edge to Edge;Next;Fits Across the Hoop;Set Top Left;+42;Set Bottom Right;+12;Choose a Design;largest "
    "here;OK;Next;"
    "=Pattern Height;Home",
    "Point to Point;Select;Arc;Patterns;+1;Pattern;Choose a Pattern;largest;=1 copy;Cancel",
    "Advanced;Corner Maker;Select Pattern;largest;=Largest;Cancel;Back",
    "Print;largest;=2 sheets;Back",
    "Advanced;Fonts;Back;Record;Back;Options;OK;Settings;Change#2;Cancel;OK",
    "Help;About;<;Help;Sewing Machine Settings;<;Help;Operation Mode;<;Help;Notifications;<;"
    "Help;Online Access;<;Help;'Move To' Parameters;<",
};

void writeLargestDesign(const std::string& path) {
    std::vector<Segment> segments;
    for (const PlotLine& line : wanderingStitches())
        segments.emplace_back().makeSeg(Segment::line, line.x1, line.y1, 0, 0, 0, 0, line.x2, line.y2, 0);
    segments.pop_back();  // the designer keeps one place free
    platform::writeFile(
        path, nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::everywhere));
}

/// What the program holds, without what the allocator keeps for later.
double heldMemory() {
    QPixmapCache::clear();  // which has its own limit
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
                take(tour, round);
            then([this] { held.push_back(heldMemory()); });
        }
        begin();
    }

  private:
    void take(std::string_view tour, int round) {
        for (const std::string_view word : text::split(tour, ";")) {
            if (word == "largest") {
                chooseFile(R"(Patterns\Block\Largest)");
            } else if (word == "largest here") {
                chooseFile("Largest");
            } else if (word == "afresh") {
                if (round > 0) touch("No");
            } else if (word.starts_with('=')) {
                expectText(word.substr(1));
            } else if (word.starts_with('+')) {
                enterNumber(word.substr(1));
            } else if (word == "<") {
                step(QStringLiteral("close"), [](QWidget& window, Hand&) {
                    QMetaObject::invokeMethod(&window, "close", Qt::QueuedConnection);
                    return QString();
                });
            } else {
                wait(600);  // or the wizard takes it for a double click
                touch(word);
            }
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
        // A broken walk has left its picture there.
        if (std::ssize(held) == rounds)
            std::filesystem::remove_all(platform::realPath(platform::installFolder()).toStdString());
        std::_Exit(isGood ? EXIT_SUCCESS : EXIT_FAILURE);  // from whatever screen is open
    }

    bool conclude() const {
        const auto isWithin = [](const char* name, double figure, double most) {
            std::printf("%-32s %8.2f  allowed %5.0f  %s\n", name, figure, most,
                        figure < most ? "" : "TOO LARGE");
            return figure < most;
        };
        const bool isSmall = isWithin("memory/peak, MB", peakMemory(), mostMemory);
        for (int round = 0; round < rounds; ++round)
            std::printf("memory/afterRound%d, MB %18.2f\n", round + 1, held[round]);
        return isWithin("memory/growth, MB", held.back() - held[rounds - 2], mostGrowth) && isSmall;
    }

    std::vector<double> held;  // after each round
};

}  // namespace

int main(int argc, char* argv[]) {
    quietPlatform();
    qputenv("QT_QPA_PLATFORM", house::offscreenMonitor().toUtf8());
    QApplication application(argc, argv);
    // Freed memory stays with the program: the walk is quicker so, and the peak no lower.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
    std::vector<std::string_view> chosen(argv + 1, argv + argc);
    std::erase_if(chosen, [](std::string_view word) { return word.starts_with("--"); });
    if (chosen.empty()) chosen.assign(std::begin(tours), std::end(tours));

    const TemporaryInstallFolder folder;
    house::layOut(platform::realPath(folder.path()));
    answerFirstQuestions(folder);
    writeLargestDesign(folder.path(R"(Patterns\Block\Largest.kpf)"));
    folder.add(R"(Patterns\Edge-to-Edge\Largest.kpf)", folder.read(R"(Patterns\Block\Largest.kpf)"));
    runMode::choose(runMode::simulation);
    teachMode::set(false);
    QNetworkProxy::setApplicationProxy({QNetworkProxy::HttpProxy, QStringLiteral("127.0.0.1"), 1});

    const platform::JumpingClock clock;
    applyTouchStyle(application);
    const Wiring wiring;
    SimulatedPorts noPorts;
    usbLink::state.ports = &noPorts;
    frmMaster master;
    const Tourist tourist(chosen, platform::realPath(folder.path()));
    master.show();
    QApplication::exec();
    std::puts("memory BROKEN: the program has ended.");
    return EXIT_FAILURE;
}
