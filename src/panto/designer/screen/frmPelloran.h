// The pantograph designer: rows of repeats over a whole quilt, or a matrix of one pattern. The home screen
// opens it.
#pragma once

#include "panto/designer/PantoDesign.h"
#include "panto/designer/screen/DesignerPanel.h"
#include "ui/Form.h"

#include <string>
#include <vector>

class DesignFrame;
class DuskerPage;
class PictureButton;
class RowBar;
class TrafficLight;
class ZoomView;

class frmPelloran : public Form {
  public:
    /// With a file to open: a saved stack opens as a stack, without the question.
    explicit frmPelloran(std::string selectedFile = {});
    explicit frmPelloran(PantoMode mode) : frmPelloran() { design.setupMode(mode); }

    const PantoDesign& currentDesign() const { return design; }

  private:
    void onLoad() override;
    void onActivate() override;
    bool mayClose(Closer closer) override;

    void makeActions();
    void makePages();
    void makeFoot();
    template <typename Command>
    std::function<void()> doing(Command command);
    void run(const std::function<void()>& command);

    void showState();
    void showPages();
    std::string hint() const;
    void showTransferStatus(std::string_view text);
    void drawDesign();
    void drawRowMarkers();

    void choosePattern();
    void chooseDesignMode();
    void print();
    void showMore();

    PantoDesign design;
    DesignerPanel::Desk desk;
    std::string fileToOpen;
    bool isBusy = false;
    bool closesAfterCommand = false;
    double shownWidth = 0, shownHeight = 0;

    DesignFrame* frame;
    ZoomView* picPanto;
    RowBar* rowBar;
    TrafficLight* trafficLight;
    PictureButton *btnAdvanced = nullptr, *btnSewAsPattern = nullptr;
    DuskerPage* duskerPage = nullptr;

    struct Page {
        Panel* page;
        DesignerPanel* controls;
        std::vector<PantoMode> modes;
    };
    std::vector<Page> pages;
    Panel *pageMove = nullptr, *pageTurn = nullptr;
};
