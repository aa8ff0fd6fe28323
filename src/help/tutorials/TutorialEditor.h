// The author's panel of the tutorial viewer: the open file as text, and a maker of slides to paste into it.
#pragma once

#include <QWidget>

#include <functional>
#include <string>

class HelpPicture;
class QLabel;
class QLineEdit;
class QTextEdit;

class TutorialEditor : public QWidget {
  public:
    /// It reads places off the slide's picture. `whenSaved` comes after the file has been written.
    TutorialEditor(HelpPicture& slidePicture, const std::string& pictureFolder,
                   std::function<void()> whenSaved);

    void open(const std::string& slideFile);

  private:
    QWidget* makeSnippetMaker(const std::string& pictureFolder);
    bool eventFilter(QObject* watched, QEvent* event) override;

    HelpPicture& picture;
    std::string path;
    QString anchor;
    QTextEdit* txtFile;
    QLabel* lblFileName;
    QLineEdit* txtXY;
};
