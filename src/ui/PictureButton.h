// The button of all screens: a picture with a word under it, or the word alone. Its words are never cut off.
#pragma once

#include <QIcon>
#include <QPushButton>

#include <string>
#include <string_view>

class QStyleOptionButton;
class QStylePainter;

class PictureButton : public QPushButton {
    Q_OBJECT

  public:
    explicit PictureButton(std::string_view caption = {}, QWidget* parent = nullptr);

    /// By what its screen tells it from others; free for use.
    std::string tag;

    /// For lists: where the picture stands before the caption, both begin at the left edge.
    bool isListed = false;

    /// Shows pictures of the picture folder (see pictureFile()): the first as a rule, the second while the
    /// button is pressed and the third while it is disabled; those that are missing follow from the first. A
    /// drawn picture (.svg) stands above the caption; on a button whose fixed height is too low for that,
    /// before it. A bitmap of a shop's skin holds the whole button with its words and takes its place. False
    /// when there is no such picture: then the caption stands alone.
    bool setPictures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});
    bool hasPicture() const { return !normalPicture.isNull(); }
    /// Not even smaller letters fit: it ends with "...", and shows in full as a tip.
    bool isCaptionShortened() const;

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

  protected:
    void paintEvent(QPaintEvent* event) override;
    bool event(QEvent* event) override;
    /// Return presses the button that shows the focus, as the space bar does. Else it is for the window.
    void keyPressEvent(QKeyEvent* event) override;

  private:
    struct Places {
        QRect picture, caption;
    };

    QStyleOptionButton face() const;
    const QIcon& currentPicture() const;
    Places places() const;
    bool isLow(int buttonHeight) const;
    QSize sizeFor(const QSize& caption) const;
    void paintPicture(QPainter& painter, const QRect& place) const;
    void paintSkin(QStylePainter& painter) const;

    QIcon normalPicture, pressedPicture, disabledPicture;
    bool isSkin = false;  // the picture is a bitmap of the whole button
};
