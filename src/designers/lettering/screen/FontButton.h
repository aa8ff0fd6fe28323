// A button that shows a few words in a font of its own, and below them, if wished, a caption in the screen's.
#pragma once

#include <QPushButton>

class FontButton : public QPushButton {
    Q_OBJECT

  public:
    FontButton();

    /// It goes by its caption, or by its sample when it has none.
    void setSample(const QString& words, const QFont& inFont, const QString& captionBelow = {});

  Q_SIGNALS:
    void doubleTapped();

  protected:
    void paintEvent(QPaintEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;

  private:
    QString sample, caption;
    QFont sampleFont;
};
