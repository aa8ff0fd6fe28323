// Gives the test program the look of the real one while it lives, unless it has that already.
#pragma once

#include "ui/touchStyle.h"

#include <QFont>
#include <QPalette>

class TouchLook {
  public:
    TouchLook() {
        if (isNew) applyTouchStyle(*qApp);
    }
    ~TouchLook() {
        if (!isNew) return;
        qApp->setStyleSheet({});
        QApplication::setStyle(QStringLiteral("Fusion"));
        QApplication::setFont(font);
        QApplication::setPalette(palette);
    }
    TouchLook(const TouchLook&) = delete;
    TouchLook& operator=(const TouchLook&) = delete;

    const bool isNew = qApp->styleSheet().isEmpty();

  private:
    QFont font = QApplication::font();
    QPalette palette = QApplication::palette();
};
