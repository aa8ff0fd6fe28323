// The entries of the browser as pages of icons, or as a list with a preview.
#pragma once

#include "help/browser/browserEntries.h"

#include <QStackedWidget>

class EntryCell;
class PictureButton;
class QLabel;
class QListWidget;

class EntryViews : public QStackedWidget {
  public:
    using Handler = std::function<void(const BrowserEntry& entry)>;

    /// `onHeld` is for a long press, or the right button.
    EntryViews(Handler onChosen, Handler onHeld);

    /// Documents about this screen stand out.
    std::string majorContext;

    void setEntries(std::vector<BrowserEntry> all);
    void setList(bool isList);

  private:
    QWidget* makeIcons();
    QWidget* makeList();
    EntryCell* makeCell();
    int pageCount() const;
    void showPage(int index);
    void showSelectedFile();

    Handler chosen, held;
    std::vector<BrowserEntry> entries;
    int pageIndex = 0;
    bool showsList = false;
    std::vector<EntryCell*> cells;
    EntryCell* preview;
    QWidget* fraPrevNext;
    QLabel* lblPage;
    QListWidget* lstFiles;
    PictureButton *btnAccessMode, *btnOpen;
};
