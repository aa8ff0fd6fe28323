// The pattern designer, on which a pattern is drawn and edited with a finger. The home screen opens it, and
// through io/imports/moduleinterfaces.h the quilt layout and a recording.
#pragma once

#include "designers/patternDesigner/screen/DesignerControls.h"
#include "pattern/segmentStore.h"
#include "ui/Form.h"

#include <array>

class DesignFrame;
class DesignPicture;

class frmCorvanel : public Form, private ArrayHandler::DesignView {
  public:
    frmCorvanel();
    ~frmCorvanel() override;

    /// With the pattern that the mailbox names. There is only one design: a designer that is open already,
    /// below other screens, takes the pattern when it is in front again.
    static void open();
    /// Empty, and for the use that `launchMode` names: none, "CORNERMAKER" or "TEMPLATEDESIGNER".
    static void openFromHome(const std::string& launchMode = {});

  private:
    void onLoad() override;
    void onActivate() override;
    bool mayClose(Closer closer) override;
    void onUnload() override;
    void keyPressEvent(QKeyEvent* event) override;

    void redrawPattern() override;
    void refreshBackground() override;
    void endBoxMode() override;
    void forgetFileName() override;
    void showFileName(const std::string& path) override;
    void forgetTemplate() override;

    void makeBar();
    void makePages();
    void showState();
    void updateFormCaption();
    void runEntryMode();
    void followSettings();

    DesignerControls controls;
    DesignFrame* frame;
    DesignPicture* PatPic;
    std::array<Panel*, 5> pages{};
    bool firstActivation = true;
    std::string mailedPattern;  // that came while another screen was in front
};
