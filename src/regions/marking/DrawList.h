// The drawings of the marking tool, which the quilter sets point by point with the carriage: to mark places
// on the quilt, or to be sewn. The sewing screen, the placement screen and the borders designer all work on
// the one list, which lasts until the program ends.
//
// Where a drawing is asked for by its index, they count from 0 in the order in which they were added.
#pragma once

#include "regions/marking/fillPoly.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class QListWidget;

class DrawList {
  public:
    static DrawList& shared();
    DrawList() { init(); }

    // The drawings

    /// Leaves one empty drawing, "1", which is the current one.
    void init();
    bool isEmpty() const { return drawings.empty(); }
    /// The new drawing becomes the current one. False for a name that is empty or taken and, after a message,
    /// for one with "," or ":".
    bool addName(const std::string& name, bool prePend = false);
    /// Afterwards no drawing is the current one.
    void removeName(const std::string& name);
    /// In the order in which they are listed.
    const std::vector<std::string>& names() const { return listNames; }
    /// Selects the current drawing, or the first one where there is none.
    void loadListBox(QListWidget& list) const;

    // The current drawing

    void setActive(const std::string& name);
    void clearCurrent() { currentName.clear(); }
    /// Null when there is none.
    const fillPoly* currentPoly() const { return find(currentName); }

    /// False, after a message, without a current drawing.
    bool addPoint(float x, float y);
    void removeLastPoint();
    void removeAllPoints();
    void closeMarks();
    void selectSet();
    void selectClear();
    bool getSelected() const { return currentPoly() != nullptr && currentPoly()->isSelected; }
    /// Its point nearest to a place. None when it has no points and, after a message, without a drawing.
    std::optional<MyPoint> getClosestPoint(float x, float y) const;

    // As text

    /// The point lists of all that have points, joined by "#".
    std::string getAllMarkings() const;
    /// One drawing as fillPoly::toString() writes it, and all of them, one a line.
    std::string getPoints(int index) const;
    std::string doString() const;
    /// The names by their indexes, joined by ",".
    std::string getListOrder() const;
    /// Gives a drawing other points and makes it the current one.
    void setListItem(std::string_view pointList, int index);

    // Shapes

    /// Moves each point by chance, up to 0.005 in both directions.
    void tweakPoints(int index);
    /// These three are about the first drawing. Without points its centre is that of the safe area.
    int numPoints() const;
    MyPoint getCenterPoint() const;
    void shiftPoly(float x, float y);

    // On a picture

    /// All drawings in grey, as every screen shows them beside its own work.
    void drawMarks(platform::Picture& picture) const;
    /// Always open.
    void drawCurrent(platform::Picture& picture, int colour) const;
    void drawLines(platform::Picture& picture, int colour, bool closeLoop = false, float scale = 1,
                   float offsetX = 0, float offsetY = 0) const;
    /// The same with the picture's own line width.
    void drawPoints(platform::Picture& picture, int colour, bool closeLoop) const;

    // On a mask, which is cleared first

    /// Every drawing closed, in the colour of its selection.
    void drawFills(platform::Picture& mask, float scale, fillPoly::Fill colours) const;
    /// Selected drawings darken it with the colour, the others lighten it.
    void drawMasks(platform::Picture& mask, float scale, int colour) const;
    /// Each drawing in the colour that its name is as a number, so that a pixel tells which one lies there.
    void drawMouseLayer(platform::Picture& mask, float scale) const;

  private:
    const fillPoly* find(const std::string& name) const;
    fillPoly* current();
    bool has(int index) const { return index >= 0 && index < static_cast<int>(drawings.size()); }
    bool isCurrentNamed() const;

    std::vector<fillPoly> drawings;
    std::vector<std::string> listNames;
    std::string currentName;
};
