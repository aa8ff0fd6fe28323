#include "online/updates/frmFileDownload.h"

#include "core/asking/errorBox.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/http.h"
#include "platform/paths.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QFileInfo>
#include <QFormLayout>
#include <QProgressBar>
#include <QScopeGuard>

namespace {

constexpr int barSteps = 1000;

/// Some servers send their apology with the status of a success.
bool isErrorPage(const std::string& path) {
    constexpr int largestPage = 10'000;
    return QFileInfo(platform::realPath(path)).size() < largestPage &&
           text::lowerCase(fileManager::readTextFile(path)).find("an error has occurred.") !=
               std::string::npos;
}

void showBytes(QLabel& label, long long bytes) {
    label.setText(bytes < 0 ? QString() : QString::number(bytes));
}

}  // namespace

frmFileDownload::frmFileDownload(std::string downloadSource, std::string downloadTarget)
    : Form("frmFileDownload", "Download"),
      source(std::move(downloadSource)),
      target(std::move(downloadTarget)),
      lblTitle(new QLabel(displayText("Downloading File.."))),
      picProg(new QProgressBar),
      btnCancel(new PictureButton("Cancel")) {
    setLook(lblTitle, "title");
    auto* figures = new QFormLayout;
    const auto addFigure = [figures](std::string_view caption) {
        auto* value = new FittedLabel;
        value->setMinimumWidth(400);
        figures->addRow(displayText(caption), value);
        return value;
    };
    lblFileName = addFigure("File Name:");
    lblSize = addFigure("File Size: ");
    lblTransferred = addFigure("Transferred: ");
    lblRemaining = addFigure("Remaining:");
    lblRate = addFigure("Rate (Mb/s):");
    picProg->setRange(0, barSteps);

    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblTitle);
    page->addLayout(figures);
    page->addWidget(picProg);
    page->addLayout(answerRow({btnCancel}));
    connect(btnCancel, &PictureButton::clicked, this, &frmFileDownload::close);
}

bool frmFileDownload::fetch(const std::string& downloadSource, const std::string& downloadTarget) {
    frmFileDownload window(downloadSource, downloadTarget);
    window.showModal();
    return window.downloadSucceeded;
}

void frmFileDownload::onActivate() {
    if (std::exchange(downloadStarted, true)) return;
    isTransferring = true;
    downloadSucceeded = source.starts_with('#') ? downloadFileList() : downloadFile(source, target);
    isTransferring = false;
    if (downloadSucceeded || wantsToStop) {
        btnCancel->setEnabled(false);
        lblTitle->setText(displayText(downloadSucceeded ? "Transfer Complete" : "Download aborted"));
        if (downloadSucceeded) picProg->setValue(barSteps);
        platform::sleep(600);
    }
    unload();
}

bool frmFileDownload::mayClose(Closer) {
    wantsToStop |= isTransferring;
    return !isTransferring;
}

bool frmFileDownload::downloadFile(const std::string& address, const std::string& path) {
    lblFileName->setText(displayText(fileManager::getUrlFileName(address) + ".."));
    picProg->setValue(0);
    startTime = platform::now();

    // Looked at before it takes the older file's place.
    const std::string arrival = path + ".part";
    const auto tidy = qScopeGuard([&] { platform::removeFile(arrival); });
    constexpr long long largestFile = 1'000'000'000;
    const platform::HttpAnswer answer =
        platform::download({.url = address, .mostBytes = largestFile}, arrival,
                           [this](long long received, long long total) { return goOn(received, total); });
    if (wantsToStop) return false;
    if (!answer.isOk()) return fail(answer.error);
    constexpr int wholeFile = 200;  // other successes bring a piece of it, or nothing
    if (answer.status != wholeFile || isErrorPage(arrival)) {
        lblTitle->setText(displayText("Download Unsuccessful"));
        TsUtilities::tsMessageBox("Error", "The file did not download successfully", "OK");
        return false;
    }
    return platform::moveFile(arrival, path) || fail(platform::fileError());
}

bool frmFileDownload::downloadFileList() {
    const auto addresses = text::split(std::string_view(source).substr(1), ",");
    const auto folders = text::split(target, ",");
    for (std::size_t i = 0; i < addresses.size(); ++i) {
        const std::string name = fileManager::getUrlFileName(addresses[i]);
        const auto path = i < folders.size() ? platform::confinedPath(folders[i], name) : std::nullopt;
        if (!path || name.empty()) return fail("There is no place for '" + name + "'.");
        if (!downloadFile(std::string(addresses[i]), *path)) return false;
    }
    return true;
}

bool frmFileDownload::goOn(long long received, long long total) {
    showBytes(*lblSize, total);
    showBytes(*lblTransferred, received);
    showBytes(*lblRemaining, total - received);
    if (total > 0) picProg->setValue(static_cast<int>(std::min(received, total) * barSteps / total));
    const double seconds = static_cast<double>(platform::now() - startTime) / 1000;
    const double rate = seconds > 0 ? static_cast<double>(received) * 8 / seconds / 1024 / 1024 : 0;
    lblRate->setText(displayText(numbers::toText(numbers::roundTo(rate, 2))));

    if (wantsToStop)
        wantsToStop = TsUtilities::tsMessageBox("", "Do you wish to stop this download?", "Yes,No") == "Yes";
    return !wantsToStop;
}

bool frmFileDownload::fail(const std::string& reason) {
    Utils::showErrorBox("Download", {.number = 0, .description = reason, .source = source});
    wantsToStop = false;
    return false;
}
