// How a designer fills the holder while the quilter looks on:
//
//     designTransfer::run([&] {
//         designTransfer::showProgress("Transferring the rows...");
//         for (...) designTransfer::updateRowStatus(fraction);
//     });
//
// What is reported outside run() is shown nowhere, and costs nothing.
#pragma once

#include <functional>
#include <string_view>

namespace designTransfer {

using Loader = std::function<void()>;

enum class Bar { row, pattern };

class View {
  public:
    virtual void showStage(std::string_view message) = 0;
    /// Comes far more often than the percentage changes.
    virtual void showFraction(Bar bar, double fraction) = 0;

  protected:
    ~View() = default;
};

struct State {
    std::function<void(const Loader&)> window;  // runs the loader while it is open; filled at start-up
    View* view = nullptr;                       // that window, meanwhile
};
inline State state;

inline void run(const Loader& loader) {
    state.window ? state.window(loader) : loader();
}

/// Another stage begins: both bars go.
inline void showProgress(std::string_view message) {
    if (state.view) state.view->showStage(message);
}
inline void updateRowStatus(double fraction) {
    if (state.view) state.view->showFraction(Bar::row, fraction);
}
inline void updatePatternStatus(double fraction) {
    if (state.view) state.view->showFraction(Bar::pattern, fraction);
}
inline void initRowProgress() {
    updateRowStatus(0);
}
inline void initPatternProgress() {
    updatePatternStatus(0);
}

}  // namespace designTransfer
