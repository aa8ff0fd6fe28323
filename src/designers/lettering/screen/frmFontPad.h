// The lettering pad: a line of text in any font of the computer becomes a pattern file.
#pragma once

#include "designers/lettering/fontOutlines.h"
#include "ui/Form.h"

#include <array>
#include <optional>

class DesignFrame;
class FontButton;
class Panel;
class PictureBox;
class PictureButton;
class QLineEdit;
class Switch;

class frmFontPad : public Form {
    Q_OBJECT

  public:
    enum class Purpose {
        plugIn,    // the screen behind it takes the file
        placement  // from the home screen, on the way to the placement screen
    };
    /// Shows the pad and returns the file that holds the lettering; empty when there is none. Without any
    /// font the user is told so.
    static std::string makeLettering(Purpose purpose,
                                     std::vector<std::string> fonts = lettering::getFontList());

  private:
    frmFontPad(Purpose purpose, std::vector<std::string> fonts);
    QWidget* makeStage();
    void makeFontPage(Panel& page);
    void onActivate() override;
    void onResize() override;
    bool mayClose(Closer closer) override;
    void keyPressEvent(QKeyEvent* event) override;

    lettering::Lettering typed() const;
    void selectFont(int index);
    void chooseFont();
    void showSelectedFont();
    void refreshPreview();
    bool saveLettering();

    Purpose callerMode;
    std::vector<std::string> fontNames;
    std::string letteringResultFile;
    std::optional<lettering::Lettering> saved;

    DesignFrame* frame;
    PictureBox* picFontPattern;
    QLineEdit* txtText;
    FontButton* btnFont;
    std::array<FontButton*, 4> styleCells{};
    PictureButton *btnPreviousFont = nullptr, *btnNextFont = nullptr;
    Switch *chkUnderline, *chkStrikethru;
};
