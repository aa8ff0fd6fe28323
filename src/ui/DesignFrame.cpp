/*
 * Builds the whole frame once, in the constructor: the bar across the top, the stage below it on
 * the left and the panel on the right. The buttons of the fixed actions are all made then, but
 * hidden, and on() shows one by giving it a handler. A click looks its handler up in an array at
 * that moment, so handlers can change without new connections. The drawing and the first step
 * share one grid cell, and setEmpty() decides which of them is seen.
 */
#include "ui/DesignFrame.h"

#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/Form.h"
#include "ui/ImageLoader.h"
#include "ui/panel/Panel.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"
#include "ui/touchStyle.h"
#include "ui/zoom/ZoomView.h"

#include <QBoxLayout>
#include <QGridLayout>
#include <QLabel>
#include <QScreen>

#include <algorithm>
#include <utility>

namespace {

constexpr int barButton = 72;
constexpr int hintHeight = 56;
constexpr int sewHeight = 64;

// The height is fixed but the width is only a minimum, so a long caption can widen the button.
void fitIntoBar(PictureButton& button) {
    setLook(&button, "tool");
    button.setFixedHeight(barButton);
    button.setMinimumWidth(barButton);
}

/// Nothing else moves when it comes or goes.
void hideInItsPlace(QWidget& control) {
    // sizePolicy() returns a copy, so the change counts only once it is set again.
    QSizePolicy policy = control.sizePolicy();
    policy.setRetainSizeWhenHidden(true);
    control.setSizePolicy(policy);
    control.hide();
}

QFrame* makeFrame(const char* look) {
    auto* frame = new QFrame;
    setLook(frame, look);
    return frame;
}

}  // namespace

// The parts are made before the title and the "Back" handler are set, because those use the label
// and the button that makeBar() creates.
DesignFrame::DesignFrame(Form& screen, std::string_view title) : QWidget(&screen) {
    auto* whole = new QVBoxLayout(&screen);
    whole->setContentsMargins(0, 0, 0, 0);
    whole->addWidget(this);
    screen.setWindowState(Qt::WindowFullScreen);

    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(0);
    grid->addWidget(makeBar(), 0, 0, 1, 2);
    grid->addLayout(makeStage(), 1, 0);
    grid->addWidget(makePanel(), 1, 1);
    // Row 1 and column 0 take all spare room, so the bar keeps its height and the panel its fixed
    // width.
    grid->setRowStretch(1, 1);
    grid->setColumnStretch(0, 1);
    setTitle(title);
    on(back, [&screen] { screen.close(); });
}

PictureButton* DesignFrame::makeButton(Action action, std::string_view caption, std::string_view picture) {
    auto* made = new PictureButton(caption, this);
    ImageLoader::loadPic(*made, picture);
    // A copy, since a handler may put another in its place.
    connect(made, &PictureButton::clicked, this, [this, action] {
        // An action without a handler ignores the click.
        if (const Handler handler = handlers.at(action)) handler();
    });
    return buttons.at(action) = made;
}

QWidget* DesignFrame::makeBar() {
    QFrame* const bar = makeFrame("top bar");
    auto* row = new QHBoxLayout(bar);
    row->setContentsMargins(8, 4, 8, 4);
    row->setSpacing(0);
    const auto add = [&](Action action, std::string_view caption, std::string_view picture) {
        PictureButton* const made = makeButton(action, caption, picture);
        fitIntoBar(*made);
        row->addWidget(made);
        // The gap stays, so "Undo" stands in the same place whether "Open" is shown or not.
        hideInItsPlace(*made);
    };
    add(back, "Back", "toolbar-back");

    lblTitle = new FittedLabel("screen title");
    lblSubtitle = new FittedLabel("hint");
    auto* titles = new QVBoxLayout;
    titles->setContentsMargins(16, 0, 16, 0);
    titles->addStretch();
    titles->addWidget(lblTitle);
    titles->addWidget(lblSubtitle);
    titles->addStretch();
    row->addLayout(titles, 1);
    // Hidden without keeping its place, so that the title alone is centred between the two
    // stretches.
    lblSubtitle->hide();

    // Empty until addAction() fills it. The titles have the stretch, so new buttons take their
    // room from them.
    ownActions = new QHBoxLayout;
    row->addLayout(ownActions);
    row->addSpacing(24);
    add(open, "Open", "open");
    add(save, "Save", "toolbar-save");
    row->addSpacing(16);
    add(undo, "Undo", "toolbar-undo");
    add(redo, "Redo", "toolbar-redo");
    row->addSpacing(16);
    add(help, "Help", "toolbar-help");
    return bar;
}

QLayout* DesignFrame::makeStage() {
    lblHint = new FittedLabel("next step");
    lblHint->setObjectName(QStringLiteral("lblHint"));
    lblHint->setFixedHeight(hintHeight);
    lblReadout = new QLabel;
    setLook(lblReadout, "hint");
    // setDrawing() appends the zoom bar to this row, to the right of the readout.
    hintRow = new QHBoxLayout;
    hintRow->setContentsMargins(8, 0, 0, 0);
    hintRow->setSpacing(16);
    hintRow->addWidget(lblHint, 1);
    hintRow->addWidget(lblReadout);

    lblFirstStep = new QLabel;
    lblFirstStep->setAlignment(Qt::AlignCenter);
    lblFirstStep->setWordWrap(true);
    setLook(lblFirstStep, "first step");
    btnFirstStep = new PictureButton;
    btnFirstStep->setMinimumSize(240, 144);
    setLook(btnFirstStep, "card");
    connect(btnFirstStep, &PictureButton::clicked, this, [this] {
        // Called through a copy, because the handler may itself call setFirstStep() and replace
        // the function that is running.
        if (const Handler handler = firstStep) handler();
    });
    fraFirstStep = makeFrame("empty");
    auto* middle = new QVBoxLayout(fraFirstStep);
    middle->setContentsMargins(96, 16, 96, 16);
    middle->setSpacing(24);
    middle->addStretch();
    middle->addWidget(lblFirstStep);
    middle->addWidget(btnFirstStep, 0, Qt::AlignHCenter);
    middle->addStretch();

    // The drawing keeps its size while it is hidden, so that it can be drawn before it is shown.
    fraDrawing = new QWidget;
    StopCover::keepInSight(*fraDrawing);
    (new QVBoxLayout(fraDrawing))->setContentsMargins(0, 0, 0, 0);
    auto* stage = new QGridLayout;
    stage->setContentsMargins(8, 0, 8, 8);
    stage->addLayout(hintRow, 0, 0);
    stage->addWidget(fraDrawing, 1, 0);
    // In the same cell as the drawing, so the two would overlap if both were shown.
    stage->addWidget(fraFirstStep, 1, 0);
    stage->setRowStretch(1, 1);
    fraFirstStep->hide();
    return stage;
}

QWidget* DesignFrame::makePanel() {
    fraPanel = makeFrame("side panel");
    // A first value from the monitor's width, as the frame has not been laid out yet;
    // resizeEvent() then goes by the real width.
    fraPanel->setFixedWidth(panelWidth(screen()->size().width()));
    fraPages = new PanelPages;
    fraFoot = new Panel;
    PictureButton* const btnSew = makeButton(sew, "Sew", R"(TsImages\sew)");
    setLook(btnSew, "primary large");
    btnSew->setFixedHeight(sewHeight);

    auto* below = new QVBoxLayout;
    below->setContentsMargins(16, 0, 16, 16);
    below->setSpacing(8);
    below->addWidget(fraFoot);
    below->addWidget(btnSew);
    auto* column = new QVBoxLayout(fraPanel);
    column->setContentsMargins(0, 0, 0, 0);
    column->addWidget(fraPages, 1);
    column->addLayout(below);
    // Unlike the buttons of the bar it keeps no place, so without "Sew" the pages get its height.
    btnSew->hide();
    return fraPanel;
}

void DesignFrame::setTitle(std::string_view title) {
    lblTitle->setText(displayText(title));
    // The window takes the first title it gets and keeps it; later calls change only the label.
    if (window()->windowTitle().isEmpty()) window()->setWindowTitle(lblTitle->text());
}

void DesignFrame::setSubtitle(std::string_view subtitle) {
    lblSubtitle->setText(displayText(subtitle));
    lblSubtitle->setHidden(subtitle.empty());
}

PictureButton* DesignFrame::on(Action action, Handler handler) {
    // An empty handler hides the button again. This is tested before the move, after which the
    // handler's content is no longer certain.
    button(action)->setVisible(handler != nullptr);
    handlers.at(action) = std::move(handler);
    return button(action);
}

// Uses the button and the handler slot of "Sew", so a later on(sew, ...) replaces this handler but
// leaves the new word and picture.
PictureButton* DesignFrame::onAnswer(Handler handler, std::string_view caption) {
    button(sew)->setText(displayText(caption));
    ImageLoader::loadPic(*button(sew), R"(MsgBoxImages\OK)");
    return on(sew, std::move(handler));
}

// Changes only the look; the handler of "Back" stays.
void DesignFrame::showBackAsCancel() {
    button(back)->setText(displayText("Cancel"));
    ImageLoader::loadPic(*button(back), R"(MsgBoxImages\Cancel)");
}

PictureButton* DesignFrame::addAction(std::string_view caption, std::string_view picture, Handler handler) {
    auto* made = new PictureButton(caption);
    ImageLoader::loadPic(*made, picture);
    fitIntoBar(*made);
    // Connected directly, not through the handlers array, so another connection to this button
    // would add to this one instead of replacing it. An empty function is left out because calling
    // it would throw.
    if (handler) connect(made, &PictureButton::clicked, this, std::move(handler));
    ownActions->addWidget(made);
    return made;
}

void DesignFrame::setDrawing(QWidget* drawing) {
    // The layout makes the drawing a child of fraDrawing, which then owns it.
    fraDrawing->layout()->addWidget(drawing);
}

void DesignFrame::setDrawing(ZoomView* view) {
    // The cast picks the other overload; without it this function would call itself without end.
    setDrawing(static_cast<QWidget*>(view));
    zoomBar = view->zoomBar();
    hintRow->addWidget(zoomBar);
    // setEmpty() may have run before there was a zoom bar, so its state is caught up with here.
    zoomBar->setVisible(fraFirstStep->isHidden());
}

void DesignFrame::setHint(std::string_view sentence) {
    lblHint->setText(displayText(sentence));
    // The look is set only when it differs, so a run of hints changes nothing but the text.
    if (lblHint->property("look").toString() != u"next step") setLook(lblHint, "next step");
}

void DesignFrame::setWarning(std::string_view sentence) {
    lblHint->setText(displayText(sentence));
    if (lblHint->property("look").toString() != u"alert") setLook(lblHint, "alert");
}

void DesignFrame::setReadout(std::string_view figures) {
    lblReadout->setText(displayText(figures));
}

void DesignFrame::setFirstStep(std::string_view sentence, std::string_view caption, std::string_view picture,
                               Handler handler) {
    lblFirstStep->setText(displayText(sentence));
    btnFirstStep->setText(displayText(caption));
    ImageLoader::loadPic(*btnFirstStep, picture);
    // The sentence can stand alone; this does not show or hide the first step as a whole, which is
    // up to setEmpty().
    btnFirstStep->setHidden(caption.empty());
    firstStep = std::move(handler);
}

void DesignFrame::setEmpty(bool isEmpty) {
    // isHidden() also answers correctly before the window is shown, when isVisible() would still
    // be false. A repeated call ends here, so it does not undo what a screen has done to "Sew" in
    // the meantime.
    if (isEmpty == !fraFirstStep->isHidden()) return;
    if (isEmpty) {
        hideInItsPlace(*fraDrawing);
    } else {
        fraDrawing->show();
    }
    fraFirstStep->setVisible(isEmpty);
    if (zoomBar) zoomBar->setHidden(isEmpty);
    // Leaving the empty state enables "Sew", even if the screen had disabled it for a reason of
    // its own.
    button(sew)->setDisabled(isEmpty);
}

Panel* DesignFrame::addPage(std::string_view caption, std::string_view picture) {
    return fraPages->add(caption, picture);
}

int DesignFrame::panelWidth(int windowWidth) {
    // Where it is less high than these 1280 x 800, a scroll bar takes its part, too.
    constexpr int smallest = 1280, narrowest = 368, widest = 448;
    // A third of the width beyond 1280 goes to the panel: 1400 gives 368 + 40 = 408. From 1520 on
    // it stays at 448, and below 1280 at 368.
    return std::clamp(narrowest + (windowWidth - smallest) / 3, narrowest, widest);
}

void DesignFrame::resizeEvent(QResizeEvent*) {
    fraPanel->setFixedWidth(panelWidth(width()));
}
