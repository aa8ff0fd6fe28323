// The controls of the help panel. They show a view, and turn every touch into a command.
#pragma once

#include <QFrame>

#include <functional>
#include <string>

class PageEditor;
class PageView;
class PictureButton;
class QBoxLayout;
class QLabel;
class QStackedWidget;
class QTextEdit;
struct ContextHelpScreen;
struct HelpView;

class PanelFrame : public QFrame {
  public:
    using Send = std::function<void(const std::string& command)>;
    PanelFrame(QWidget* screen, Send sendCommand);

    void display(const HelpView& view);
    void readEdits(ContextHelpScreen& page) const;

  private:
    PictureButton* command(std::string_view caption, std::string_view picture, const std::string& word);
    QLayout* makeHead();
    QWidget* makeLinkBar();
    QWidget* makeMoveHelp();
    QWidget* makeNotes();
    void moveTo(QPoint onPage);

    Send send;
    QBoxLayout* columns;
    QWidget *fraMain, *fraNotes, *fraLinkBar;
    QStackedWidget* fraParts;
    PageView* pageView;
    PageEditor* editor = nullptr;  // made for authors only
    QLabel* lblTitle;
    QTextEdit* txtNotes;
    PictureButton *btnTab, *btnEdit, *btnLink, *btnPrevious, *btnNext, *btnNotes, *btnMove;
};
