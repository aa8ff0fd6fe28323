// The marking tool, for the placement screen and the sewing screen: the quilter names drawings and sets their
// points with the carriage. The drawings are those of DrawList::shared(); the screen draws them.
#pragma once

#include "ui/panel/Panel.h"

#include <vector>

class ButtonGrid;
class QAbstractButton;
class QListWidget;

class MarkingPanel : public Panel {
    Q_OBJECT

  public:
    enum class Closing { withheld, offered };
    /// Whether it has a button that joins a drawing's last point to its first.
    explicit MarkingPanel(Closing closing = Closing::withheld);

    /// Whenever the tool is opened: lists the drawings, with the current one selected.
    void loadDrawings();
    /// "Add", "Remove Last" and "Remove All", for the handle bars.
    std::vector<QAbstractButton*> pointButtons() const;

  Q_SIGNALS:
    /// The drawings want to be drawn anew.
    void changed();

  private:
    enum class Point { add, removeLast, removeAll, close };

    QWidget* makeList();
    void captureMarkPoint(Point action);
    void addDrawing();
    void removeSelectedDrawing();
    void removeAllDrawings();
    void stepDrawingSelection(int step);
    void activateSelectedDrawing();

    ButtonGrid* btnPoints;
    QListWidget* lstDrawList;
};
