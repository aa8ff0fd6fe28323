// The finger (finger/Finger.h) and its look at a window, for the test of any screen. Whole roads from the
// home screen are journeys: see journeys/Journey.h. Pictures are left in the folder `pictures` of the build.
#pragma once

#include "finger/Finger.h"
#include "support/TouchLook.h"

#include <QTimer>

/// Fails the test with every fault of a window that is shown (finger/windowFaults.h), and leaves its picture,
/// under the window's own name unless another is given. Best make the window under a TouchLook.
void expectGoodWindow(QWidget& window, std::string_view pictureName = {},
                      Finger::Where where = Finger::Where::current());

///     TestFinger finger;
///     finger.setNumber("Rows", "4");
///     finger.touch("Back");
///     finger.walk([] { frmExample().showModal(); });
class TestFinger : public Finger {
  public:
    TestFinger();
    ~TestFinger() override;

    /// Calls `open` and takes the steps. Then all windows that are still open are unloaded, without
    /// questions.
    void walk(const std::function<void()>& open);

  private:
    void report(const QString& failure, Where where) override;
    void finish() override;

    TouchLook look;
    QTimer lastResort;
};
