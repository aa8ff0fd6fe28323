/*
 * Blocks a window with a dimmed sheet that carries a large Stop, for as long as a StopCover lives.
 * The sheet is a child of that window and can go with it, so the cover holds it through a
 * QPointer. Button, keys and closing the window all end in Sheet::stop(), which sets a flag for
 * callers who poll and then calls the handler.
 */
#include "ui/StopCover.h"

#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/Form.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/returnKey.h"
#include "ui/secondTap.h"
#include "ui/touchStyle.h"
#include "ui/Veil.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QVBoxLayout>

#include <ranges>
#include <utility>

namespace {

constexpr const char* inSight = "staysInSight";

QWidget* windowInFront() {
    // A modal dialog blocks input to the windows behind it, so the cover has to lie over the
    // dialog.
    if (QWidget* const dialog = QApplication::activeModalWidget()) return dialog;
    auto visible = std::views::reverse(Form::loadedForms()) | std::views::filter(&Form::isVisible);
    return visible.empty() ? nullptr : visible.front();
}

}  // namespace

class StopCover::Sheet : public Veil {
  public:
    Sheet(QWidget& window, std::function<void()> handler) : Veil(window), onStop(std::move(handler)) {
        setObjectName(QStringLiteral("stopCover"));
        // Veil lets touches through; this sheet has to catch them.
        setAttribute(Qt::WA_TransparentForMouseEvents, false);
        lblWhat->setAlignment(Qt::AlignCenter);
        lblWhat->setWordWrap(true);
        setLook(lblWhat, "heading");
        auto* btnStop = new PictureButton("Stop");
        ImageLoader::loadPic(*btnStop, R"(TavroLevel1\stop)");
        btnStop->setIconSize({64, 64});
        btnStop->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
        setLook(btnStop, "stop");
        connect(btnStop, &PictureButton::pressed, this, &Sheet::stop);
        setLook(card, "side panel");
        auto* column = new QVBoxLayout(card);
        column->setSpacing(16);
        column->addWidget(lblWhat);
        column->addWidget(btnStop, 1);
        // An open popup grabs mouse and keys, so Stop could not be reached past it.
        if (QWidget* const popup = QApplication::activePopupWidget()) popup->close();
        qApp->installEventFilter(this);
        show();
    }

    void stop() {
        wasStopped = true;
        // Runs a copy: the handler may destroy the StopCover, which empties onStop while the call
        // is still going on.
        if (const auto handler = onStop) handler();
    }

    QFrame* card = new QFrame(this);
    QLabel* lblWhat = new QLabel;
    std::function<void()> onStop;
    bool wasStopped = false;
    bool wasToClose = false;

  private:
    void resizeEvent(QResizeEvent*) override {
        const int side = DesignFrame::panelWidth(width());
        // With a panel width of 300, a window 1000 wide gets the card from x = 700 to its right
        // edge; one narrower than 600 is filled by it.
        card->setGeometry(rect().adjusted(width() < 2 * side ? 0 : width() - side, 0, 0, 0));
    }

    QRegion dimmed() const override {
        QRegion region = rect();
        for (const QWidget* part : window()->findChildren<QWidget*>()) {
            if (part->isVisible() && part->property(inSight).toBool())
                region -= QRect(part->mapTo(window(), QPoint()), part->size());
        }
        return region;
    }

    /// Fingers end on the sheet by themselves; keys and the window's frame would pass it.
    bool eventFilter(QObject* receiver, QEvent* event) override {
        const bool isOurs = receiver->isWidgetType() && static_cast<QWidget*>(receiver)->window() == window();
        // The filter sits on the whole application, so events of other windows, such as messages,
        // must be let through here.
        if (!isOurs || !isVisible()) return false;
        switch (event->type()) {
            case QEvent::KeyPress: {
                const auto& key = *static_cast<QKeyEvent*>(event);
                if (isReturnKey(key) || key.key() == Qt::Key_Escape || key.key() == Qt::Key_Space) stop();
                return true;
            }
            case QEvent::ShortcutOverride:
                // Once accepted, the key arrives as a plain KeyPress, which the case above
                // swallows, instead of setting off a shortcut.
                event->accept();
                return true;
            case QEvent::Close:
                if (receiver != window()) return false;
                // Keeps the window open; the caller learns of the wish through wasToClose().
                event->ignore();
                wasToClose = true;
                stop();
                return true;
            default:
                return Veil::eventFilter(receiver, event);
        }
    }
};

StopCover::StopCover(std::string_view whatHappens, std::function<void()> onStop)
    : StopCover(windowInFront(), whatHappens, std::move(onStop)) {}

StopCover::StopCover(QWidget* window, std::string_view whatHappens, std::function<void()> onStop)
    : sheet(window ? new Sheet(*window->window(), std::move(onStop)) : nullptr), hasWindow(window) {
    say(whatHappens);
}

StopCover::~StopCover() {
    if (!sheet) return;
    // Who hits Stop twice must not start the next move with what lies under it.
    secondTap::noteChange();
    // The sheet lives on until the event loop deletes it, and what the handler refers to may be
    // gone by then.
    static_cast<Sheet*>(sheet.data())->onStop = {};
    sheet->hide();
    sheet->deleteLater();  // this may be happening in Stop's own handler
}

void StopCover::say(std::string_view whatHappens) {
    if (sheet) static_cast<Sheet*>(sheet.data())->lblWhat->setText(displayText(whatHappens));
}

bool StopCover::wasStopped() const {
    // Without a sheet, the work counts as stopped if there once was a window, but not if there
    // never was one.
    if (!sheet) return hasWindow;
    return static_cast<Sheet*>(sheet.data())->wasStopped;
}

bool StopCover::wasToClose() const {
    return sheet && static_cast<Sheet*>(sheet.data())->wasToClose;
}

void StopCover::keepInSight(QWidget& drawing) {
    drawing.setProperty(inSight, true);
}
