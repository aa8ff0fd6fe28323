// A motor controller that speaks the whole wire protocol, moves a carriage and keeps a log of both. Tests
// mostly meet it through SimulatedCarriage.h.
#pragma once

#include "geometry/points/MyPoint.h"
#include "simulator/SimulatedDevice.h"

#include <array>
#include <string_view>

class SimulatedController final : public SimulatedDevice {
  public:
    SimulatedController() : SimulatedDevice("MOTOR1", "ttyUSB0") {}

    // How it is built. The counts fit the conversion factors that the program ships with.

    struct Axis {
        double motorCountsPerInch = 2286;  // negative: it counts the other way round
        double encoderCountsPerInch = 1000;
    };
    std::array<Axis, 2> axes;
    /// How long a move takes. While `queueSize` moves are waiting, CTS stays low.
    int millisecondsPerMove = 0;
    std::size_t queueSize = 8;

    std::string model = "TQ5104", version = "V1.23";
    int sliderId = 0;
    int switchByte = 0;

    // Its sewing machine

    bool isNeedleDown = false;
    bool isLinked = false;  // it reports its state byte behind the answer to a query
    int machineState = 0x4C;
    bool refusesSewOn = false;
    int bobbinLevel = 7;
    double tension = 0.28;

    // What it was told

    struct Move {
        int x = 0, y = 0;    // the target in motor counts, also of a relative move
        MyPoint at;          // where the carriage was afterwards, in inches from the origin
        std::string speeds;  // the characters behind the coordinates
        bool isSewing = false;
    };
    /// Those that have been made.
    const std::vector<Move>& moves();
    /// Where they have led, in inches: all, or those made with the machine on.
    std::vector<MyPoint> path();
    std::vector<MyPoint> sewnPath();

    std::vector<std::string> pages;     // without their checksums
    std::vector<std::string> commands;  // the same, but each move apart: "MA1234   -567   C0", "SEW0"
    std::vector<std::string> damagedPages;
    /// How many commands began like this.
    int count(std::string_view code) const;
    void clearLog();

    /// Called when a command has been taken: the moment to press Stop, or to pull the cable. It runs inside
    /// the link's sending, so it must not send itself.
    std::function<void(const std::string& command)> onCommand;

    // How it stands

    bool isSewing = false;
    bool isHeldUp = false;  // by a clamp: its motors turn, and it stays
    bool isEngaged() const { return isCoupled && isPowered; }
    /// In inches from the origin.
    MyPoint position();
    /// The quilter leads the carriage there by hand. False, and it stays, while the motors hold it.
    bool push(MyPoint to);

    /// It is switched off and on: all counts begin anew where the carriage stands. Its USB bridge may live
    /// on.
    void restart();

    /// Sends a state byte unasked: an alarm, or 64, 66 or 67 for a button of the handle bars.
    void report(int stateByte) { send(packet('F', stateByte, {}, {}, switchByte)); }

  private:
    struct Waiting {
        std::string record;
        qint64 due;
        bool isSewing;
    };

    void take(const std::string& page) override;
    bool hasRoom() override;
    void obey(const std::string& command);
    void answer(const std::string& query);
    void queue(const std::string& record);
    void catchUp();
    void make(const Waiting& move);
    std::string counts(char letter, int x, int y) const;

    std::array<double, 2> place{};  // inches from the origin
    std::array<int, 2> motor{};
    bool isCoupled = false, isPowered = false;
    std::deque<Waiting> waiting;
    std::vector<Move> made;
};
