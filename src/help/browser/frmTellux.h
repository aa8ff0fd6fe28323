// The browser of the help: all documents, guides, videos and tips by category, with the entries of the help
// menu beside them. It also shows the pages of the document that is open.
#pragma once

#include "ui/Form.h"

#include <array>
#include <string>

class EntryViews;
class PictureButton;
class QStackedWidget;
class QTreeWidget;
struct BrowserEntry;
struct HelpDocument;

class frmTellux : public Form {
  public:
    /// The main index. `buttonList` are the entries of the help menu, joined by ","; `majorContext` is the
    /// screen that asks. Without a category it begins with the one chosen last.
    frmTellux(std::string_view buttonList, std::string_view majorContext, std::string_view category = {});

    /// The pages of a document.
    explicit frmTellux(const HelpDocument& document);

    /// "CANCEL", "TESTDRIVE", or the name of a document with "@@" and its category.
    std::string screenResult = "CANCEL";
    /// The entry of the help menu that is to be run now, if any.
    std::string menuItem;
    /// Of the document's pages; -1 for none.
    int chosenPage = -1;

  private:
    enum Category { help, tutorial, tip, project, videos, developer, designers };

    QLayout* makeBar();
    QWidget* makeMenuButtons(std::string_view buttonList);
    QWidget* makeTips();
    QWidget* makeDeveloperMenu();
    PictureButton* makeExit();
    EntryViews* makeItems();

    void selectCategory(Category chosen);
    void loadTips();
    void search();
    void showSettings();
    void chooseItem(const BrowserEntry& entry);
    void runMenuItem(const std::string& item);
    void testDrive();

    Category category = help;
    std::array<PictureButton*, designers + 1> lblFilter{};
    PictureButton *btnShowSelected = nullptr, *btnView = nullptr;
    QStackedWidget* fraViews = nullptr;
    EntryViews* fraItems = nullptr;
    QTreeWidget* lstTips = nullptr;
    QWidget* lblNoTips = nullptr;
};
