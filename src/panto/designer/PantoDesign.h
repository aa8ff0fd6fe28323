// What the pantograph designer works on: the design of its mode, the settings that belong to no row, and the
// undo steps. Its commands stand by topic in rowEdits.h, ezEdits.h, sizeEntries.h, duskerEdits.h,
// designFiles.h and handOff.h; each leaves the design laid out, ready to be shown.
#pragma once

#include "panto/designer/DesignHistory.h"
#include "panto/matrix/Quennet.h"
#include "panto/stack/PantoQuilt.h"

#include <array>
#include <map>
#include <string>
#include <string_view>

/// The numbers stand in saved stacks.
enum PantoMode {
    ezMode = 0,        // one pattern, and as many rows as fit
    basicMode = 1,     // one pattern in rows that are edited one by one
    advancedMode = 2,  // each row may have its own pattern
    duskerMode = 3     // a matrix design
};

enum VertFit { fitOff = 0, fitCentered = 1, fitEdges = 2 };

/// From these the stack is built anew after each edit in the EZ mode.
struct EzSettings {
    double patternHeight = 0, patternWidth = 0;
    double ezTargetHeight = 0;  // by which the rows are counted
    double targetWidth = 0, ezResetWidth = 0;
    int hFitMode = repeatMode::filled;
    bool centersAcross = true;  // once a width has been entered
    bool fillsHeight = false;   // the count of rows is rounded to the nearest, not down
    bool arLocked = true;
    bool ezFirstSize = true;  // no width has been entered yet
    bool mayStagger = true;

    /// Of the odd and of the even rows.
    struct Parity {
        int stagger = wrapOff;  // by half a repeat, with this WrapMode; wrapOff is none
        int hFlip = flipNone, vFlip = flipNone;
    };
    std::array<Parity, 2> parities;

    // What the next layout has to do
    bool rowsDirty = false;       // count the rows
    bool ezTrueSize = false;      // fit the pattern into its row at its own proportions
    bool stretchPending = false;  // make it as high as its row
};

class PantoDesign {
  public:
    /// Empty, as large as the safe area, in the mode that was used last.
    PantoDesign();

    PantoQuilt stack;  // it has the size of the quilt in all modes
    PantoWorkFolder workFolder;
    Quennet duskerDesign;
    EzSettings ez;

    int reportRow = 1;  // the display row: what is shown of the rows is shown of this one
    VertFit vertFitMode = fitEdges;
    int stepIndex = 2;
    bool sizeLocked = false;
    std::string openedFile;  // it comes back with the undo step of its design

    PantoMode mode() const { return globalPantoMode; }
    /// "EZ", "BAS", "ADV" or "DSK".
    std::string getModeCode() const;
    bool isEmpty() const { return mode() == duskerMode ? duskerDesign.isEmpty() : stack.isQuiltEmpty(); }
    const PantoRow& displayRow() const { return stack.row(reportRow); }
    /// By how much an EZ stack that does not cover the quilt is moved to its middle.
    double getPantoXOffset() const;

    struct Step {
        std::string_view word;
        double inches;
    };
    static constexpr std::array<Step, 5> steps{
        {{"tiny", 0.025}, {"small", 0.25}, {"Medium", 0.5}, {"BIG", 1}, {"JUMBO", 2}}};
    double stepSize() const { return steps.at(static_cast<std::size_t>(stepIndex)).inches; }

    /// Begins an empty design of the same size, without undo steps.
    void setupMode(PantoMode mode);
    /// One empty row with the settings of a new design. It is not laid out yet.
    void resetStack();
    /// A stack that has its patterns, in the mode in which it was made.
    void takeStack(PantoQuilt opened);
    void setQuiltSize(double width, double height);
    /// In the EZ mode, when that is due.
    void fitRowsToHeight();

    void layOut();
    /// Ends every edit: the layout, and an undo step.
    void refreshAfterEdit();
    /// The design as it is becomes the oldest undo step.
    void restartHistory();
    /// Now it is what this file holds, from which it was read or to which it was written.
    void keepSavedCopy(const std::string& path);
    bool isUnchangedSinceSave() const;

    bool canUndo() const { return history().canUndo(); }
    bool canRedo() const { return history().canRedo(); }
    void undo();
    void redo();

  private:
    void setMode(PantoMode mode);
    void rebuildEzStack();
    void readRowState();
    std::string contents() const;
    bool restore(const std::string& snapshot);
    const DesignHistory& history() const { return mode() == duskerMode ? duskerUndo : pantoUndo; }
    DesignHistory& history() { return mode() == duskerMode ? duskerUndo : pantoUndo; }

    PantoMode globalPantoMode = ezMode;
    std::map<std::string, std::string> savedCopies;  // what the files hold that were read or written
    DesignHistory pantoUndo{"Rindle"}, duskerUndo{"DuskerStacker"};
};
