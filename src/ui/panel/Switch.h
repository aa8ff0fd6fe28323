// Something that is on or off, for a panel: its caption, and a slider at the right. The whole row takes the
// touch. It is a check box in all else: connect clicked(bool), and set it with setChecked().
#pragma once

#include <QCheckBox>

#include <string_view>

class Switch : public QCheckBox {
    Q_OBJECT

  public:
    explicit Switch(std::string_view caption, QWidget* parent = nullptr);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

  protected:
    bool hitButton(const QPoint& place) const override { return rect().contains(place); }
    void paintEvent(QPaintEvent* event) override;
};
