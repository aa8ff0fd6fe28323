// A link to a carriage that answers at a given try and moves nothing.
#pragma once

#include "carriage/control/CarriageLink.h"

// Makes itself the current link in carriageLink::state while it lives and resets that state when
// it ends, so it must outlive the code under test.
struct FakeLink final : CarriageLink {
    explicit FakeLink(int triesInVain = 0) : tries(triesInVain) { carriageLink::state.link = this; }
    ~FakeLink() override { carriageLink::state = {}; }

    // With 2 tries in vain, two calls fail and the third succeeds; a fourth finds -1 and fails
    // again.
    bool open() override { return isThere = tries-- == 0; }
    std::string whyNotOpen() const override { return "It does not answer."; }
    bool isOpen() const override { return isThere; }
    void close() override { isThere = false; }
    std::string calibrationWarning() const override { return {}; }
    std::string firmwareVersion() const override { return {}; }
    std::string controllerReport() override { return {}; }
    void measureSafeArea() override { ++measured; }

    int tries, measured = 0;
    bool isThere = false;
};
