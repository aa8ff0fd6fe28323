// The surface on which every quilt, pattern, zone and preview is drawn, in units of the drawer's choice. It
// needs no screen: engines draw on it, ui/pictureBox.h shows it.
//
// A picture has two layers: the kept picture, and what has been drawn above it since. cls() takes the drawing
// away at the cost of one copy of the part it covered. So something that is dragged is drawn by cls() and
// then itself, however much lies below it.
//
// All drawing is exact: whole pixels, no antialiasing, no pixel twice. With the inverting pen a second
// drawing of the same things therefore removes the first, in whatever order and direction (raster/lines.h has
// the rule for where lines meet). `isSmooth` trades this for beauty.
#pragma once

#include "platform/drawTypes.h"
#include "platform/raster/pixels.h"

#include <QFont>
#include <QImage>
#include <QPoint>
#include <QRect>
#include <QSizeF>

#include <span>
#include <string_view>

namespace platform {

namespace raster {
class PixelMap;
struct Stroke;
}  // namespace raster

/// Whoever shows a picture.
class PictureView {
  public:
    /// Something has changed since the last takeChanged().
    virtual void pictureChanged() = 0;
    virtual void pictureResized() = 0;
    /// Show it now, without letting any input in.
    virtual void showPicture() = 0;

  protected:
    ~PictureView() = default;
};

/// Pixels of the screen to one pixel of Qt's and of our twips: 1 at 100 %, 1.25 at 125 %. All pictures have
/// it, so that one can be copied onto another.
double pixelRatio();

/// Coordinates, radii and text sizes are in user units unless a name says pixels. Colours have red in the low
/// byte. What is no number is not drawn.
class Picture {
  public:
    /// The outer size in twips, 15 to a pixel at 100 %. Units are twips until a scale is set.
    explicit Picture(double width = 0, double height = 0);
    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;

    // How things are drawn. All of it stays until it is changed.

    int drawWidth = 1;  // of lines and outlines, in pixels whatever the scale
    DrawStyle drawStyle = DrawStyle::solid;
    DrawMode drawMode = DrawMode::copy;
    // Of circles, polygons and flood fills.
    FillStyle fillStyle = FillStyle::transparent;
    int fillColour = 0;
    int foreColour = 0;  // of texts
    QFont font;          // its points are those of a screen at 100 %, whatever the scale
    // Antialiased lines, circles and stretched images, for what only a person looks at.
    bool isSmooth = false;

    // Size and scale

    /// What is there stays at the top left corner; new parts have the back colour. The user scale stays too.
    void setSize(double width, double height);
    double width() const;
    double height() const;

    void setScale(const Scale& scale);
    void setScaleToPixels();
    const Scale& scale() const { return userScale; }
    /// The size and the scale of another picture.
    void takeGeometry(const Picture& other);

    int pixelWidth() const { return drawing.width(); }
    int pixelHeight() const { return drawing.height(); }
    QPoint toPixel(double x, double y) const;
    double fromPixelX(double x) const;
    double fromPixelY(double y) const;

    // Drawing

    void drawLine(float x1, float y1, float x2, float y2, int colour);
    /// Many lines at once; the colours take turns, one line each.
    void drawLines(std::span<const Line> lines, std::span<const int> colours);
    void drawLines(std::span<const Line> lines, int colour) { drawLines(lines, std::span(&colour, 1)); }
    /// An outline only, whatever the fill style.
    void drawBox(float x1, float y1, float x2, float y2, int colour);
    void fillBox(float x1, float y1, float x2, float y2, int colour);
    /// Round on the screen whatever the scale: the radius is measured across.
    void drawCircle(float x, float y, float radius, int colour);
    /// Part of a circle, counter-clockwise as seen on the screen, from and to an angle in radians.
    void drawArc(float x, float y, float radius, double start, double end, int colour);
    /// A closed polygon by its corners in pixels, filled by the odd-even rule.
    void drawPolygon(std::span<const QPoint> pixels, int colour);

    /// The text's top left corner stands at the position.
    void drawText(float x, float y, std::string_view text);
    /// Signed as the scale is: x - width / 2 and y - height / 2 centre a text on a point.
    QSizeF textSize(std::string_view text) const;

    // Pixels

    /// The colour of a pixel; -1 outside.
    int pixel(int x, int y) const {
        if (x < 0 || y < 0 || x >= drawing.width() || y >= drawing.height()) return -1;
        return raster::colourOf(reinterpret_cast<const raster::Pixel*>(drawing.constScanLine(y))[x]);
    }
    void setPixel(int x, int y, int colour);
    /// Fills all connected pixels of the colour found there, if the fill style is solid.
    void fillSurface(QPoint pixel);

    // The kept picture and the drawing above it

    void cls();
    /// Makes what is there now the kept picture.
    void keep();
    /// An image becomes the kept picture, in its own size at the top left corner. The drawing goes.
    void setPicture(const QImage& image);
    /// Takes the kept picture away and leaves the drawing above it.
    void removePicture();

    /// Shows wherever nothing is drawn. A change erases nothing.
    void setBackColour(int colour);
    int backColour() const { return background; }

    // Images

    const QImage& image() const { return drawing; }
    /// Draws an image, such as another picture's, pixel for pixel.
    void drawImage(const QImage& source, double x, double y, CopyMode mode = CopyMode::copy);
    /// Stretches it to a size. One against the direction of the scale mirrors it, so that it lies on the
    /// other side of its position.
    void drawImage(const QImage& source, const Scale& target, CopyMode mode = CopyMode::copy);
    /// Writes a ".bmp" or ".png" file at a program path. False when that failed.
    bool save(std::string_view path) const;

    // Showing

    void setView(PictureView* newView) { view = newView; }
    /// The pixels that have changed since the last call.
    QRect takeChanged();
    /// Brings what is drawn to the screen at once, for drawings that a person watches growing.
    void refresh();

  private:
    enum class Units { twips, pixels, chosen };

    raster::Surface surface();
    raster::PixelMap map() const;
    raster::PixelMap exactMap() const;
    raster::Stroke stroke() const;
    raster::Ink ink(int colour) const;
    bool drawsSmoothly() const { return isSmooth && drawMode == DrawMode::copy && !drawing.isNull(); }
    void rescale();
    void copyTo(const QRectF& pixels, const QImage& source, CopyMode mode);
    QFont screenFont() const;
    /// Restores the kept picture there, or the back colour.
    void restore(const QRect& pixels);
    void touch(const raster::Bounds& pixels);
    void change(const QRect& pixels);

    QImage drawing;  // both layers as they are seen
    QImage kept;     // null: nothing but the back colour
    QRect drawn;     // outside it the drawing is the kept picture
    QRect changed;
    int background = 0xFFFFFF;
    Scale userScale;
    Units units = Units::twips;
    PictureView* view = nullptr;
};

}  // namespace platform
