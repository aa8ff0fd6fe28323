// Shows the zones of the design that is being sewn. The quilter chooses the one to go on with, their size and
// how they are sewn, and on rails has the rest of the quilt cut anew. Every change holds at once.
#pragma once

#include "sewing/zones/zonePreferences.h"
#include "ui/Form.h"
#include "zones/model/Zone.h"

#include <array>
#include <string>

class DesignFrame;
class NumberField;
class Panel;
class PictureButton;
class RezonePanel;
class Switch;
class ZoomView;

class frmZoneManager : public Form {
  public:
    /// "OK" when the current zone is the one chosen, "OK*" when the project has changed too, or "CANCEL".
    static std::string manage(MyPoint offset);

    /// The design has been zoned; its patterns count as moved by the offset.
    explicit frmZoneManager(MyPoint patternOffset);

  private:
    void onLoad() override;
    void onUnload() override;

    void makeZonesPage();
    void makePreferencesPage();
    void makeRezonePage();

    void select(ZoneAddress at);
    void selectNumber(int number);
    void changeZoneSize(MyPoint fractions);
    void openRezonePanel();
    void applyRezone();
    bool restoreInitialZoning();
    void zoningChanged();
    void showRezonePanel(bool isOpen);

    void showState();
    void drawDesign();
    void drawSelectedZone();

    MyPoint offset;
    ZoneAddress selected;
    bool isConfirmed = false;
    bool hasZoningChanged = false;  // the zone that was current is no more
    bool haveSettingsChanged = false;
    bool isRezoning = false;

    DesignFrame* frame;
    ZoomView* view;
    Panel *zonesPage = nullptr, *preferencesPage = nullptr, *rezonePage = nullptr;
    RezonePanel* fraRezone = nullptr;
    NumberField* numZone = nullptr;
    Switch* chkShowZones = nullptr;
    PictureButton* btnZoneReset = nullptr;
    std::array<PictureButton*, 4> btnPreference{};
};
