// What Qt's own controls lack for our screens: control arrays, and values that are set without an event.
//
// An event of a control stands for something a person did. Connect the signals that only a person causes
// (clicked, textEdited, activated), and nothing happens when code sets the value. A control that has no such
// signal, like a spin box, is set by `quietly(spinBox, [&] { spinBox->setValue(3); })`. Only where a rule
// wants the event with every change, also from code, connect the signal that tells of both (toggled,
// textChanged, currentIndexChanged).
#pragma once

#include "ui/displayText.h"

#include <QSignalBlocker>
#include <QWidget>

#include <initializer_list>
#include <string_view>
#include <type_traits>
#include <vector>

/// Changes a control without its signals.
template <typename Change>
void quietly(QObject* control, Change&& change) {
    const QSignalBlocker blocker(control);
    change();
}

/// Controls of one kind that share a name and a handler, which is told the index:
///
///     ControlArray<PictureButton> btnChange{{"Change", "Change", "Change"}, this};
///     btnChange.on(&PictureButton::clicked, [this](int index) { change(index); });
template <typename Control>
class ControlArray {
  public:
    /// Each made from its caption.
    ControlArray(std::initializer_list<std::string_view> captions, QWidget* parent) {
        for (const std::string_view caption : captions) {
            if constexpr (std::is_constructible_v<Control, std::string_view, QWidget*>) {
                controls.push_back(new Control(caption, parent));
            } else {
                controls.push_back(new Control(displayText(caption), parent));
            }
        }
    }
    /// Controls without captions.
    ControlArray(int count, QWidget* parent) {
        for (int i = 0; i < count; ++i) {
            if constexpr (std::is_constructible_v<Control, QWidget*>) {
                controls.push_back(new Control(parent));
            } else {
                controls.push_back(new Control({}, parent));
            }
        }
    }

    Control* operator[](int index) const { return controls.at(static_cast<std::size_t>(index)); }
    int size() const { return static_cast<int>(controls.size()); }
    auto begin() const { return controls.begin(); }
    auto end() const { return controls.end(); }

    template <typename Signal, typename Handler>
    void on(Signal signal, const Handler& handler) const {
        for (int i = 0; i < size(); ++i)
            QObject::connect(controls[i], signal, controls[i], [handler, i] { handler(i); });
    }

  private:
    std::vector<Control*> controls;
};
