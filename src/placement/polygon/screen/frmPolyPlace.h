// The shape dialog of the shared polygon placement: chooses the border around its pattern and fits it by
// hand. Nothing changes until "ok". No screen opens it.
#pragma once

#include "placement/polygon/PolygonPlacement.h"
#include "ui/controls.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <functional>

class BorderPreview;

class frmPolyPlace : public Form {
  public:
    /// `initPolyPlacement` puts the shared placement's border on the quilt.
    explicit frmPolyPlace(std::function<void()> initPolyPlacement);

  private:
    void onLoad() override;

    void layOut();
    void applySettings(const PolygonSettings& settings);
    void chooseShape(std::string_view shape);
    void toggle(bool PolygonSettings::*flag);
    void askSides();
    void showSettings();
    void accept();

    std::function<void()> placeOnQuilt;
    PolygonPlacement placement = polygonPlacement::shared;

    BorderPreview* picPattern;
    ControlArray<PictureButton> btnEnv{{"Right Triangle", "Box", "Circle"}, this};
    PictureButton* lblSides = new PictureButton({}, this);
    PictureButton* btnOnPoint = new PictureButton("On Point", this);
    PictureButton* btnInside = new PictureButton("Inner/Outer", this);
    PictureButton* btnOK = new PictureButton("ok", this);
};
