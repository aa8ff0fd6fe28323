#include "ui/dialogLayout.h"

#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"

#include <QVBoxLayout>

QVBoxLayout* dialogPage(QWidget& window, int spacing) {
    auto* page = new QVBoxLayout(&window);
    page->setContentsMargins(32, 24, 32, 24);
    page->setSpacing(spacing);
    return page;
}

QLayout* answerRow(std::initializer_list<PictureButton*> buttons) {
    auto* row = new QHBoxLayout;
    row->setSpacing(16);
    row->addStretch();
    for (PictureButton* button : buttons) {
        ImageLoader::loadPic(*button, R"(MsgBoxImages\)" + storedText(button->text()));
        button->setFixedHeight(flatButton);
        row->addWidget(button);
    }
    return row;
}
