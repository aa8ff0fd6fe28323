/*
 * Drives a whole sewing session against a simulated controller, from finding the safe area to the
 * resumed seam. One clean run records each reply the controller gives. The session is then
 * repeated with one chosen reply lost or altered, and the repeat passes if the seam matches the
 * placed block, or if a message appeared and the carriage made no further move. Replies are known
 * by their number in the clean run, so the steps must come in the same order each time.
 */
#include "carriage/carriageRig.h"
#include "carriage/control/ControllerLink.h"
#include "carriage/control/motors.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/placing/PlacingTest.h"

#include <map>
#include <set>

namespace {

constexpr char heartbeat = 'S';

// A block of one inch.
const std::vector<MyPoint> corners = {{7, 2}, {8, 2}, {8, 3}, {7, 3}, {7, 2}};

/// From the start of the program to a sewn block, with a Stop and a repair on the way. It ends at the first
/// message that says what is wrong.
class Road {
  public:
    /// `spoil` gets each reply of the controller with its number, and gives what arrives of it.
    explicit Road(std::function<std::string(int number, const std::string& reply)> spoil) {
        carriageLink::state.link = &link;
        TsUtilities::setMessageBox([this](const auto& question) { return answer(question.message); });
        SewParameters::shared().toObject("<STITCHESPERINCH>10</STITCHESPERINCH>");
        SewParameters::shared().tieOffs = 2;
        bus.controller.sliderId = numbers::toInt(SewModelHolder::sliderIdVal());
        bus.controller.faults.garble = [this, spoil = std::move(spoil)](const std::string& reply) {
            // The label ends with the reply's first letter, which the test relies on to leave
            // heartbeats out. It is stored before spoiling, so the number passed on is its index
            // in `replies`.
            replies.push_back(step + ", " + lastOrder + ": " + reply[0]);
            return spoil(static_cast<int>(replies.size()) - 1, reply);
        };
        bus.controller.onCommand = [this](const std::string& command) { watch(command); };
        // Runs the whole session inside the constructor, so the hooks above must already be in
        // place.
        go();
    }
    // The shared state points at `link` and the message box captures `this`, so both must be let
    // go before the next Road is built.
    ~Road() {
        forgetPlacement();
        carriageLink::state = {};
        TsUtilities::setMessageBox({});
    }

    /// What came before each: the button that was pressed last and the command that was no query. And its
    /// letter.
    std::vector<std::string> replies;
    std::string complaint;
    NotingView view;

    testing::AssertionResult isRight() {
        const auto& moves = bus.controller.moves();
        if (!wrong.empty()) return testing::AssertionFailure() << wrong;
        if (bus.controller.isSewing) return testing::AssertionFailure() << "the machine is on";
        // Checked before the complaint, so a run that stopped with a message must not have sewn
        // off the block either.
        for (const auto& move : moves)
            if (move.isSewing && !isNear(move.at, shown))
                return testing::AssertionFailure() << "sewn at " << move.at.toString();
        if (!complaint.empty()) {
            if (moves.size() == movesAtComplaint) return testing::AssertionSuccess();
            return testing::AssertionFailure() << "it went on after \"" << complaint << '"';
        }
        // Without a message the corners must have been read rightly; a misread one would show here
        // as a wrong width.
        if (std::fabs(sewingValues::state.safeAreaWidth - 42) > 0.1F)
            return testing::AssertionFailure() << "a safe area of " << sewingValues::state.safeAreaWidth;
        if (view.screen != "Sewing Finished.txt")
            return testing::AssertionFailure() << "stands at " << view.screen << " without a word";
        for (const MyPoint point : shown)
            if (!isNear(point, bus.controller.sewnPath()))
                return testing::AssertionFailure() << point.toString() << " is missing";
        return testing::AssertionSuccess();
    }

  private:
    static bool isNear(MyPoint place, const std::vector<MyPoint>& points) {
        return std::ranges::any_of(
            points, [&](MyPoint point) { return std::hypot(place.x - point.x, place.y - point.y) < 0.01; });
    }

    // The request for the center is part of a normal run and is met by pushing the carriage. Of
    // the other messages only the first is kept, with the number of moves made until then, so that
    // isRight() can tell whether any followed.
    std::string answer(const std::string& message) {
        if (message.find("center of the sewing area") != std::string::npos) {
            bus.controller.push({20, 6});
        } else if (complaint.empty()) {
            complaint = message;
            movesAtComplaint = bus.controller.moves().size();
        }
        return "OK";
    }

    void watch(const std::string& command) {
        constexpr std::string_view queries[] = {"RP", "RM", "SM", "QY"};
        if (std::ranges::count(queries, command) == 0) lastOrder = command.substr(0, 2);
        SimulatedController& controller = bus.controller;
        const MyPoint at = controller.position();
        if (command == "PM5" && !isNear(at, shown)) wrong = "a stitch at " + at.toString();
        // Waits until the block is placed, because the carriage is pushed to -20, -6 before that.
        // The limits are the 42 by 12 area with half an inch to spare.
        if (!shown.empty() && (at.x < -0.5 || at.x > 42.5 || at.y < -0.5 || at.y > 12.5))
            wrong = "outside the safe area";
        if (command.starts_with("MA") && controller.isNeedleDown && !controller.isSewing)
            wrong = "dragged the needle to " + at.toString();
        // The block runs from y 2 to 3, so Stop comes about halfway up its side. The flag is set
        // before the button runs, so commands sent by Stop itself, or after the resume, don't
        // press it again.
        if (controller.isSewing && at.y > 2.5F && !std::exchange(wasStopped, true))
            frontPanel::findCommand("stop")->run();
    }

    // Does nothing once there is a complaint: moves caused by a further button would count as
    // going on after the message.
    void press(const char* button) {
        if (!complaint.empty()) return;
        step = button;
        frontPanel::findCommand(button)->run();
    }
    void pushAndPress(MyPoint needle, const char* button) {
        if (!complaint.empty()) return;
        EXPECT_TRUE(bus.controller.push(needle)) << button;
        press(button);
    }

    void go() {
        folder.add(R"(supt\auxfiles\ConversionFactors.txt)",
                   "<ENCX>1000</ENCX><ENCY>1000</ENCY>"
                   "<RANGE1><MIN>0.05</MIN><MAX>3</MAX><MOTICS>2286</MOTICS></RANGE1>");
        if (!link.open() && complaint.empty()) complaint = link.whyNotOpen();
        pushAndPress({-20, -6}, "get safe area top left");
        pushAndPress({42, 12}, "get safe area bottom right");
        if (!complaint.empty()) return;
        placeBlock();
        // With the needle down, watch() catches an MA command that is sent before the needle is
        // raised.
        bus.controller.isNeedleDown = true;
        pushAndPress({9, 4}, "placement pull bobbin");
        pushAndPress({9, 4}, "sew start");
        press("align release carriage");
        // Just off the side at x 8 and below the place of the Stop, so the repair starts on a part
        // already sewn.
        pushAndPress({8.02F, 2.31F}, "align find closest");
        press("align trace 1 stitch backwards");
        press("align nudge right");
        press("align nudge left");
        press("finish align");
        press("sew resume");
    }

    void placeBlock() {
        activeJob::state = {activeJob::placementScreen, true};
        plotObject& plot = plotObject::shared();
        plot.aryA.lines = pathToLines(corners);
        rvQuiltTransformations::updatePlacement();
        // Taken once, before sewing, as the measure for all later checks. Neighboring stitches
        // give their common point twice, which does no harm to isNear().
        for (const PlotLine& stitch : plot.stitchAry.lines)
            shown.insert(shown.end(), {stitch.start(), stitch.end()});
    }

    MachineFolder folder{"<FUNCTIONLIST><0>NEEDLEUPSENSING</0></FUNCTIONLIST>"};
    SimulatedBus bus;
    ControllerLink link;
    std::vector<MyPoint> shown;
    std::string step = "start", lastOrder, wrong;
    std::size_t movesAtComplaint = 0;
    bool wasStopped = false;
};

/// What arrives of a reply that comes so many after the one that is spoilt.
using Spoil = std::string (*)(int behind, const std::string& reply);
bool isPosition(const std::string& reply) {
    return reply[0] == 'E' || reply[0] == 'M';
}

/// 17796 arrives as 17996.
std::string withWrongHundreds(std::string reply) {
    // Digits below 8 go up by 2 and the others down by 2, so 7 becomes 9 and 8 becomes 6: it stays
    // one digit and always differs. A blank or a sign here is left alone.
    char& digit = reply[6];
    if (digit >= '0' && digit <= '9') digit = static_cast<char>(digit < '8' ? digit + 2 : digit - 2);
    return reply;
}

constexpr std::pair<const char*, Spoil> faults[] = {
    {" is lost", [](int behind, const std::string& reply) { return behind == 0 ? std::string() : reply; }},
    {" and all that follow are lost",
     [](int behind, const std::string& reply) { return behind >= 0 ? std::string() : reply; }},
    {" has a digit too many",
     [](int behind, const std::string& reply) {
         std::string wrong = reply;
         // Overwrites the character before the number, so the length stays the same: 17796 after a
         // blank arrives as 317796.
         if (behind == 0 && isPosition(reply)) wrong[reply.find_first_not_of(' ', 3) - 1] = '3';
         return wrong;
     }},
    {" has a wrong digit", [](int behind, const std::string& reply) {
         return behind == 0 && isPosition(reply) ? withWrongHundreds(reply) : reply;
     }}};

TEST(SpoiltReplies, LeaveTheBlockWhereItIsShownOrTheCarriageStandingWithAWord) {
    std::map<std::string, std::vector<int>> alike;
    {
        // This Road lives in its own block because its destructor clears state that the next one
        // sets.
        Road road([](int, const std::string& reply) { return reply; });
        ASSERT_TRUE(road.isRight());
        // isRight() also accepts a run that ended with a message, so the clean run must be shown
        // to have none.
        ASSERT_EQ(road.complaint, "");
        for (int number = 0; number < std::ssize(road.replies); ++number)
            if (!road.replies[number].ends_with(heartbeat)) alike[road.replies[number]].push_back(number);
    }
    for (const auto& [kind, numbers] : alike) {
        // First, middle and last of the replies with the same label: five of them give indices 0,
        // 2 and 4. The set drops repeats, so a single reply is spoilt only once per fault.
        for (const int spoilt : std::set{numbers.front(), numbers[numbers.size() / 2], numbers.back()}) {
            for (const auto& [fault, spoil] : faults) {
                SCOPED_TRACE(kind + " " + std::to_string(spoilt) + fault);
                Road road(
                    [&](int number, const std::string& reply) { return spoil(number - spoilt, reply); });
                EXPECT_TRUE(road.isRight());
            }
        }
    }
}

}  // namespace
