// A connected carriage in a safe area of 42 by 12 inches, a machine that senses its needle, and a sewing
// screen that notes what it is shown.
#pragma once

#include "carriage/control/SewingView.h"
#include "geometry/points/sewingValues.h"
#include "machines/machineFolder.h"
#include "machines/SewParameters.h"
#include "simulator/SimulatedCarriage.h"
#include "support/scriptedAnswers.h"

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

// Puts together the surroundings for tests that move a carriage. NotingView makes itself the
// current sewing view and records what reaches it, and CarriageRig joins it to a machine folder,
// scripted answers and a simulated controller. A test can break in at a chosen command with
// after() and then ask hasMovedSince() whether any motion followed. Both types reset shared state
// when they end, so nothing is carried into the next test.
struct NotingView final : SewingView {
    NotingView() { sewingView::state = {this, false, {}}; }
    ~NotingView() override { sewingView::state = {}; }

    void loadFP(const std::string& screenName) override { screen = screenName; }
    void moveCursor(MyPoint place) override { cursor.push_back(place); }
    void showDestMarker(std::optional<MyPoint> place) override { marker = place; }
    void showStitchStats(const StitchStats& shown) override { stats = shown; }
    void closeScreen() override { isClosed = true; }

    std::string screen;
    std::vector<MyPoint> cursor;
    std::optional<MyPoint> marker;
    StitchStats stats;
    bool isClosed = false;
};

struct CarriageRig {
    explicit CarriageRig(const std::string& scripts = {})
        : folder("<FUNCTIONLIST><0>NEEDLEUPSENSING</0></FUNCTIONLIST>" + scripts) {
        SewParameters::shared().toObject("<STITCHESPERINCH>10</STITCHESPERINCH>");
        sewingValues::state = {};
    }
    ~CarriageRig() { sewingValues::state = {}; }

    /// Does something once, when the controller has taken so many more commands.
    void after(int commands, std::function<void()> action) {
        // The count goes on below zero after the action, so it cannot run twice. With 1 it runs at
        // the very next command.
        controller.onCommand = [this, commands, action = std::move(action)](const std::string&) mutable {
            if (--commands != 0) return;
            hasActed = true;
            // Noted before the action runs, so that pages which the action itself causes count as
            // later ones.
            pagesBefore = controller.pages.size();
            action();
        };
    }

    bool hasMovedSince() const {
        return std::any_of(controller.pages.begin() + static_cast<std::ptrdiff_t>(pagesBefore),
                           controller.pages.end(), [](const std::string& page) {
                               return page.starts_with("MA") || page.starts_with("MR") ||
                                      page.starts_with("Zs");
                           });
    }

    MachineFolder folder;
    ScriptedAnswers answers;
    SimulatedCarriage carriage;
    // Refers into the member above it, so it has to stay declared after carriage.
    SimulatedController& controller = carriage.controller;
    NotingView view;
    bool hasActed = false;
    std::size_t pagesBefore = 0;
};

inline testing::AssertionResult isAt(MyPoint place, MyPoint wanted) {
    // The distance must be under 0.005 inch. A NaN coordinate fails the comparison and so counts
    // as a wrong place.
    if (std::hypot(place.x - wanted.x, place.y - wanted.y) < 0.005) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "at " << place.toString() << " instead of " << wanted.toString();
}
