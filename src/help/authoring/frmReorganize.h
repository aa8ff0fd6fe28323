// Inserts, removes, renames and moves the pages of the document that is being written. Only "OK" writes it.
#pragma once

#include "help/documents/HelpDocument.h"
#include "ui/Form.h"

class HelpPicture;
class QLabel;
class QListWidget;
class QTextEdit;

class frmReorganize : public Form {
  public:
    frmReorganize();

  private:
    QWidget* makeTools();
    QWidget* makeView();

    /// The list has one more entry than there are pages: the place behind the last.
    int selected() const;
    bool isOnPage() const;
    void changed(int toSelect);
    void fillScreenList(int toSelect);
    void showSelectedScreen();

    bool validateTitle(std::string_view title) const;
    void insertScreen();
    void renameScreen();
    void removeScreen();
    void moveScreen(int by);
    void newTemplate();
    void save();

    HelpDocument document;
    QListWidget* lstScreens;
    QLabel *lblTitle, *lblImage;
    HelpPicture* img;
    QTextEdit* txtScreen;
};
