#include "files/dialog/FileGrid.h"

#include "core/files/pathsFile.h"
#include "core/text/numbers.h"
#include "files/dialog/FileList.h"
#include "platform/paths.h"
#include "ui/displayText.h"
#include "ui/pictureFile.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPainter>
#include <QStyle>

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace {

constexpr int gap = 6;
constexpr int captionHeight = 48;
constexpr QSize iconSize(64, 64);

// From here on a finger that moves wants to turn the page.
constexpr int dragDistance = 24;
constexpr int flickDistance = 72;

constexpr int frameTime = 16;

/// At least; they grow with the room.
QSize pictureSizeFor(DialogRules::Cells cells) {
    switch (cells) {
        case DialogRules::Cells::quilts:
            return {160, 160};
        case DialogRules::Cells::borders:
            return {360, 80};
        case DialogRules::Cells::duskers:
            return {250, 250};
        default:
            return {112, 112};
    }
}

QIcon sharedPicture(std::string_view name) {
    return sharedIcon(pictureFile(fileManager::getImageFolder() + std::string(name)));
}

/// Of a file that is damaged or empty there is nothing to see.
bool isBlank(const QImage& picture) {
    QImage paper(picture.size(), picture.format());
    paper.fill(Qt::white);
    return picture == paper;
}

}  // namespace

FileGrid::FileGrid(FileList& shown, DialogRules::Cells cells, QWidget* parent)
    : QFrame(parent),
      list(shown),
      pictureSize(pictureSizeFor(cells)),
      wishedCell(pictureSize + QSize(6 * gap, 2 * gap + captionHeight)),
      folderPicture(sharedPicture("Folder")),
      filePicture(sharedPicture("File")),
      settling([this] {
          slide = slide * 2 / 3;
          if (slide.manhattanLength() < 4) {
              slide = {};
              settling.stop();
          }
          update();
      }),
      maker([this](const PictureMaker::Job& job, const QImage& picture) {
          list.addThumbnail(job.index);
          drawn.insert(job.index);
          pictures[job.index] = isBlank(picture) ? iconOf(job.index) : onScreen(picture);
          update();
      }) {
    setLook(this, "card");
    setObjectName(QStringLiteral("picFiles"));
    setMouseTracking(true);
    setMinimumSize(wishedCell + QSize(2 * gap, 2 * gap));
}

void FileGrid::showList() {
    pictures.clear();
    captions.clear();
    drawn.clear();
    hovered = tappedLast = -1;
    drawPictures();
    update();
    Q_EMIT pageChanged();
}

void FileGrid::turnPage(int steps) {
    list.currentPage = list.pageBeside(steps);
    hovered = -1;
    drawPictures();
    update();
    Q_EMIT pageChanged();
}

void FileGrid::resizeEvent(QResizeEvent* event) {
    QFrame::resizeEvent(event);
    const QSize room = contentsRect().size();
    columns = std::max(1, room.width() / wishedCell.width());
    rows = std::max(1, room.height() / wishedCell.height());
    list.setCellsPerPage(columns * rows);
    const QSize cell(room.width() / columns, room.height() / rows);
    pictureSize.scale(cell - QSize(4 * gap, 2 * gap + captionHeight), Qt::KeepAspectRatio);
    showList();
}

// Cells

QRect FileGrid::cellAt(int place) const {
    const QRect room = contentsRect();
    const int column = place % columns;
    const int row = place / columns;
    const QPoint start(room.width() * column / columns, room.height() * row / rows);
    const QPoint end(room.width() * (column + 1) / columns, room.height() * (row + 1) / rows);
    return QRect(start, end - QPoint(1, 1)).translated(room.topLeft());
}

QRect FileGrid::turnTo(const QString& name) {
    const auto& entries = list.entries();
    const auto found = std::ranges::find_if(entries, [&name](const FileList::Entry& entry) {
        const QString whole = displayText(entry.name);
        return whole == name || whole.section(u'.', 0, -2) == name;
    });
    if (found == entries.end()) return {};
    const int index = static_cast<int>(found - entries.begin());
    if (const int pages = index / list.cellsPerPage() - list.currentPage) turnPage(pages);
    return cellAt(index % list.cellsPerPage());
}

int FileGrid::indexAt(QPoint point) const {
    const QRect room = contentsRect();
    const int column = std::clamp((point.x() - room.x()) * columns / room.width(), 0, columns - 1);
    const int row = std::clamp((point.y() - room.y()) * rows / room.height(), 0, rows - 1);
    const int index = list.firstOfPage(list.currentPage) + row * columns + column;
    return index < static_cast<int>(list.entries().size()) ? index : -1;
}

void FileGrid::paintEvent(QPaintEvent* event) {
    QFrame::paintEvent(event);
    QPainter painter(this);
    painter.setClipRect(contentsRect());
    if (list.entries().empty()) {
        painter.setPen(palette().color(QPalette::PlaceholderText));
        painter.drawText(contentsRect(), Qt::AlignCenter, QStringLiteral("There is nothing to show here."));
        return;
    }
    painter.translate(slide);
    drawPage(painter, list.currentPage);
    if (slide.isNull()) return;
    // The page that comes in from the side which the finger leaves.
    const int direction = slide.x() + slide.y() > 0 ? -1 : 1;
    painter.translate(slide.x() ? direction * width() : 0, slide.y() ? direction * height() : 0);
    drawPage(painter, list.pageBeside(direction));
}

void FileGrid::drawPage(QPainter& painter, int page) {
    const int first = list.firstOfPage(page);
    const int end = std::min(first + list.cellsPerPage(), static_cast<int>(list.entries().size()));
    for (int index = first; index < end; ++index)
        drawCell(painter, cellAt(index - first), index);
}

void FileGrid::drawCell(QPainter& painter, const QRect& cell, int index) {
    const QRect box = cell.adjusted(3, 3, -3, -3);
    if (list.isSelected(index) || index == hovered) {
        QColor ground = palette().color(QPalette::Highlight);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(list.isSelected(index) ? QPen(ground, 3) : QPen(Qt::NoPen));
        ground.setAlphaF(list.isSelected(index) ? 0.14F : 0.07F);
        painter.setBrush(ground);
        painter.drawRoundedRect(box, 8, 8);
    }
    const QSize captionRoom(box.width() - gap, captionHeight);
    const FittedText& caption = captionOf(index, captionRoom);
    const QPixmap& picture = pictureOf(index);
    const int top = box.center().y() - (pictureSize.height() + captionHeight) / 2;
    const QRect pictureRoom(box.left(), top, box.width(), pictureSize.height());
    const QSize size = picture.deviceIndependentSize().toSize();
    // Thumbnails are white where nothing is drawn: the selection has to show through.
    painter.setCompositionMode(QPainter::CompositionMode_Multiply);
    painter.drawPixmap(QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter, size, pictureRoom).topLeft(),
                       picture);
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter.setFont(caption.font);
    painter.setPen(palette().color(QPalette::Text));
    painter.drawText(QRect(QPoint(box.left() + gap / 2, pictureRoom.bottom()), captionRoom),
                     Qt::AlignHCenter | Qt::AlignTop, caption.text);
}

const FittedText& FileGrid::captionOf(int index, const QSize& room) {
    const auto known = captions.constFind(index);
    if (known != captions.constEnd()) return *known;
    const QString name = displayText(list.entries()[index].name);
    FittedText caption = fitText(withBreaks(name, fontMetrics(), room.width()), font(), room);
    // What is too long loses its middle: often it is the end that tells files apart.
    const QFontMetrics metrics(caption.font);
    for (int width = 2 * room.width(); caption.isShortened && width > room.width(); width -= gap) {
        const QString shorter = metrics.elidedText(name, Qt::ElideMiddle, width);
        caption = fitText(withBreaks(shorter, metrics, room.width()), caption.font, room);
    }
    return *captions.insert(index, caption);
}

const QPixmap& FileGrid::pictureOf(int index) {
    const auto known = pictures.constFind(index);
    return known != pictures.constEnd() ? *known : *pictures.insert(index, loadPicture(index));
}

QPixmap FileGrid::loadPicture(int index) const {
    const std::string file = list.thumbnailOf(index);
    QImage image;
    if (!file.empty()) image = QImage(platform::realPath(file)).convertToFormat(QImage::Format_RGB32);
    if (isBlank(image)) return iconOf(index);
    return onScreen(
        image.scaled(pictureSize * devicePixelRatioF(), Qt::KeepAspectRatio, Qt::SmoothTransformation));
}

QPixmap FileGrid::iconOf(int index) const {
    return (list.isFile(index) ? filePicture : folderPicture).pixmap(iconSize, devicePixelRatioF());
}

QPixmap FileGrid::onScreen(const QImage& image) const {
    QPixmap picture = QPixmap::fromImage(image);
    picture.setDevicePixelRatio(devicePixelRatioF());
    return picture;
}

// Fingers

void FileGrid::mousePressEvent(QMouseEvent* event) {
    pressedAt = event->pos();
    isDragging = false;
    // A page that is still on its way to its place must not slip from under the finger.
    settling.stop();
    slide = {};
    update();
}

void FileGrid::mouseDoubleClickEvent(QMouseEvent* event) {
    mousePressEvent(event);
}

void FileGrid::mouseMoveEvent(QMouseEvent* event) {
    if (event->buttons() == Qt::NoButton) return hover(indexAt(event->pos()));
    const QPoint way = event->pos() - pressedAt;
    if (way.manhattanLength() > dragDistance) isDragging = true;
    if (!isDragging || list.pageCount() == 1) return;
    const bool isAcross = std::abs(way.x()) > std::abs(way.y());
    slide = isAcross ? QPoint(way.x(), 0) : QPoint(0, way.y());
    update();
}

void FileGrid::mouseReleaseEvent(QMouseEvent* event) {
    if (isDragging) {
        letGo();
    } else if (const int index = indexAt(event->pos()); index >= 0) {
        tap(index, event->timestamp());
    }
}

void FileGrid::letGo() {
    isDragging = false;
    const int way = slide.x() + slide.y();
    if (std::abs(way) >= flickDistance) {
        const int direction = way > 0 ? -1 : 1;
        turnPage(direction);
        // The new page goes on from where the finger left it.
        slide += QPoint(slide.x() ? direction * width() : 0, slide.y() ? direction * height() : 0);
    }
    settling.start(frameTime);
}

void FileGrid::tap(int index, quint64 time) {
    const auto pause = static_cast<qint64>(time - std::exchange(tappedAt, time));
    const bool isSecond = index == tappedLast && pause <= QApplication::doubleClickInterval();
    tappedLast = isSecond ? -1 : index;
    if (isSecond) {
        Q_EMIT doubleTapped(index);
    } else if (list.isFile(index)) {
        list.toggle(index);
        update();
        Q_EMIT tapped(index);
    } else {
        Q_EMIT folderTapped();
    }
}

void FileGrid::hover(int index) {
    if (index == hovered) return;
    hovered = index;
    update();
}

void FileGrid::leaveEvent(QEvent*) {
    hover(-1);
}

void FileGrid::wheelEvent(QWheelEvent* event) {
    // A touch pad sends small parts of a notch, and each must not turn a page.
    wheelTurn += event->angleDelta().y();
    if (std::abs(wheelTurn) >= QWheelEvent::DefaultDeltasPerStep)
        turnPage(std::exchange(wheelTurn, 0) > 0 ? -1 : 1);
    event->accept();
}

// Pictures

void FileGrid::drawPictures() {
    std::deque<PictureMaker::Job> patterns;
    const int first = list.firstOfPage(list.currentPage);
    const int end = std::min(first + list.cellsPerPage(), static_cast<int>(list.entries().size()));
    for (int index = first; index < end; ++index)
        if (list.isPattern(index) && !drawn.contains(index))
            patterns.push_back({index, list.pathOf(index), list.thumbnailOf(index).empty()});
    maker.draw(std::move(patterns), numbers::toInt32(pictureSize.height() * devicePixelRatioF()));
}
