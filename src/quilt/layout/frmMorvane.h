// The quilt layout: the quilt with its blocks, and the tools that fill them. See quilt/blocks for what they
// do.
#pragma once

#include "quilt/blocks/Quilt.h"
#include "ui/Form.h"

#include <string>

class AdjustBlocksPanel;
class BlocksPanel;
class DesignFrame;
class PictureButton;
class QLabel;
class QuiltCanvas;
class RepeatPanel;
class RipplePanel;
class TrianglePanel;

class frmMorvane : public Form, private QuiltCtl::View {
  public:
    /// For sewing and printing the screen begins by asking for a saved quilt.
    enum class Launch { design, sew, print };

    explicit frmMorvane(Launch launch);
    ~frmMorvane() override;

  private:
    void onLoad() override;
    bool mayClose(Closer) override;
    void onUnload() override;
    void keyPressEvent(QKeyEvent* event) override;

    void makeBar();
    void makePanel();

    void showQuilt() override;
    void showSelection() override;
    void showSteps() override;
    void updateRvControls();
    void showHint();
    void updateDimensionsLabel();
    void setQuiltFile(const std::string& path);

    void showSelectMenu();
    void showToolsMenu();
    void showMoreMenu();

    bool hasUnsavedQuilt() const;
    /// Whether to go on with something that replaces the quilt.
    bool SaveQuiltPrompt();
    bool saveQuilt();
    bool openQuilt();
    void newQuilt();
    void setUpQuilt();
    void mrvZoom();
    void measure();
    void sewAsSinglePattern();
    void followSettings();

    Launch launch;
    std::string measurementText;

    DesignFrame* frame;
    QuiltCanvas* picQuilt;
    QLabel* lblMorvDims;
    PictureButton *btnZoom = nullptr, *btnPrint = nullptr;
    BlocksPanel* fraBlocks = nullptr;
    AdjustBlocksPanel* fraAdjust = nullptr;
    RepeatPanel* fraBlockMerger = nullptr;
    TrianglePanel* fraTriangles = nullptr;
    RipplePanel* fraEnvelopes = nullptr;
};
