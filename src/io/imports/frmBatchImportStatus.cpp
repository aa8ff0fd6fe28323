/*
 * Runs a batch of imports in a window and logs it: each file first gets an importing line, which
 * its outcome then replaces. The first activation starts the run, and the loop hands one path
 * after another to BatchImport. A request to close during the run is refused by mayClose, which
 * sets batchStopRequested instead; the loop tests that flag before each file. One button serves
 * throughout, first as Stop and at the end as the OK that closes the window.
 */
#include "io/imports/frmBatchImportStatus.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/fileNames.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "io/imports/batchImport.h"
#include "platform/clock.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/ImageLoader.h"
#include "ui/messages/textFont.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QHBoxLayout>
#include <QPlainTextEdit>
#include <QScreen>

namespace {

// Starts with a blank, as the log lines do.
const std::string stopped = " Batch Import has been STOPPED";

std::string summary(bool hasImported) {
    // The round brackets matter: with braces this would be a string of two characters instead of
    // 68 equal signs.
    const std::string rule(68, '=');
    const std::string ending = rule + "\n Batch Import Process COMPLETE\n" + rule + "\n\n ";
    if (!hasImported) return ending + "No pattern was imported.";
    return ending +
           "Your imported patterns are in the Patterns\\Batch folder.\n"
           " Be sure to Optimize them in Corvanel (Pattern Designer).";
}

std::string splineNote() {
    const std::string rule(68, '-');
    return "\n\n" + rule +
           "\n NOTE: Imported DXF files that contain splines might not import\n"
           " correctly. View the imported files flagged with spline warnings\n"
           " in Corvanel (Pattern Designer), and edit them as necessary.\n" +
           rule;
}

QString logLine(std::string_view name, std::string_view status) {
    constexpr int nameColumn = 50;
    // The name is padded or cut to 50 characters to keep the statuses in one column. A name of 9
    // characters gets 41 blanks, one of 60 loses its last 10; with the blank in front and the
    // three behind, the status follows after 54 characters.
    return u' ' + displayText(name).leftJustified(nameColumn, u' ', true) + QStringLiteral("   ") +
           displayText(status);
}

/// Asked once, before the run. False when the user gives the batch up.
bool settleOverwriting(BatchImport& batch, std::span<const std::string> paths) {
    const int count = batch.countImportedBefore(paths);
    if (count == 0) return true;
    const std::string answer =
        TsUtilities::tsMessageBox("Batch Import",
                                  "The Patterns\\Batch folder already holds " + numbers::toText(count) +
                                      " of these patterns.\r\n\r\nDo you wish to overwrite what is there?",
                                  "Yes,No,Cancel");
    // No goes ahead as well: the patterns that are there are then reported as kept, and the other
    // files are imported. Any other answer gives up the batch.
    if (answer == "Yes") batch.allowOverwriting();
    return answer == "Yes" || answer == "No";
}

}  // namespace

frmBatchImportStatus::frmBatchImportStatus()
    : Form("frmBatchImportStatus", "Batch Import Status"),
      txtStatus(new QPlainTextEdit),
      lblImportingFile(new FittedLabel),
      lblFileNumber(new QLabel(QStringLiteral("0"))),
      lblOfTotal(new QLabel(QStringLiteral("of  0"))),
      btnStop(new PictureButton("Stop")) {
    txtStatus->setReadOnly(true);
    // The log changes twice for each file, and in a read-only box an undo history of that would
    // only take up memory.
    txtStatus->setUndoRedoEnabled(false);
    txtStatus->setFont(textFont(txtStatus->font(), "Courier New", {}));
    // Wrapped lines would break the columns that logLine lays out.
    txtStatus->setLineWrapMode(QPlainTextEdit::NoWrap);
    ImageLoader::loadPic(*btnStop, R"(Batch\Stop)");
    btnStop->setFixedSize(160, flatButton);
    setLook(btnStop, "warning");
    // Stays connected when the button turns into OK; isRunning decides whether the click stops the
    // run or closes the window.
    connect(btnStop, &PictureButton::clicked, this, &frmBatchImportStatus::unload);

    auto* foot = new QHBoxLayout;
    foot->setSpacing(8);
    foot->addWidget(lblFileNumber);
    foot->addWidget(lblOfTotal);
    foot->addSpacing(16);
    foot->addWidget(lblImportingFile, 1);
    foot->addWidget(btnStop);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(txtStatus, 1);
    page->addLayout(foot);
    // Each side is limited on its own: with 1024 by 768 available the window becomes 1024 by 700.
    resize(QSize(1200, 700).boundedTo(screen()->availableSize()));
}

void frmBatchImportStatus::onActivate() {
    // A window can be activated again, for instance when a message box over it closes, but the
    // batch is to run once.
    if (hasRun) return;
    fileManager::createFolder(Defines::installed(R"(supt\patterns\batch)"));
    importBatch();
}

// While the loop runs it still uses the widgets, so the window must stay. The request is only
// noted, and a later one closes the window once isRunning is false.
bool frmBatchImportStatus::mayClose(Closer) {
    if (!isRunning) return true;
    batchStopRequested = true;
    showOK();
    return false;
}

void frmBatchImportStatus::importBatch() {
    // Set before the question about overwriting is asked, so that an activation after it does not
    // start a second run.
    hasRun = isRunning = true;
    batchStopRequested = false;
    const auto chosen = text::split(fileDialog::state.multiFileSelection, "####");
    // Copied into strings of their own, so the paths do not depend on the shared selection during
    // the run.
    const std::vector<std::string> paths(chosen.begin(), chosen.end());
    txtStatus->clear();
    lblOfTotal->setText(displayText("of  " + numbers::toText(static_cast<int>(paths.size()))));
    // Records what the folder holds at this moment, which the question on the next line is based
    // on.
    BatchImport batch;
    const std::string ending = settleOverwriting(batch, paths) ? importFiles(batch, paths) : stopped;
    lblImportingFile->clear();
    txtStatus->appendPlainText(displayText('\n' + ending));
    // Going to the end brings the last line into view; going back to its start keeps a long line
    // from leaving the view shifted to the right.
    txtStatus->moveCursor(QTextCursor::End);
    txtStatus->moveCursor(QTextCursor::StartOfLine);
    showOK();
    // Cleared last, so that closing is refused until the ending stands in the log.
    isRunning = false;
}

std::string frmBatchImportStatus::importFiles(BatchImport& batch, std::span<const std::string> paths) {
    // Small files go by faster than they could be shown one by one.
    constexpr int millisecondsBetweenShowings = 50;
    qint64 nextShowing = platform::now();
    bool hasImported = false, hadSplines = false;
    int number = 0;
    for (const std::string& path : paths) {
        // A stop takes effect between two files, so the file in hand is finished and gets its
        // status. The summary is then left out, whatever was imported before.
        if (batchStopRequested) return stopped;
        const std::string name = fileManager::getFileName(path);
        txtStatus->appendPlainText(logLine(name, "importing.."));
        lblImportingFile->setText(displayText("Importing '" + name + "'..."));
        lblFileNumber->setNum(++number);
        // True for the first file, as nextShowing starts at the present time; after that at most
        // once in 50 milliseconds.
        if (platform::now() >= nextShowing) {
            platform::sleep(0);
            // The clock is read again, so that the time spent in the pause does not shorten the
            // interval.
            nextShowing = platform::now() + millisecondsBetweenShowings;
        }
        const BatchImport::Result result = batch.importFile(path);
        hadSplines = hadSplines || result == BatchImport::Result::hasSplines;
        // A file with splines has been saved too, so it counts as imported.
        hasImported = hasImported || hadSplines || result == BatchImport::Result::imported;
        replaceLastLine(logLine(name, BatchImport::statusWord(result)));
    }
    // Splines imply an import, hence the fixed true.
    return hadSplines ? summary(true) + splineNote() : summary(hasImported);
}

void frmBatchImportStatus::replaceLastLine(const QString& line) {
    // Selects the last block from its end back to its start, and insertText then replaces the
    // selection. This relies on the importing line still being the last one, so nothing may be
    // appended between the two.
    QTextCursor cursor(txtStatus->document());
    cursor.movePosition(QTextCursor::End);
    cursor.movePosition(QTextCursor::StartOfBlock, QTextCursor::KeepAnchor);
    cursor.insertText(line);
}

void frmBatchImportStatus::showOK() {
    btnStop->setText(QStringLiteral("OK"));
    ImageLoader::loadPic(*btnStop, R"(MsgBoxImages\OK)");
    setLook(btnStop, "primary");
}
