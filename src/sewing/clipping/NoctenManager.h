// The clipping regions, which last until the program ends, and the pattern over which they are drawn. The
// clipping screen edits them; the sewing screen and the fill designer show them. Indexes count from 0; what
// is asked of a region that is not there does nothing.
#pragma once

#include "sewing/clipping/NoctenEntity.h"

class NoctenManager {
  public:
    static NoctenManager& shared();

    // The regions

    int noctenIdx = -1;  // the current one

    int count() const { return static_cast<int>(regions.size()); }
    /// No region has three points.
    bool isEmpty() const;
    clipping::Path getNoctenRegion(int index) const;
    /// Those that have points.
    clipping::Paths getNoctenRegionsAll() const;
    /// Of indexes joined by ",".
    clipping::Paths getRegions(std::string_view selection) const;

    struct Status {
        int regions = 0;  // without an empty current one
        int points = 0;   // of the current one
    };
    Status getNoctenStatusAll() const;

    /// To the current region; the first point of all makes one.
    void addNoctenPoint(float x, float y);
    void removeNoctenPoint();
    /// An empty one behind all others becomes current, unless the current one is empty.
    void addNewNocten();
    void removeNocten();
    void removeAllNocten();
    /// Both go round.
    void prevNocten();
    void nextNocten();
    /// Each becomes a region, the last the current one.
    void addPattern(const clipping::Paths& outlines);
    void reverseHilited();
    /// Drops the current region if it is empty.
    void updateSelectedNocten();
    int windingNumber() const;

    // Selection

    /// The smallest region whose box holds the place; -1 for none.
    int whoIsIt(float x, float y) const;
    /// Makes that one current. False without any.
    bool selectRegionAt(float x, float y);
    void SelectAll(bool isSelected);
    void toggleSelection();
    /// Indexes joined by ",".
    std::string getSelectedList() const;
    void setSelectedOnly(std::string_view selection);

    // With the clip engine

    /// Adds the union of the two regions of a selection, and offers to delete them. False, after a message,
    /// when that could not be done.
    bool joinRegions(std::string_view selection);
    /// The command (CMD, SELECTED, ECHOCOUNT, ECHOSPACING, CORNERTYPE, INCLUDE) with its ECHORESULT.
    std::string doEcho(std::string_view command) const;

    // On a picture

    /// All regions, the current one highlighted.
    void refreshNoctens(platform::Picture& picture, NoctenEntity::Look look) const;
    /// While the current region is being edited: all others become part of the kept picture.
    void lockForEdit(platform::Picture& picture) const;
    void plotCurrentRegion(platform::Picture& picture,
                           NoctenEntity::Look look = NoctenEntity::Look::plain) const;
    /// All closed and alike, as other screens show them beside their own work.
    void drawNoctenLayer(platform::Picture& picture) const;
    /// The same in thin dots, which leave the stitches along them to be seen.
    void drawDottedLayer(platform::Picture& picture) const;

    // The background: the pattern that is to be trimmed

    bool showBackground = true;
    clipping::Paths workingBackground;  // what a script starts from

    const clipping::Paths& background() const { return backgroundPaths; }
    /// Of points with breaks.
    void loadPattern(std::span<const MyPoint> points);
    void loadPointList(std::string_view list);
    /// Its box stays.
    void applyNewBackgroundData(clipping::Paths paths) { backgroundPaths = std::move(paths); }
    void removeBackground();
    void plotBackground(platform::Picture& picture, int colour, int width) const;
    void plotWorkingBackground(platform::Picture& picture) const;
    void drawBackgroundEditBox(EditBox& editBox) const;

    // Pattern data: paths to be sewn, each with the region that it belongs to

    /// Begins anew with the working background, if that is shown.
    void applyInit();
    void appendPatternData(clipping::Paths paths, int region);
    /// With `includeRegions` each region's closed outline follows the first paths that name it.
    clipping::Paths getNewPatternData(bool includeRegions) const;
    void plotNewPattern(platform::Picture& picture) const;

  private:
    bool has(int index) const { return index >= 0 && index < count(); }
    void plotOtherRegions(platform::Picture& picture, NoctenEntity::Look look) const;

    std::vector<NoctenEntity> regions;
    clipping::Paths backgroundPaths;
    clipping::Bounds backgroundBounds;
    std::vector<std::pair<clipping::Paths, int>> patternData;
};
