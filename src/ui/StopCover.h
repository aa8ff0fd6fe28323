// Lies over a window for as long as the carriage moves by itself: a large Stop, and nothing else that takes
// input. The drawing stays in sight.
//
//     StopCover cover("Moving to the start point", [] { stopTheCarriage(); });
//     platform::waitUntil([&] { return hasArrived() || cover.wasStopped(); }, patience);
//
// Stop works as the finger comes down. Escape, Return, the space bar and closing the window do the same.
// Messages that open meanwhile can be answered.
#pragma once

#include <QPointer>
#include <QWidget>

#include <functional>
#include <string_view>

class StopCover {
  public:
    /// Over the window in front. `onStop` is called for every touch of Stop.
    explicit StopCover(std::string_view whatHappens, std::function<void()> onStop = {});
    StopCover(QWidget* window, std::string_view whatHappens, std::function<void()> onStop = {});
    ~StopCover();
    StopCover(const StopCover&) = delete;
    StopCover& operator=(const StopCover&) = delete;

    void say(std::string_view whatHappens);
    /// Also when the window has gone, and Stop with it.
    bool wasStopped() const;
    /// It was stopped by closing the window, which has stayed open.
    bool wasToClose() const;

    /// Marks what is not dimmed in its window.
    static void keepInSight(QWidget& drawing);

  private:
    class Sheet;

    QPointer<QWidget> sheet;
    bool hasWindow;
};
