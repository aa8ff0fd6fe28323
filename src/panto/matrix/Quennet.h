// A matrix design: one pattern in rows and columns over the whole quilt. The pantograph designer edits it in
// its Dusker mode; matrixDrawing.h, matrixStitches.h and duskerFile.h make of it what is shown, sewn and
// saved.
#pragma once

#include "panto/matrix/MatrixLayout.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class placementBox;

class Quennet {
  public:
    static constexpr float leastPatternHeight = 0.25F;

    bool isEmpty() const { return !placeBox || isCleared; }
    /// The pattern is kept, so that an undo step can bring the design back.
    void clear() { isCleared = true; }
    const std::string& patFileName() const { return fileName; }
    /// The file as it was read, whatever has become of it.
    const std::string& patternText() const { return fileText; }
    const MatrixLayout& layout() const { return cells; }
    const MatrixSettings& settings() const { return cells.settings(); }

    /// Is told what is being done, and which of `loadSteps` steps that is.
    using LoadProgress = std::function<void(std::string_view work, int step)>;
    static constexpr int loadSteps = 10;
    /// Begins a design with a pattern file of any format. False, with nothing changed, when that cannot be
    /// read, which the user has been told.
    bool init(const std::string& path, float quiltWidth, float quiltHeight,
              const LoadProgress& progress = {});

    // Editing

    /// Lays the design out anew. With a snap the height becomes the nearest one that suits it. Other flips,
    /// or another stagger, bring the rows as near to each other as they then fit.
    void refresh(MatrixSettings wanted);
    /// The starting size, without margins, flips and stagger.
    void resetPattern();
    /// With a snap a step is one row or column less or more.
    void incrHeight(float step);
    void incrVMargin(float step);

    // The pattern

    /// One copy in a cell whose top left corner is the origin, flipped as MatrixLayout::Flip says.
    std::vector<MyPoint> getCellPlacedData(int flip) const;
    /// The half "TOP" or "BTM" of it. Nothing unless the pattern's analysis has found halves.
    std::vector<MyPoint> getCellClosedData(int flip, std::string_view half) const;
    bool isClosedPattern() const;
    /// A closed pattern whose copies touch: a row can be sewn out along one half and back along the other.
    bool isClosed() const;
    /// Whether each copy of a row ends where the next one starts.
    bool isContinuous() const;

    // As text

    /// The settings and the layout, for an undo step.
    std::string toString() const;
    /// With the file of the pattern behind it.
    std::string toFileText() const;

    struct Saved {
        std::string patFileName;
        MatrixSettings settings;
        MyPoint patternSizeInit, patternPlacedSize;
        float patternThickness = 1;
        std::string_view patternText;  // it points into the text that was read
    };
    /// Either text. Nothing for a damaged one.
    static std::optional<Saved> read(std::string_view text);
    /// Takes the settings for the pattern that is loaded.
    void toObject(const Saved& saved);
    /// Takes the pattern too. False, with nothing changed, when there is none, which the user has been told.
    bool loadEmbeddedPattern(const Saved& saved);

  private:
    void take(std::shared_ptr<placementBox> box, std::string path, std::string text, float thickness);
    void placeInCell(int flip) const;
    bool endsMeet() const;
    /// The share of its height that a row needs beside its neighbours.
    float getRowThickness() const;
    /// How far a row reaches up and down, in narrow strips across two columns.
    std::vector<DesignBox> outlineOf(int row) const;
    /// The height at which so many rows, or columns, more than now fill the quilt.
    float snappedHeight(const MatrixSettings& wanted, int more) const;

    std::shared_ptr<placementBox> placeBox;
    std::string fileName, fileText;
    MatrixPatternShape shape;
    MatrixLayout cells;
    bool isCleared = false;
};
