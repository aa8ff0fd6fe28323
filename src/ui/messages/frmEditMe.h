// The developers' editor of the texts that lie in files: those of dialogs, and those of labels. It opens from
// the message box and from a label while the developer switch "EDITFORMS" is on, and from the development
// console.
#pragma once

#include "ui/Form.h"
#include "ui/messages/DialogText.h"

#include <string>
#include <string_view>

class QCheckBox;
class QComboBox;
class QFormLayout;
class QLabel;
class QLineEdit;
class QListWidget;
class QPlainTextEdit;

class frmEditMe : public Form {
  public:
    frmEditMe();

    /// The file to edit: the full path of a dialog's file, or the name of a label. What the label shows and
    /// its font ("name,size,alignment") stand in for a file that it does not have yet. Without this, the
    /// editor goes on with the file it had last.
    void init(std::string_view fileName, std::string_view content, std::string_view fontParms);

  private:
    void onLoad() override;

    QWidget* makeFiles();
    QFormLayout* makeTexts();
    QFormLayout* makeLooks();

    void showText(const DialogText& dialog);
    DialogText buildText() const;
    void showImage(const std::string& name);
    void chooseImage();
    void listDialogFiles();
    void openDialog(const QString& fileName);
    void save();
    void preview();
    /// False, and said so, when that failed.
    bool write(const std::string& path) const;
    void accept();

    static inline std::string editPath;
    static inline bool isLabel = false;
    DialogText defaults;

    QWidget* fraFiles;
    QListWidget* lstDialogs;
    QLineEdit* txtFileName;

    QFormLayout* texts;
    QLineEdit* txtTitle;
    QCheckBox* chkShowTitle;
    QPlainTextEdit* txtEdit;
    QLineEdit* txtButtons;
    QListWidget* lstButtons;

    QFormLayout* looks;
    QLineEdit* txtPrompt;
    QLineEdit* txtReplace;
    QComboBox* cmbTitleColor;
    QComboBox* cmbTitleBackground;
    QComboBox* cmbTextColor;
    QComboBox* cmbFont;
    QComboBox* cmbSize;
    QComboBox* cmbJustify;
    QLineEdit* txtLinkText;
    QLineEdit* txtLinkURL;
    QLabel* imgPic;
    std::string image;
};
