// The few controls that all windows of the help are made of.
#pragma once

#include <QImage>
#include <QWidget>

#include <functional>
#include <memory>
#include <string>
#include <string_view>

class PictureButton;
class QSvgRenderer;
class QTextEdit;

/// Shows a picture file, or a drawing, in the room that it is given.
class HelpPicture : public QWidget {
  public:
    enum class Fit {
        inside,     // as large as it can be in its proportions
        shrunk,     // the same, but never larger than it is
        stretched,  // to all four edges
        natural     // in its own size, in the middle
    };
    explicit HelpPicture(Fit howToFit = Fit::inside, QWidget* parent = nullptr);
    ~HelpPicture() override;

    /// A program path. What is missing or no picture leaves it empty.
    void load(std::string_view path);
    bool isEmpty() const { return pictureSize().isEmpty(); }
    QSize pictureSize() const;

    /// Where in the widget the picture stands.
    QRectF place() const;

    Fit fit;

  private:
    void paintEvent(QPaintEvent* event) override;

    QImage image;
    std::unique_ptr<QSvgRenderer> drawing;
};

namespace helpControls {

/// A low button, with its picture before its words.
PictureButton* button(std::string_view caption, std::string_view picture, std::function<void()> handler);

/// A text to read, without a box, that scrolls when it is long.
QTextEdit* readingText(QWidget* parent = nullptr);

/// A text to type; what is pasted loses its markup.
QTextEdit* typingText();

/// For those without keys: adds what is typed on the screen's keyboard as a line.
PictureButton* keyboardButton(QTextEdit& text);

/// With the line ends of files.
std::string textOf(const QTextEdit& edit);

/// Leaves the cursor alone when the text is there already.
void setText(QTextEdit& edit, std::string_view text);

/// The system's dialog, for authors. A program path; empty when it was cancelled.
std::string chooseFile(QWidget& parent, std::string_view folder, std::string_view filter = {});

}  // namespace helpControls
