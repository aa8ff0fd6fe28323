/*
 * Shows the status texts of the start, but becomes visible only with the first text that arrives
 * 500 milliseconds or more after construction, so a quick start shows no window.
 */
#include "shell/frmSplash.h"

#include "core/asking/progressTexts.h"
#include "platform/clock.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QCoreApplication>
#include <QLabel>
#include <QVBoxLayout>

frmSplash::frmSplash() : Form("frmSplash"), lblStatus(new QLabel), startTime(platform::now()) {
    setWindowFlags(Qt::SplashScreen);
    auto* title = new QLabel(displayText("Morvane"));
    setLook(title, "title");
    setLook(lblStatus, "hint");
    lblStatus->setMinimumWidth(400);
    setMinimumHeight(320);  // for the Stop of the calibration move
    auto* page = new QVBoxLayout(this);
    page->setContentsMargins(48, 40, 48, 40);
    page->addWidget(title);
    page->addWidget(lblStatus);
    progressTexts::state.splash = [this](std::string_view text) { showStatus(text); };
}

frmSplash::~frmSplash() {
    // The stored function captures this, so it must not outlive the window.
    progressTexts::state.splash = {};
}

void frmSplash::showStatus(std::string_view text) {
    constexpr qint64 patience = 500;  // milliseconds
    lblStatus->setText(displayText(text));
    if (platform::now() - startTime < patience) return;
    show();
    // Lets the window paint although the start has not returned to the event loop; clicks and keys
    // stay queued.
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
}
