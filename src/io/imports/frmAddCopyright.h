// Shows the copyright notices of patterns, and lets the designer of one add to its notice. What a notice says
// already can never be edited.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

class QBoxLayout;
class QPlainTextEdit;

class frmAddCopyright : public Form {
  public:
    enum class Purpose { addToPattern, showQuilt, emptyQuilt, showPattern, emptyPattern };

    explicit frmAddCopyright(Purpose purpose);

    /// Whether the notice has grown.
    bool wasAdded = false;

  private:
    QBoxLayout* makeEditor();
    void accept();

    QPlainTextEdit* txtCopyrightInfo = nullptr;  // what the user adds
    PictureButton* cmdOK = new PictureButton("OK", this);
    PictureButton* cmdCancel = new PictureButton("Cancel", this);
};

namespace copyrighthandler {

/// The pattern designer's "Copyright the Pattern". Offers to save the pattern when it has a new notice.
void addCopyright();

/// The notice in hand, as that of a quilt or of what is selected of it.
void showQuiltCopyrights();

/// The same, as that of a pattern.
void showPatternCopyright();

}  // namespace copyrighthandler
