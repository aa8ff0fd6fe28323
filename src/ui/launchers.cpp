/*
 * Gives the rest of the program plain functions for opening dialogs, documents, links and screens.
 * The first group builds a form, shows it modally and returns its answer. Texts and links go to
 * the desktop through the platform functions, with a window or a message when that fails. The last
 * group calls the functions held in `screens` and does nothing for one that is not set.
 */
#include "ui/launchers.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/paths.h"
#include "platform/processes.h"
#include "ui/input/comboParms.h"
#include "ui/input/frmCombo.h"
#include "ui/input/frmKeyBoard.h"
#include "ui/input/frmKeyPad.h"
#include "ui/input/frmShowText.h"

#include <QCoreApplication>

#include <algorithm>
#include <set>

namespace Utils {

namespace {

/// Another program reads the file in its own time, so it stays until ours ends.
void deleteAtTheEnd(const std::string& path) {
    static std::set<std::string> paths;
    // Paths are not removed from the set, so it is empty on the first call alone and the
    // connection is made once. A file shown several times is listed once.
    if (paths.empty()) {
        QObject::connect(qApp, &QCoreApplication::aboutToQuit, qApp, [] {
            for (const std::string& file : paths)
                fileManager::deleteFile(file, true);
        });
    }
    paths.insert(path);
}

}  // namespace

std::string showKeypadInput(std::string_view title, std::string_view start, std::string_view mode,
                            std::string_view upper, std::string_view lower, std::string_view instruction) {
    // Closing the keypad looks the same here as confirming the start value; askOnKeypad() tells
    // the two apart.
    return askOnKeypad(title, start, mode, upper, lower, instruction).value_or(std::string(start));
}

std::optional<std::string> askOnKeypad(std::string_view title, std::string_view start, std::string_view mode,
                                       std::string_view upper, std::string_view lower,
                                       std::string_view instruction) {
    frmKeyPad keypad;
    keypad.init(title, start, mode, upper, lower, instruction);
    keypad.showModal();
    return keypad.answer;
}

std::string showKeyboardInput(std::string_view start, std::string_view message) {
    frmKeyBoard keyboard(start, message);
    keyboard.showModal();
    // An empty result means either that the keyboard was closed or that an empty text was
    // confirmed.
    return keyboard.keyboardText;
}

std::string showChoiceDialog(std::string_view items, std::string_view title, std::string_view position) {
    // The form reads these values in its constructor, so they have to be set first.
    Defines::setComboParms(items, position, 1, title);
    frmCombo list;
    list.showModal();
    return list.comboChoice;
}

void showTextWindow(std::string_view text) {
    frmShowText window;
    window.loadText(text);
    window.showModal();
}

void showInNotepad(std::string_view name, std::string_view text) {
    // The desktop goes by the extension.
    const std::string path = platform::installFolder() + std::string(name) + ".txt";
    // When the file cannot be written, for example in a folder without write access, the text
    // appears in our own window instead.
    if (!fileManager::writeTextFile(path, text)) return showTextWindow(text);
    // Registered before opening, so the file is also removed at the end when no program opens it.
    deleteAtTheEnd(path);
    if (!platform::openDocument(path)) showTextWindow(text);
}

void showQuickText(std::string_view text) {
    // The name is fixed, so each call overwrites the text of the one before.
    showInNotepad("SHOWQUICK", text);
}

void showPointsInNotepad(std::span<const MyPoint> points, int last) {
    // `last` is an index and counts itself: 2 keeps three points. A negative one keeps them all,
    // and one beyond the end is cut to the number there is.
    if (last >= 0) points = points.first(std::min(points.size(), static_cast<std::size_t>(last) + 1));
    std::string lines;
    for (std::size_t i = 0; i < points.size(); ++i) {
        // The line end goes before each point but the first, so the text does not end in an empty
        // line.
        if (i > 0) lines += text::lineEnd;
        numbers::append(lines, static_cast<std::int64_t>(i));
        lines += ": ";
        points[i].appendTo(lines);
    }
    showQuickText(lines);
}

void openWebLink(std::string_view link) {
    const bool needsTest = link.find("http://") != std::string_view::npos;
    if (needsTest && !KeyUtils::isInternetReachable()) {
        TsUtilities::tsMessageBox(
            "", "It appears you are currently not online.\r\nTry this link later, when you are.", "OK");
    } else if (!platform::openLink(link)) {
        TsUtilities::tsMessageBox("", "This link cannot be opened here:\r\n" + std::string(link), "OK");
    }
}

void shellOpen(std::string_view path) {
    if (!platform::openDocument(path))
        TsUtilities::tsMessageBox("", "This cannot be opened here:\r\n" + std::string(path), "OK");
}

void showHelp(std::string_view title, std::string_view contentFile, std::string_view tag) {
    if (screens.help) screens.help(std::string(title), std::string(contentFile), std::string(tag));
}

void showMoreInfo(std::string_view title) {
    if (screens.moreInfo && !title.empty()) screens.moreInfo(std::string(title));
}

void showImageViewer(std::string_view folder, std::string_view fileFolder, std::string_view fileName,
                     std::string_view parentRect, std::string_view filter) {
    static std::string lastFilter;
    // Remembered across calls, even when there is no viewer to open: a later call without a filter
    // gets the one given last.
    if (!filter.empty()) lastFilter = filter;
    if (!screens.imageViewer) return;
    screens.imageViewer({std::string(folder), std::string(fileFolder), std::string(fileName),
                         std::string(parentRect), lastFilter});
}

void openBatchFolder() {
    // The folder is made first, so that the screen does not depend on an earlier visit.
    fileManager::createFolder(platform::installFolder() + R"(supt\patterns\batch)");
    if (screens.batchFiles) screens.batchFiles();
}

void openSewingScreen(bool prepare) {
    // Without a connecting function the machine counts as connected. Otherwise that function runs
    // first, and the sewing screen opens only if it returns true.
    const bool isConnected = !screens.connecting || screens.connecting(prepare);
    if (isConnected && screens.sewing) screens.sewing();
}

}  // namespace Utils
