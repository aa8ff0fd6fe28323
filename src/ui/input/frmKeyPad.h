// The numeric keypad, with keys for gloved fingers. Utils::showKeypadInput() opens it.
#pragma once

#include "ui/Form.h"
#include "ui/input/KeypadEntry.h"

#include <optional>
#include <string>
#include <string_view>

class PictureButton;
class QGridLayout;
class QLabel;

class frmKeyPad : public Form {
  public:
    frmKeyPad();

    /// Before it is shown. The modes stand in KeypadEntry.h; the instruction may be empty.
    void init(std::string_view title, std::string_view start, std::string_view mode, std::string_view upper,
              std::string_view lower, std::string_view instruction);

    /// What was entered, or the start value when that was left as it is; nothing when the keypad was closed
    /// without its OK key.
    std::optional<std::string> answer;

  private:
    void keyPressEvent(QKeyEvent* event) override;

    struct Place {
        int column, row;
        int columns = 1;
        int rows = 1;
    };

    QGridLayout* makeKeys();
    void addFractions(QGridLayout& keys);
    PictureButton* addKey(QGridLayout& keys, const Place& place, std::string_view caption);
    /// One that types the character it shows.
    void addCharacter(QGridLayout& keys, const Place& place, char character);
    void show(const std::string& message);
    void accept();

    std::string startValue;
    KeypadEntry entry{{}, {}, {}, {}};
    std::string range;
    QLabel* lblNumber;
    QLabel* lblRange;
};
