#include "help/browser/frmMakeATip.h"

#include "core/program/sysLinks.h"
#include "core/text/text.h"
#include "help/browser/userTips.h"
#include "help/panel/helpControls.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QClipboard>
#include <QGuiApplication>
#include <QLabel>
#include <QLineEdit>
#include <QStackedWidget>
#include <QTextEdit>

using helpControls::button;

namespace {

std::string typedIn(const QLineEdit& field) {
    return storedText(field.text().trimmed());
}

QVBoxLayout* newPage(std::string_view instructions) {
    auto* page = new QVBoxLayout(new QWidget);
    page->setContentsMargins({});
    auto* label = new QLabel(displayText(instructions));
    label->setWordWrap(true);
    setLook(label, "hint");
    page->addWidget(label);
    return page;
}

QLineEdit* addField(QVBoxLayout& page, const std::string& caption) {
    auto* field = new QLineEdit;
    field->setAccessibleName(displayText(caption));
    auto* row = new QHBoxLayout;
    row->addWidget(field);
    row->addWidget(button("Keyboard", {}, [field, caption] {
        const std::string typed = Utils::showKeyboardInput(typedIn(*field), caption);
        if (!typed.empty()) field->setText(displayText(typed));
    }));
    page.addWidget(new QLabel(displayText(caption)));
    page.addLayout(row);
    return field;
}

void addFoot(QVBoxLayout& page, std::initializer_list<PictureButton*> tools,
             std::initializer_list<PictureButton*> answers) {
    auto* row = new QHBoxLayout;
    for (PictureButton* tool : tools)
        row->addWidget(tool);
    row->addLayout(answerRow(answers), 1);
    setLook(*std::rbegin(answers), "primary");
    page.addSpacing(8);
    page.addLayout(row);
}

}  // namespace

frmMakeATip::frmMakeATip()
    : Form("frmMakeATip", "Make A Tip"), lblHeader(new QLabel), pages(new QStackedWidget) {
    setLook(lblHeader, "title");
    for (QWidget* page : {makeTipPage(), makeLinkPage(), makeHelpPage()})
        pages->addWidget(page);
    pages->setMinimumSize(800, 520);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblHeader);
    page->addWidget(pages);
    setLink({});
    turnTo(tipPage);
}

QWidget* frmMakeATip::makeTipPage() {
    QVBoxLayout* const page = newPage(
        "Simply enter the Tip Title and Content, then tap 'Save'.\nTouch on 'Link' to add or change a link "
        "to a website.");
    txtTitle = addField(*page, "Tip Title");
    txtContent = helpControls::typingText();
    auto* row = new QHBoxLayout;
    row->addWidget(txtContent);
    row->addWidget(helpControls::keyboardButton(*txtContent), 0, Qt::AlignTop);
    page->addWidget(new QLabel(displayText("Tip Content")));
    page->addLayout(row, 1);
    lblLink = button({}, {}, [this] { Utils::openWebLink(address()); });
    setLook(lblLink, "plain");
    page->addWidget(lblLink);
    const auto clearAll = [this] {
        txtTitle->clear();
        txtContent->clear();
        setLink({});
    };
    addFoot(*page,
            {button("Link", {}, [this] { turnTo(linkPage); }), button("Clear All", {}, clearAll),
             button("Help", R"(borders\help)", [this] { turnTo(helpPage); })},
            {button("Cancel", {}, [this] { unload(); }), button("Save", {}, [this] { saveTip(); })});
    return page->parentWidget();
}

QWidget* frmMakeATip::makeLinkPage() {
    QVBoxLayout* const page = newPage(
        "Enter the name of the web site.\n\nEnter the website address. You may navigate to the website "
        "('Open "
        "Browser'), copy its address, then paste it ('Paste URL').\n\nTouch 'OK' when finished. \n"
        "(To remove a link, tap 'Clear Link', then 'OK')");
    txtLink = addField(*page, "Website Name (as you want it to appear in the link)");
    txtURL = addField(*page, "Website Address (URL)");
    page->addStretch();
    const std::string site = Defines::getSysLink("OLVENDWEB");
    PictureButton* const btnOpenBrowser = button("Open Browser", {}, [site] { Utils::openWebLink(site); });
    PictureButton* const btnTest = button("Test", {}, [this] { Utils::openWebLink(address()); });
    connect(txtURL, &QLineEdit::textChanged, this,
            [this, btnTest] { btnTest->setDisabled(address().empty()); });
    const auto clearLink = [this] {
        txtLink->clear();
        txtURL->clear();
    };
    const auto accept = [this] {
        setLink(address().empty() ? std::string() : typedIn(*txtLink));
        turnTo(tipPage);
    };
    addFoot(*page,
            {btnOpenBrowser,
             button("Paste URL", {}, [this] { txtURL->setText(QGuiApplication::clipboard()->text()); }),
             btnTest, button("Clear Link", {}, clearLink)},
            {button("OK", {}, accept)});
    btnOpenBrowser->setDisabled(site.empty());
    btnTest->setEnabled(false);
    return page->parentWidget();
}

QWidget* frmMakeATip::makeHelpPage() {
    QVBoxLayout* const page = newPage(
        "Creating your own tips is really easy.\n\nYou simply enter a title and the content of what you want "
        "the tip "
        "to say.\n\nYou may even add a link to a tip-related website, if you have a favorite go-to place on "
        "the "
        "web.\n\nTo retrieve a tip later on, navigate to Help -> Tips, then select which tip you want to "
        "view.");
    page->addStretch();
    addFoot(*page, {}, {button("OK", {}, [this] { turnTo(tipPage); })});
    return page->parentWidget();
}

void frmMakeATip::turnTo(Page page) {
    pages->setCurrentIndex(page);
    lblHeader->setText(displayText(page == linkPage ? "Get Website Link" : "Make A Tip"));
}

void frmMakeATip::setLink(const std::string& name) {
    link = name;
    lblLink->setText(displayText(text::replaceAll(name, "&", "&&")));
    lblLink->setHidden(name.empty());
}

std::string frmMakeATip::address() const {
    const std::string typed = typedIn(*txtURL);
    if (typed.empty() || typed == "x") return {};
    return typed.find("://") == std::string::npos ? "https://" + typed : typed;
}

void frmMakeATip::saveTip() {
    if (userTips::save({typedIn(*txtTitle), helpControls::textOf(*txtContent), link, address()})) unload();
}
