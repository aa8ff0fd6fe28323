// A label for texts that come and go, or come from outside: it takes the room that it is given and never asks
// for more. Its text is wrapped, set a little smaller and at last shortened (see ui/fittedText.h).
#pragma once

#include <QLabel>

class FittedLabel : public QLabel {
    Q_OBJECT

  public:
    /// With a look as in setLook().
    explicit FittedLabel(const char* look = nullptr);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

  protected:
    void paintEvent(QPaintEvent* event) override;
};
