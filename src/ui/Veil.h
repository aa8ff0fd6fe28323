// Dims a window that cannot be used for the moment: behind a dialog, or while the carriage moves.
#pragma once

#include <QWidget>

class Veil : public QWidget {
    Q_OBJECT

  public:
    /// Covers the window from when it is shown, and keeps its size.
    explicit Veil(QWidget& window);

    /// Marks a dialog whose work is watched on the screen behind it, which is then not dimmed.
    static void keepBackInSight(QWidget& dialog) { dialog.setProperty(backInSight, true); }
    static bool keepsBackInSight(const QWidget& dialog) { return dialog.property(backInSight).toBool(); }

  protected:
    virtual QRegion dimmed() const { return rect(); }

    void showEvent(QShowEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    bool eventFilter(QObject* receiver, QEvent* event) override;

  private:
    static constexpr const char* backInSight = "keepsBackInSight";
};
