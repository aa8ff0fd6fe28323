// The sewing settings: how the next pattern is placed and sewn. Nearly every screen reads them; one that
// changes a value saves them at once.
#pragma once

#include <string>
#include <string_view>

class SewParameters {
  public:
    /// The program's settings. What the lower floors need of them is in geometry/points/sewingValues.h,
    /// always up to date. An instance of one's own is for settings that hold for nobody, like the factory
    /// values.
    static SewParameters& shared();

    SewParameters() = default;
    SewParameters(const SewParameters&) = default;
    /// Settings pass from one to the other as text, so that the lower floors learn of it.
    SewParameters& operator=(const SewParameters&) = delete;

    std::string placementMethod;  // "Four Points"
    std::string fillMethod;       // "Stretch"
    float patternMarginHeight = 0;
    float patternMarginWidth = 0;
    float ditchMarginHeight = 0;
    float ditchMarginWidth = 0;

    std::string speedSelect;  // "Fast", "Med" or "Slow"
    std::string tieOffMode;   // "MICRO", else the standard tie-off
    int tieOffs = 0;
    int TrimPause = 0;            // 1: waits for the thread to be trimmed between sections
    int automatedBobbinPull = 0;  // 1: automatic
    int autoCut = 0;              // 1: cuts the thread between sections, on machines that can
    float tension = 0;            // 0 to 1; screens show ten times as much
    int regVal = 0;               // speed of the stitch regulator, 1 to 10
    std::string bobbinSteps;      // "TRUE": the edge-to-edge wizard guides through the bobbin pull
    int armLength = 0;
    std::string polySides;
    int PreserveAngle = 0;

    // These last as long as the program runs.
    int TotalStitches = 0;
    std::string fileName;
    std::string recordOnOff;
    std::string manualStitchMode;
    std::string machineOnOff;

    /// Fewer than 6 is no setting and becomes 8: when it is set, and when what a file said is first asked
    /// for.
    int stitchesPerInch();
    void stitchesPerInch(int count);

    /// "TRUE": paths are sewn on across the joins of tiles and sections.
    const std::string& sewThru() const { return sewThruSwitch; }
    void sewThru(const std::string& value);

    bool autoBobbinBool() const { return automatedBobbinPull == 1; }
    std::string autoBobbinStr() const { return autoBobbinBool() ? "Automatic" : "Manual"; }

    std::string toString() const;
    void toObject(std::string_view text);

    /// The files lie in "supt\Preferences": "rvPreferences", and "rvDefaultPreferences" with the factory
    /// values. A missing one gives the defaults. When saving fails, the user is told, and the settings hold
    /// for this run.
    void saveRvPreferences(const std::string& name);
    void readRvPreferences(const std::string& name);

  private:
    void tellLowerFloors() const;

    int perInch = 0;
    std::string sewThruSwitch;
    bool isFailureTold = false;  // once is enough until it could be saved again
};

namespace Utils {

/// What the edge-to-edge wizard sews with: slow, with a pause for trimming and micro tie-offs.
void applyWizardSewSettings();

}  // namespace Utils

/// While it lives, these are in force and stored, for the sewing screen reads the file. Then the quilter has
/// his own again.
class WizardSewSettings {
  public:
    WizardSewSettings();
    ~WizardSewSettings() { end(); }
    WizardSewSettings(const WizardSewSettings&) = delete;
    WizardSewSettings& operator=(const WizardSewSettings&) = delete;

    /// For the start of the program, too: a computer that was switched off in the wizard has left them
    /// stored.
    static void end();
};
