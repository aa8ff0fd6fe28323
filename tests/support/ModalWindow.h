// Acts on the modal windows that the code under test opens and waits for:
//
//     ModalWindow frames("frmSelectFrame", [](QWidget& window) { press(window, "Hoop Frame"); });
//     Utils::frameNames("SELECT");
//
// Each acts once, as soon as a window of that name is in front of all others. So one that answers a question
// comes after the one whose press leads to it, and two of one name act one after the other. The test fails
// when the window never came.
#pragma once

#include <QTimer>
#include <QWidget>

#include <functional>
#include <string>
#include <string_view>

class ModalWindow {
  public:
    explicit ModalWindow(std::string windowName, std::function<void(QWidget&)> whatToDo);
    ~ModalWindow();
    ModalWindow(const ModalWindow&) = delete;
    ModalWindow& operator=(const ModalWindow&) = delete;

    bool hasActed() const { return !timer.isActive(); }

  private:
    void look();

    std::string name;
    std::function<void(QWidget&)> act;
    QTimer timer;
};

/// Presses the button with that caption or object name. The test fails when there is none that a finger could
/// press: visible, enabled and not covered by anything.
void press(QWidget& window, std::string_view button);

/// Ends a modal window that has been open for a minute: nobody will answer it any more, and the whole test
/// program would stand still.
void closeForgottenWindows();
