/*
 * Stacks controls from the top down in a column whose height follows the wrapped text in it. A
 * title puts a heading with a thin rule first, and what is added later goes below it. Rows are
 * layouts nested in the same column, in which each control has the same stretch.
 */
#include "ui/panel/Panel.h"

#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QFrame>
#include <QLabel>
#include <QVBoxLayout>

namespace {

/// A layout that keeps to the top takes no more height than its size hint, which knows nothing of the width
/// at which notes wrap. This one takes what they need.
class Column : public QVBoxLayout {
  public:
    using QVBoxLayout::QVBoxLayout;

    void setGeometry(const QRect& place) override {
        // While the base class places the layout, it asks sizeHint() for the height to take, so
        // the height for this width must be known before. If nothing in the column wraps, this is
        // -1 and the plain hint stands.
        neededHeight = heightForWidth(place.width());
        QVBoxLayout::setGeometry(place);
        // Outside a placement the hint must not hold on to the height for an old width.
        neededHeight = 0;
    }
    QSize sizeHint() const override { return QVBoxLayout::sizeHint().expandedTo({0, neededHeight}); }

  private:
    int neededHeight = 0;
};

}  // namespace

Panel::Panel(std::string_view title, QWidget* parent) : QWidget(parent), column(new Column(this)) {
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(8);
    column->setAlignment(Qt::AlignTop);
    if (title.empty()) return;
    auto* lblTitle = new QLabel(displayText(title));
    setLook(lblTitle, "group title");
    auto* rule = new QFrame;
    rule->setFixedHeight(1);
    setLook(rule, "divider");
    auto* head = new QHBoxLayout;
    head->setContentsMargins(0, 4, 0, 0);
    head->addWidget(lblTitle);
    head->addWidget(rule, 1);
    column->addLayout(head);
}

void Panel::append(QWidget* control) {
    column->addWidget(control);
}

void Panel::addRow(std::initializer_list<QWidget*> controls) {
    auto* row = new QHBoxLayout;
    column->addLayout(row);
    for (QWidget* control : controls)
        row->addWidget(control, 1);
}

QLabel* Panel::addNote(std::string_view text) {
    auto* note = new QLabel(displayText(text));
    // Otherwise Qt might take signs such as "<" in the text for markup.
    note->setTextFormat(Qt::PlainText);
    note->setWordWrap(true);
    setLook(note, "hint");
    return add(note);
}
