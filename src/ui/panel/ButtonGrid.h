// Picture buttons of one size in rows, for a panel: ButtonGrid for those that do something, ChoiceGrid for
// those of which one is chosen.
#pragma once

#include <QWidget>

#include <functional>
#include <initializer_list>
#include <string_view>
#include <vector>

class PictureButton;
class QGridLayout;

class ButtonGrid : public QWidget {
    Q_OBJECT

  public:
    /// Three columns take words of nine letters, four those of six; pictures alone may stand in six.
    explicit ButtonGrid(int columns, QWidget* parent = nullptr);

    /// In the next place. Either the caption or the picture may be empty; a button without a caption goes by
    /// its picture's name.
    PictureButton* add(std::string_view caption, std::string_view picture,
                       std::function<void()> handler = {});
    /// Leaves the next place empty, as between four arrows.
    void skip() { ++places; }
    /// Takes all buttons away; may be called by one of them.
    void clear();

    PictureButton* button(int index) const { return buttons.at(static_cast<std::size_t>(index)); }
    int count() const { return static_cast<int>(buttons.size()); }

  private:
    QGridLayout* grid;
    std::vector<PictureButton*> buttons;
    int columnCount;
    int places = 0;
};

class ChoiceGrid : public ButtonGrid {
    Q_OBJECT

  public:
    struct Choice {
        std::string_view caption, picture;
    };
    /// None is chosen at first.
    explicit ChoiceGrid(int columns, std::initializer_list<Choice> choices = {}, QWidget* parent = nullptr);

    PictureButton* add(std::string_view caption, std::string_view picture = {});

    /// Counted from 0; -1 is none.
    int chosen() const;
    void setChosen(int index);

  Q_SIGNALS:
    /// A person has touched a choice, also the one that was chosen already.
    void chose(int index);
};
