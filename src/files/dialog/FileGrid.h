// The page of large pictures in which the file dialog shows a folder. It follows the finger: a tap selects a
// file, a second one at once takes it or opens a folder, a flick turns the page. The thumbnails beside the
// files show first; what is missing or too small for the screen is drawn afterwards, for the page in sight
// only.
#pragma once

#include "files/dialog/DialogRules.h"
#include "files/dialog/PictureMaker.h"
#include "platform/clock.h"
#include "ui/fittedText.h"

#include <QFrame>
#include <QHash>
#include <QIcon>
#include <QPixmap>
#include <QSet>

class FileList;

class FileGrid : public QFrame {
    Q_OBJECT

  public:
    /// The list belongs to the dialog, which says when it has changed.
    FileGrid(FileList& shown, DialogRules::Cells cells, QWidget* parent = nullptr);

    void showList();
    void turnPage(int steps);
    /// Where an entry of the page stands, counted from 0 row by row.
    QRect cellAt(int place) const;
    /// Shows the page of a file or folder and tells where it stands; nowhere when there is none. The
    /// extension may be left out. The finger of the tests asks this, by its name.
    Q_INVOKABLE QRect turnTo(const QString& name);

  Q_SIGNALS:
    /// A file was selected, or taken out of the selection.
    void tapped(int index);
    /// Once only, which does not open it.
    void folderTapped();
    /// A file or a folder.
    void doubleTapped(int index);
    /// The number of the page or of all pages is another one.
    void pageChanged();

  protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void leaveEvent(QEvent* event) override;

  private:
    // Cells

    /// The entry under a point of the widget, or of the nearest cell; -1 when that one is empty.
    int indexAt(QPoint point) const;
    void drawPage(QPainter& painter, int page);
    void drawCell(QPainter& painter, const QRect& cell, int index);
    const QPixmap& pictureOf(int index);
    const FittedText& captionOf(int index, const QSize& room);
    QPixmap loadPicture(int index) const;
    QPixmap iconOf(int index) const;
    QPixmap onScreen(const QImage& image) const;

    // Fingers

    /// At the time when the finger did it: the program may have been busy since.
    void tap(int index, quint64 time);
    void hover(int index);
    void letGo();

    void drawPictures();

    FileList& list;
    QSize pictureSize, wishedCell;
    int columns = 1;
    int rows = 1;
    QIcon folderPicture, filePicture;
    QHash<int, QPixmap> pictures;
    QHash<int, FittedText> captions;

    QPoint pressedAt;
    bool isDragging = false;
    QPoint slide;  // how far the page lies from its place
    int hovered = -1;
    int tappedLast = -1;
    quint64 tappedAt = 0;
    int wheelTurn = 0;  // since the last page, in eighths of a degree

    QSet<int> drawn;  // those whose picture is as good as it gets
    platform::Timer settling;
    PictureMaker maker;
};
