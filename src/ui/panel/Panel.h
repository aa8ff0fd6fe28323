// A column of controls: a page of a design screen's panel, a titled group on it, or a tool panel that several
// screens share. See docs/screens.md.
#pragma once

#include <QWidget>

#include <initializer_list>
#include <string_view>

class QLabel;
class QVBoxLayout;

class Panel : public QWidget {
    Q_OBJECT

  public:
    /// With a title it is a group.
    explicit Panel(std::string_view title = {}, QWidget* parent = nullptr);

    /// Below what is there. Lists, and whatever else expands, share the height that is left over.
    template <typename Control>
    Control* add(Control* control) {
        append(control);
        return control;
    }
    /// Side by side, equally wide.
    void addRow(std::initializer_list<QWidget*> controls);
    Panel* addGroup(std::string_view title) { return add(new Panel(title)); }
    /// A sentence or two in the colour of hints.
    QLabel* addNote(std::string_view text);

  private:
    void append(QWidget* control);

    QVBoxLayout* column;
};
