// The way through the edge-to-edge wizard: which page follows which, what the function words of their buttons
// do, and where "Back" leads. The pages themselves are files: see ui/wizard/WizManager.h.
#pragma once

#include "machines/SewParameters.h"
#include "panto/edgeToEdge/WizardRow.h"

#include <initializer_list>
#include <optional>

class WizardView;

class WizardSteps {
  public:
    explicit WizardSteps(WizardView& screen) : view(screen) {}

    WizardRow row;

    void start();
    /// To the welcome page, for a new quilt.
    void goHome();
    /// Asks before a quilt that is partly sewn loses its design and the numbers to go on with.
    bool mayForgetQuilt();
    void showStep(const std::string& page, bool recordBack = true);
    /// From the page on show.
    void goToNextStep();
    void goBack();
    void doWizardFunction(std::string_view word);
    /// True when the touch has set a point of the row or of the fabric's edges.
    bool tapOnDrawing(MyPoint touch, float radius);

    /// On this page.
    bool singleStitchDone() const { return hasStitched; }
    /// Its name in the folder of the wizard's tutorials.
    std::string helpFileName() const;

    static bool isOneOf(std::string_view page, std::initializer_list<std::string_view> pages);
    static bool isMarkPage(std::string_view page);
    static bool isSetupPage(std::string_view page);

  private:
    bool runPageWord(std::string_view word);
    bool runRowWord(std::string_view word);
    bool runMachineWord(std::string_view word);
    void prepareStep(std::string_view page);
    void markSafeAreaCorner(std::string_view corner);
    void selectPattern();
    void choosePosition(std::string_view code);
    void setEdgeCorner(int index);
    void showZones(bool recordBack);
    void showNewRow();

    bool isRowMissing() const;
    bool handOverRow();
    void goToStart(bool withStitch);
    void bobbinEndStitch();
    void sewRow();
    void startMarking();
    void nextMarkStep();
    void moveToNextMark();
    void askRowTransition();
    void backFromMarking();

    WizardView& view;
    std::optional<WizardSewSettings> sewSettings;
    bool hasStitched = false;
    bool isRowSewn = false;
    bool isQuiltBegun = false;  // and not finished
    WizardRow::Plan plan;
    std::optional<WizardRow::Mark> markSide;  // the first of the plan
};
