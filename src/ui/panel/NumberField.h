// A number with its caption, which is touched to change it on the keypad:
//
//     new NumberField("Row Height", {.lower = 0.5, .upper = 24, .step = 0.25, .unit = "in"})
#pragma once

#include <QWidget>

#include <functional>
#include <optional>
#include <string>
#include <string_view>

class PictureButton;
class QLabel;

class NumberField : public QWidget {
    Q_OBJECT

  public:
    struct Rules {
        std::optional<double> lower = 0;  // none, or below 0: the keypad has a minus
        std::optional<double> upper = {};
        double step = 0;         // above 0: there are − and +, which repeat while they are held
        int decimals = 3;        // that are shown at most; 0: whole numbers only
        std::string unit = {};   // "in" also brings the keys for eighths
        std::string title = {};  // of the keypad, where it is not the caption
    };
    NumberField(std::string_view caption, Rules rules, QWidget* parent = nullptr);

    double value() const { return number; }
    /// Shows what the engine has, within the limits or not. No signal.
    void setValue(double value);
    void setLimits(std::optional<double> lower, std::optional<double> upper);
    void setCaption(std::string_view caption);

    /// For an engine that asks, or steps, by rules of its own: called in place of the keypad, and of a step
    /// down (-1) or up (1). No signal follows.
    std::function<void()> onTouch;
    std::function<void(int direction)> onStep;

  Q_SIGNALS:
    /// A person has entered a number or stepped to one. It is within the limits, and on show already.
    void changed(double value);

  private:
    PictureButton* makeStepButton(int direction);
    void ask();
    void change(double value);
    std::string shownNumber() const;

    Rules rules;
    double number = 0;
    QLabel* lblCaption;
    PictureButton* btnValue;
    PictureButton* btnLess = nullptr;
    PictureButton* btnMore = nullptr;
};
