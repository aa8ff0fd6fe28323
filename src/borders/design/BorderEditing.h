// The border on which the quilter works in the designer. Every change passes through here: it is laid out
// once, becomes an undo step, and is announced to the panels and the view.
#pragma once

#include "borders/design/BorderObj.h"
#include "core/files/Stacker.h"

#include <QObject>

#include <map>

class BorderEditing : public QObject {
    Q_OBJECT

  public:
    using Edit = std::function<void(BorderDesign&)>;

    explicit BorderEditing(BorderObj& itsBorder) : edited(itsBorder) {}

    const BorderObj& border() const { return edited; }
    const BorderDesign& design() const { return edited.design; }

    // The design as a whole

    /// Offers to go on with the last session; else a new design.
    void begin();
    void startAfresh();
    bool open(const std::string& path);
    bool save(const std::string& path);
    /// Of the file as which it was opened or saved last.
    std::string name() const;
    bool hasUnsavedWork() const { return !edited.layout().isEmpty() && current != saved; }
    /// The next opening can go on from here.
    bool canBeResumed() const { return canResume; }

    bool canUndo() const { return Stacker(undoStack).Pop() != 0; }
    bool canRedo() const { return Stacker(undoStack).UnPop() != 0; }
    void undo() { restore(&Stacker::Pop); }
    void redo() { restore(&Stacker::UnPop); }

    // Changes. Corners that were fitted stay so. `guiAction` is that of BorderObj::renderBorder.

    void change(const Edit& edit, std::string_view guiAction = {});
    /// One that turns or flips the corner pattern: corners that were set by hand are fitted anew too.
    void changeCorner(const Edit& edit, std::string_view guiAction = {});

    /// The next change is a place that was taken with the needle.
    void noteMark();
    /// The border was sewn with these gaps. What was marked for its ends does not pass to the next border,
    /// which begins when a corner is marked.
    void noteSewn(const std::vector<int>& gaps);

    void setBorderEdge(BorderEdge edge);
    void setSize(float length, float width);
    void setBorderPoint(MyPoint place, int handle, bool byWid, bool lockVert);
    /// With `byWid` the strip takes it at once, from the edge whose corner was set last.
    void setWidth(float width, bool byWid, bool lockVert);
    /// Of a file of any format.
    void readPattern(PatternKind kind, const std::string& path);
    void removePattern(PatternKind kind);
    void setJoin(BorderDesign::Join join, char letter);

    /// Either joined fit stands for the better of the two.
    void fitCorners(borders::CornerFit fit);
    /// With the corner lock, of both corners.
    void setCornerParm(BorderSide side, float CornerParms::*parm, float value);
    /// In being joined the corners have become too small or too large, or stand outside the strip.
    bool areCornersMisfit() const;

    /// Where the sewing begins or ends, and the handle of the curve from there. Both bridge that end's gap.
    void setSewPoint(BorderSide side, MyPoint place);
    void setSewHandle(BorderSide side, MyPoint place);

    /// No change of the design, and no undo step.
    void select(const std::function<void(GapManager&)>& choose);

    /// For those who hand it to sewing.
    BorderObj& borderToSew() { return edited; }

  Q_SIGNALS:
    void changed();

  private:
    void commit(std::string_view guiAction);
    borders::CornerFit usualFit() const;
    void pushStep();
    bool writeStep(int number) const;
    void noteSaved(const std::string& path);
    void noteInStep() const;
    void restore(int (Stacker::*move)());
    bool endOldMarks();
    std::string stepFile(int number) const;
    [[nodiscard]] bool readStep(int number);

    BorderObj& edited;
    Stacker undoStack;
    std::map<int, std::string> steps;  // of this session: undo works also where their files cannot be written
    std::string current, saved, savedPath;
    Sided<MyPoint> sewnLimits = BorderDesign().userEdge, sewnPoints = sewnLimits;
    bool canResume = true;
};
