/*
 * Lays out a page with the content panel on top and a foot row below it. The inner row of added
 * buttons is still empty when the constructor ends, so a subclass fills it and the panel from its
 * own constructor.
 */
#include "service/console/screen/ToolWindow.h"

#include "ui/dialogLayout.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"

#include <QHBoxLayout>

ToolWindow::ToolWindow(std::string_view name, std::string_view caption)
    : Form(name, caption), content(new Panel), buttons(new QHBoxLayout) {
    content->setMinimumSize(1000, 520);
    auto* btnClose = new PictureButton("Close");
    connect(btnClose, &PictureButton::clicked, this, &Form::unload);
    auto* foot = new QHBoxLayout;
    foot->addLayout(buttons);
    // The stretch of 1 gives the spare width to the closing row.
    foot->addLayout(answerRow({btnClose}), 1);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(content, 1);
    page->addLayout(foot);
}

void ToolWindow::addButton(std::string_view caption, std::function<void()> handler) {
    auto* button = new PictureButton(caption);
    button->setFixedHeight(flatButton);
    connect(button, &PictureButton::clicked, this, std::move(handler));
    buttons->addWidget(button);
}
