/*
 * Builds the parts that dialogs share: the page with its margins, a title above it and the row of
 * answers. The title goes into the page's layout, so showDialogTitle() does nothing before the
 * window has one.
 */
#include "ui/dialogLayout.h"

#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

#include <algorithm>

namespace {

constexpr const char* untitled = "needsNoTitle";

// A label also counts as the title if it is a heading with which the caption begins, such as
// "Thread" in a window called "Thread colours".
bool hasTitle(const QWidget& window) {
    return std::ranges::any_of(window.findChildren<QLabel*>(), [&window](const QLabel* label) {
        // Each caption starts with the empty string, so an empty heading would otherwise pass for
        // the title.
        if (label->text().isEmpty()) return false;
        const QString look = label->property("look").toString();
        return look == u"title" || label->text() == window.windowTitle() ||
               (look == u"heading" && window.windowTitle().startsWith(label->text()));
    });
}

}  // namespace

QVBoxLayout* dialogPage(QWidget& window, int spacing) {
    auto* page = new QVBoxLayout(&window);
    page->setContentsMargins(32, 24, 32, 24);
    page->setSpacing(spacing);
    return page;
}

void showDialogTitle(QWidget& window) {
    QLayout* const page = window.layout();
    if (!page || window.windowTitle().isEmpty() || window.property(untitled).toBool() || hasTitle(window))
        return;
    auto* title = new FittedLabel("title");
    title->setText(window.windowTitle());
    QObject::connect(&window, &QWidget::windowTitleChanged, title, &QLabel::setText);
    auto* head = new QWidget;
    auto* row = new QHBoxLayout(head);
    const QMargins margins = page->contentsMargins();
    // The layout's own margins do not apply to its menu bar, so the side margins are repeated to
    // line the title up with the controls.
    row->setContentsMargins(margins.left(), 16, margins.right(), 0);
    row->addWidget(title);
    // Above a layout of any kind.
    page->setMenuBar(head);
    page->setContentsMargins(margins.left(), 16, margins.right(), margins.bottom());
}

void needsNoTitle(QWidget& window) {
    window.setProperty(untitled, true);
}

QLayout* answerRow(std::initializer_list<PictureButton*> buttons) {
    auto* row = new QHBoxLayout;
    row->setSpacing(16);
    row->addStretch();
    for (PictureButton* button : buttons) {
        // The caption names the picture, so it must be set before: "OK" asks for MsgBoxImages\OK.
        ImageLoader::loadPic(*button, R"(MsgBoxImages\)" + storedText(button->text()));
        button->setFixedHeight(flatButton);
        if (button->text() == u"OK" || button->text() == u"Done") setLook(button, "primary");
        row->addWidget(button);
    }
    return row;
}
