// Shows a tutorial slide by slide, or as a show: Utils::showImageViewer() opens it. In debug mode a tap on
// its bare ground brings the author's panel.
#pragma once

#include "help/tutorials/Tutorial.h"
#include "platform/clock.h"
#include "ui/Form.h"

class HelpPicture;
class PictureButton;
class QBoxLayout;
class QLabel;
class QListWidget;
class QTextEdit;
class TutorialEditor;

class frmImageViewer : public Form {
  public:
    struct Slides {
        std::string folder, fileFolder, fileName;
        std::string parentRect;  // from getFormRect()
        std::string filter;
    };
    explicit frmImageViewer(Slides configs);

  private:
    QWidget* makeTextPanel();
    QWidget* makeMenu();
    QLayout* makeControls();
    void mousePressEvent(QMouseEvent* event) override;
    void onUnload() override { tmrSlides.stop(); }

    void open(const std::string& fileName);
    void showSlide(int number);
    void showLinkPanel(const Tutorial::Slide& slide);
    void showTeachMode();
    void startShow();
    void playOn();

    Slides slides;
    std::string slideFile, linkAddress;
    std::vector<std::string> menuFiles;
    Tutorial tutorial;
    int currentSlide = 0;
    std::size_t playPosition = 0;
    platform::Timer tmrSlides{[this] { playOn(); }};

    QBoxLayout* body;
    QLabel *lblTitle, *lblPages;
    HelpPicture *picPic, *imgQRcode;
    QTextEdit* txtText;
    QWidget *fraTextBack, *fraMenu;
    QListWidget* lstMenu;
    PictureButton *btnPrev, *btnNext, *btnPlay, *btnStop, *btnClose, *btnLink, *btnTeachMode;
    TutorialEditor* fraEditor = nullptr;
};

namespace Utils {

/// Pictures and slides. An empty filter stands for the one used last.
void showImageViewer(std::string_view folder, std::string_view fileFolder, std::string_view fileName,
                     std::string_view parentRect, std::string_view filter);

}  // namespace Utils
