/*
 * Builds the page that greets the quilter: a picture on the left, and beside it the texts, the
 * link to the video course and the button that leads on. Everything is put together once in the
 * constructor, and the page keeps no state. What "Next" does is left to the owner, who connects
 * btnWelcomeNext.
 */
#include "panto/edgeToEdge/screen/WelcomePage.h"

#include "help/tutorials/Tutorial.h"
#include "platform/paths.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QLabel>

namespace {

// The fixed width gives the wrapped text its measure. The label has no parent yet and gets one
// from the layout it is put into.
QLabel* paragraph(std::string_view text, const char* look) {
    auto* label = new QLabel(displayText(text));
    label->setWordWrap(true);
    label->setFixedWidth(520);
    setLook(label, look);
    return label;
}

void addCourseLink(QVBoxLayout& column) {
    const auto link = Tutorial::getSlideLink({.image = {}, .text = {}, .linkKey = "WELCOME", .events = {}});
    // Without a link or an address the page simply has no part about the course, not even the text
    // that speaks of it.
    if (!link || link->address.empty()) return;
    column.addWidget(
        paragraph("Watch our full video tutorial to learn how to master your edge-to-edge process and create "
                  "beautiful quilts. Tap the link below, or scan the code with your phone.",
                  "hint"));
    auto* row = new QHBoxLayout;
    column.addLayout(row);
    const auto add = [&](QPushButton* button) {
        setLook(button, "plain");
        QObject::connect(button, &QPushButton::clicked,
                         [address = link->address] { Utils::openWebLink(address); });
        row->addWidget(button);
    };
    // The code is a second way to the same address and is left out if its picture cannot be
    // loaded. The button with the caption is added in either case.
    if (const QPixmap code(platform::realPath(link->qrPicture)); !code.isNull()) {
        auto* imgWelcomeQRcode = new QPushButton(QIcon(code), {});
        imgWelcomeQRcode->setIconSize({112, 112});
        add(imgWelcomeQRcode);
    }
    add(new PictureButton(link->caption));
}

}  // namespace

WelcomePage::WelcomePage() : btnWelcomeNext(new PictureButton("Next")) {
    auto* imgWelcome = new QLabel;
    ImageLoader::loadPic(*imgWelcome, R"(TavroLevel1\welcomequilt)", 480);
    ImageLoader::loadPic(*btnWelcomeNext, R"(TavroLevel1\next)");
    setLook(btnWelcomeNext, "primary large");
    btnWelcomeNext->setFixedSize(280, 64);

    auto* column = new QVBoxLayout;
    column->setSpacing(24);
    // Together with the stretch at the end, this keeps the column in the middle of the height.
    column->addStretch();
    column->addWidget(paragraph("Welcome to\nEdge-to-Edge!", "title"));
    column->addWidget(
        paragraph("This new product tier was created to enable you to quilt edge-to-edge designs in simple, "
                  "easy steps.",
                  "first step"));
    column->addWidget(paragraph(
        "Load your quilt on the frame and thread the machine. You will choose a design, show the program "
        "where your fabric is, and sew one row after another.",
        "hint"));
    addCourseLink(*column);
    column->addWidget(btnWelcomeNext);
    column->addStretch();

    auto* row = new QHBoxLayout(this);
    row->setSpacing(64);
    row->addStretch();
    row->addWidget(imgWelcome);
    // The column has had no widget until now. By joining the row it hands its labels and buttons
    // to this page, which deletes them along with itself.
    row->addLayout(column);
    row->addStretch();
}
