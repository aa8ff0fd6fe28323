// The menu of advanced features. It starts nothing itself: it leaves the chosen feature, or the chosen
// tutorial, for the home screen.
#pragma once

#include "ui/Form.h"

#include <functional>
#include <string>
#include <string_view>

class PictureButton;
class QGridLayout;
class QWidget;

class frmZircalFeatures : public Form {
  public:
    /// Tells whether there is a tutorial on a feature.
    using HasTutorial = std::function<bool(std::string_view feature)>;
    /// Tells whether the program has a feature, by its key: "CornerMaker". Without one, all are offered.
    using IsOffered = std::function<bool(std::string_view key)>;
    explicit frmZircalFeatures(const HasTutorial& hasTutorial = {}, const IsOffered& isOffered = {});

    // One of them at most.
    std::string advancedFeatureChoice;    // "CornerMaker"
    std::string advancedFeatureTutorial;  // "Corner Maker"

  private:
    /// Below the feature stand the ways to learn more of it.
    void addEntry(QGridLayout& page, int row, int column, QWidget* feature, std::string_view name,
                  const HasTutorial& hasTutorial);
    PictureButton* makeFeature(std::string_view name);
};
