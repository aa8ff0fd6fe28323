// Dims a window that cannot be used for the moment: behind a dialog, or while the carriage moves.
#pragma once

#include <QWidget>

class Veil : public QWidget {
    Q_OBJECT

  public:
    /// Covers the window from when it is shown, and keeps its size.
    explicit Veil(QWidget& window);

  protected:
    virtual QRegion dimmed() const { return rect(); }

    void showEvent(QShowEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    bool eventFilter(QObject* receiver, QEvent* event) override;
};
