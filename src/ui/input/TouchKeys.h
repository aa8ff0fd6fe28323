// The keys of the on-screen keyboard, to stand below a field. They type into it as a real keyboard would.
// Those made without a field type into the one that has the focus.
#pragma once

#include <QWidget>

#include <string_view>
#include <vector>

class PictureButton;
class QGridLayout;

class TouchKeys : public QWidget {
    Q_OBJECT

  public:
    explicit TouchKeys(QWidget* field = nullptr, QWidget* parent = nullptr);

  private:
    enum class Page { letters, accents, signs };
    enum class Capitals { none, one, all };

    PictureButton* addKey(int row, int column, int width, std::string_view caption, int rows = 1);
    /// One that types the character it shows.
    PictureButton* addCharacter(int row, int column);
    void addCommand(int row, int column, int width, std::string_view caption, Qt::Key key, int rows = 1);
    void addSwitches();

    void relabel();
    void send(int key, const QString& text = {});

    QWidget* target;
    QGridLayout* grid;
    std::vector<PictureButton*> characters;
    PictureButton* btnShift = nullptr;
    PictureButton* btnSigns = nullptr;
    PictureButton* btnAccents = nullptr;
    Page page = Page::letters;
    Capitals capitals = Capitals::none;
};
