// The pages of a design screen's panel, one on show, with their tabs above them. A page that is too long for
// the screen scrolls.
#pragma once

#include <QWidget>

#include <string_view>
#include <vector>

class Panel;
class PictureButton;
class QGridLayout;
class QStackedWidget;

class PanelPages : public QWidget {
    Q_OBJECT

  public:
    explicit PanelPages(QWidget* parent = nullptr);

    /// The first is on show. Four tabs make a row, five with short words. A page without a caption has no
    /// tab: it is a step that the screen leads to.
    Panel* add(std::string_view caption, std::string_view picture = {});

    void showPage(const Panel* page);
    Panel* current() const;
    /// Takes a page's tab away, or gives it back: for pages that belong to a mode.
    void setOffered(const Panel* page, bool isOffered);

  Q_SIGNALS:
    /// A person has turned to a page.
    void turnedTo(Panel* page);

  private:
    struct Page {
        Panel* panel;
        PictureButton* tab;
        bool isOffered;
    };

    void placeTabs();

    std::vector<Page> pages;
    QGridLayout* tabs;
    QStackedWidget* stack;
};
