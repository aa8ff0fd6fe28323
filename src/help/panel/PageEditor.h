// The controls beside the page with which an author changes it.
#pragma once

#include <QWidget>

#include <functional>
#include <string>

// Declares a widget that shows the current page's values in controls, reports the author's actions
// as command strings through a callback, and hands typed text back on request.
class PictureButton;
class QLabel;
class QLineEdit;
class QTextEdit;
struct ContextHelpScreen;
struct HelpView;

class PageEditor : public QWidget {
  public:
    using Send = std::function<void(const std::string& command)>;
    explicit PageEditor(Send sendCommand);

    void display(const HelpView& view);
    void readEdits(ContextHelpScreen& page) const;

  private:
    PictureButton* command(std::string_view caption, const std::string& word);
    QLabel* makePad(std::string_view caption);
    bool eventFilter(QObject* watched, QEvent* event) override;

    Send send;
    // Set once by the constructor, so the other methods use them without checking for null.
    QLineEdit *txtTitle, *txtLink, *txtURL;
    QTextEdit* txtDocument;
    QLabel *lblImage, *fraSizePad, *fraMovePad;
    PictureButton *btnStretch, *btnTheme;
};
