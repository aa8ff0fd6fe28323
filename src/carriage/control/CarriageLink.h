// The link to the carriage as start-up, the home screen and the settings see it. The controller link
// implements it and hands itself in at carriageLink::state; while there is none, the program runs in
// simulation: everything can be tried, and nothing moves.
#pragma once

#include <string>

class CarriageLink {
  public:
    virtual ~CarriageLink() = default;

    /// Looks for the carriage and connects to it, unless it is connected already.
    virtual bool open() = 0;
    /// For the user, after a try in vain. Empty when there was no device at all.
    virtual std::string whyNotOpen() const = 0;
    virtual bool isOpen() const = 0;
    /// Releases the motors, then the devices.
    virtual void close() = 0;

    /// What there is to say about motors that do not do what they should; empty when all is well.
    virtual std::string calibrationWarning() const = 0;
    virtual std::string firmwareVersion() const = 0;
    /// The controller's model, version, date, serial number and port, one a line, for the about box.
    virtual std::string controllerReport() = 0;

    /// Has the quilter lead the carriage to two corners of the safe area, and stores its size.
    virtual void measureSafeArea() = 0;
};

namespace carriageLink {

struct State {
    CarriageLink* link = nullptr;
};
inline State state;

inline bool isOpen() {
    return state.link && state.link->isOpen();
}

}  // namespace carriageLink
