// The card at the foot of the edge-to-edge wizard: the page as its file lays it out, with "Back" and the
// figures that are changed on it. Beside the tags of ui/wizard/WizManager.h a page has
//
//     <HINT>…</HINT>    the sentence above the drawing
//     <MAIN>word</MAIN> the button that leads on
//     <FIRST>word</FIRST> the one that is marked until it has done its work
//
// A PICFILE without PICDIMS stands in place of the drawing for as long as no design has been chosen.
#pragma once

#include "ui/wizard/WizPanel.h"

#include <functional>
#include <string>

class WizardRow;

class PagePanel : public WizPanel {
  public:
    /// `changed` is called when the row has got another height or spacing.
    PagePanel(WizardRow& edited, std::function<void()> changed);

    void loadPage(std::string_view page);
    void showRow(bool hasStitched);
    static std::string pageValue(std::string_view tag);

    PictureButton* btnBack;

  private:
    struct Stepper {
        QWidget* frame;
        PictureButton* value;
    };
    Stepper makeStepper(std::string_view name, const std::function<void()>& ask,
                        const std::function<void(int)>& step);
    void askHeight();
    void askSpacing();
    void setPlacePantoTexts();
    void loadCornerPictures();
    PictureButton* buttonOf(std::string_view word) const;

    WizardRow& row;
    std::function<void()> onChange;
    Stepper fraPantoHeight, fraVspacing;
};
