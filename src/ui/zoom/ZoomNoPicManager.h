// Which part of a drawing is on show, and how large: fitting it into the room there is, zooming about the
// middle, following the finger. It never leaves a gap beside the drawing. ui/zoom/ZoomView.h has the screen
// side.
#pragma once

#include "platform/drawTypes.h"

#include <QSize>
#include <QSizeF>

#include <string_view>
#include <vector>

class ZoomNoPicManager {
  public:
    /// The room in pixels, the drawing in its own units, and the zoom factors joined by ",": 1 is the whole
    /// drawing, 0 stands for its real size, a unit being an inch. Shows the whole drawing.
    void init(const QSizeF& room, const platform::Scale& drawing, std::string_view factors);

    /// Kept within the factors there are.
    void setZoomIndex(int index);
    void incrZoom() { setZoomIndex(zoomIndex + 1); }
    void decrZoom() { setZoomIndex(zoomIndex - 1); }
    int getZoomIndex() const { return zoomIndex; }
    int getMaxZoomIdx() const { return static_cast<int>(factorList.size()) - 1; }

    void centerAtPoint(double x, double y);

    /// Both take the place under the finger, in units of the drawing as it is shown at that moment.
    void initPan(double x, double y);
    void doPan(double x, double y);

    /// The pixels that the drawing takes up now, and the part of it that they show.
    QSize size() const;
    platform::Scale scale() const;

  private:
    double pixelsPerUnit() const;
    void moveTo(double left, double top);

    QSizeF available;
    platform::Scale whole;
    std::vector<double> factorList = {1};
    int zoomIndex = 0;
    double viewLeft = 0;
    double viewTop = 0;
    double pressX = 0;
    double pressY = 0;
};
