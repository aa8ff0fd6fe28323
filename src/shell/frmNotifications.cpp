/*
 * Builds a dialog around a list of tagged texts and shows one entry at a time. The constructor
 * lays out the widgets, shows entry 0, clears the mark for new notices and then starts a lookup,
 * whose answer may replace the list. Each change of the display goes through showNotice, which
 * also stores the link that the link button opens later. The two step buttons move by one from the
 * current entry, and showNotice enables them just where a neighbour exists.
 */
#include "shell/frmNotifications.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "online/analytics/Analytics.h"
#include "online/updates/notifications.h"
#include "online/updates/screen/frmPatternDownloader.h"
#include "platform/processes.h"
#include "platform/webAddress.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QPointer>
#include <QScrollArea>
#include <QVBoxLayout>

namespace {

/// A notice's link can lead to the downloader in place of a web page.
bool opensDownloader(std::string_view link) {
    return text::equalIgnoringCase(link, "DOWNLOADPATTERNS");
}

}  // namespace

frmNotifications::frmNotifications()
    : Form("frmNotifications", "Notifications"),
      notices(Utils::getNotices()),
      lblTitle(new QLabel),
      lblMessage1(new QLabel),
      lblCount(new QLabel) {
    setLook(lblTitle, "heading");
    for (QLabel* label : {lblTitle, lblMessage1}) {
        label->setTextFormat(Qt::PlainText);
        label->setWordWrap(true);
    }
    lblMessage1->setAlignment(Qt::AlignTop);
    auto* message = new QScrollArea;  // a notice can be longer than the screen
    message->setFrameShape(QFrame::NoFrame);
    message->setWidgetResizable(true);
    message->setWidget(lblMessage1);
    message->setMinimumSize(560, 240);
    setLook(lblCount, "hint");
    setLook(lblLink, "plain");
    // The pictures show the way: newer notices lie to the left.
    ImageLoader::loadPic(*btnPrev, R"(borders\next-small)", true, true);
    ImageLoader::loadPic(*btnNext, R"(borders\prev-small)", true, true);
    for (PictureButton* button : {btnPrev, btnNext})
        button->setFixedHeight(flatButton);

    auto* buttons = new QHBoxLayout;
    buttons->addWidget(btnNext);
    buttons->addWidget(lblCount);
    buttons->addWidget(btnPrev);
    buttons->addLayout(answerRow({btnClose}), 1);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblTitle);
    page->addWidget(message, 1);
    page->addWidget(lblLink, 0, Qt::AlignLeft);
    page->addLayout(buttons);

    Analytics::add("NOTIFICATIONS:formOpened");
    showNotice(0);
    Utils::clearNewNotification();
    // What has come since the start appears unless the user is reading on already.
    Utils::lookForNotifications([self = QPointer(this)] {
        // The answer can come after the form is gone: the QPointer is then null, and isLoaded
        // covers a form that is closed but not yet deleted. Away from entry 0 the list must stay
        // as it is, because the same index could mean another notice in the new one.
        if (!self || !self->isLoaded() || self->current != 0) return;
        self->notices = Utils::getNotices();
        self->showNotice(0);
        Utils::clearNewNotification();
    });
    // Next lowers the index and Prev raises it, since the list begins with the newest notice.
    connect(btnNext, &PictureButton::clicked, this, [this] { showNotice(current - 1); });
    connect(btnPrev, &PictureButton::clicked, this, [this] { showNotice(current + 1); });
    connect(lblLink, &PictureButton::clicked, this, [this] {
        opensDownloader(link) ? frmPatternDownloader().showModal() : void(platform::openLink(link));
    });
    connect(btnClose, &PictureButton::clicked, this, &frmNotifications::unload);
}

// The index is not checked here: it must be 0 for an empty list and otherwise below the number of
// notices.
void frmNotifications::showNotice(int index) {
    current = index;
    const int count = static_cast<int>(notices.size());
    const std::string notice = count == 0 ? std::string() : notices[static_cast<std::size_t>(index)];
    const auto field = [&](std::string_view name) { return xmiUtils::getTag(notice, name); };
    const std::string title = field("TITLE");
    lblTitle->setText(displayText(title));
    lblTitle->setVisible(!title.empty());
    lblMessage1->setText(
        displayText(count == 0 ? "There are currently no notifications." : field("MESSAGE")));
    link = field("LINK");
    const std::string caption = field("LINKCAPTION");
    const bool isDownloader = opensDownloader(link);
    // The notice's own caption wins, then the fixed words for the downloader, then the bare link.
    lblLink->setText(displayText(!caption.empty() ? caption : isDownloader ? "Download Patterns" : link));
    // A link that is neither the downloader's word nor a web address keeps the button hidden, so
    // such text is not opened.
    lblLink->setVisible(isDownloader || platform::webAddress(link).has_value());
    lblCount->setText(displayText(numbers::toText(index + 1) + "/" + numbers::toText(count)));
    lblCount->setVisible(count != 0);
    // This keeps the steps within the list. Of three notices, index 0 shows "1/3" with only Prev
    // enabled, and index 2 shows "3/3" with only Next. With none, both are off.
    btnNext->setEnabled(index > 0);
    btnPrev->setEnabled(index + 1 < count);
}
