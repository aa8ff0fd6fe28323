/*
 * Turns a Question into texts, shows them in a frmMessageBox and returns the answer. ask() is what
 * installMessageBox() registers; it skips suppressed dialogs, has textsFor() choose between a
 * definition file and the question's own words, and shows the box again after an edit or a
 * suppression that was called off. Only titles with "FILE:" have a name, and only named dialogs
 * can be edited or suppressed.
 */
#include "ui/messages/messageBox.h"

#include "core/files/fileManager.h"
#include "core/program/developerSwitches.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/placeNames.h"
#include "ui/messages/frmEditMe.h"
#include "ui/messages/frmMessageBox.h"
#include "ui/messages/suppressedDialogs.h"

namespace TsUtilities {

namespace {

constexpr std::string_view fileTitle = "FILE:";
constexpr std::string_view replaceMessage = "REPLACE:";

/// A message "REPLACE:##,value" gives no text but what stands for a placeholder. The value may hold commas.
struct Replacement {
    std::string_view placeholder, value;
};

// Splits at the first comma: "REPLACE:##,1,5" puts "1,5" in place of "##". Without a comma the
// value is empty, so the placeholder is simply removed. Both parts are views into `message`, whose
// text must outlive them.
Replacement replacementIn(std::string_view message) {
    if (!text::startsWithIgnoringCase(message, replaceMessage)) return {};
    message.remove_prefix(replaceMessage.size());
    const auto comma = message.find(',');
    if (comma == std::string_view::npos) return {message, {}};
    return {message.substr(0, comma), message.substr(comma + 1)};
}

void fillIn(DialogText& dialog, const Replacement& replacement) {
    // An ordinary message has no placeholder, and the texts of the file stay as they are.
    if (replacement.placeholder.empty()) return;
    for (std::string* text : {&dialog.title, &dialog.message, &dialog.prompt})
        *text = text::replaceAll(*text, replacement.placeholder, replacement.value);
}

/// A link is an address, or an element with its caption and one with its address.
void takeLink(DialogText& dialog, const std::string& link) {
    dialog.linkAddress = xmiUtils::getTag(link, "DEST");
    dialog.linkCaption = xmiUtils::getTag(link, "CAPTION");
    // Without a DEST element the whole link is taken as the address.
    if (dialog.linkAddress.empty()) dialog.linkAddress = link;
}

/// False when the person thinks better of it.
bool suppress(const std::string& name) {
    using suppressedDialogs::Period;
    const std::string untilTheEnd = "Until the program ends";
    const std::string permanently = "Permanently";
    // The answer is compared with the captions themselves, and commas part the buttons, so neither
    // caption may hold one. The title has no "FILE:", so this question cannot be suppressed in its
    // turn.
    const std::string answer =
        tsMessageBox(std::string(doNotShowAgain), "How long shall this message stay away?",
                     untilTheEnd + "," + permanently + ",Cancel");
    if (answer == untilTheEnd) return suppressedDialogs::suppress(name, Period::untilTheEnd);
    if (answer != permanently) return false;
    if (suppressedDialogs::suppress(name, Period::permanent)) return true;
    tsMessageBox("", "This could not be saved. The message stays away until the program ends.");
    // Needs no writing: the attempt above fails only for a name that the file lacks, and for this
    // period such a file is left alone.
    return suppressedDialogs::suppress(name, Period::untilTheEnd);
}

void edit(const std::string& name, const DialogText& texts) {
    frmEditMe editor;
    editor.init(DialogText::path(name), texts.toFile(), {});
    editor.showModal();
}

std::string ask(const Question& question) {
    const std::string name = dialogName(question.title);
    const bool isDialog = !name.empty();
    // Callers get this answer without anything having been shown, the same one as when the person
    // pressed that button.
    if (isDialog && suppressedDialogs::contains(name)) return std::string(doNotShowAgain);
    while (true) {
        // Read anew in each round, so that an edited dialog comes back with its new texts.
        const DialogText texts = textsFor(question);
        frmMessageBox box(texts, question.inputValue);
        // Not for a preview: its editor is open already.
        if (isDialog && EnableHandler::getTrap("EDITFORMS") && !Form::findLoaded("frmEditMe"))
            box.offerEditing();
        box.showModal();
        if (box.wantsEditing) {
            edit(name, texts);
            continue;
        }
        const bool isSuppressing = isDialog && box.answer == doNotShowAgain;
        // When suppress() is called off, the loop shows the message again, as it still has no
        // answer.
        if (!isSuppressing || suppress(name)) return box.answer;
    }
}

}  // namespace

void installMessageBox() {
    setMessageBox(ask);
}

std::string dialogName(std::string_view title) {
    if (!text::startsWithIgnoringCase(title, fileTitle)) return {};
    return std::string(text::trim(title.substr(fileTitle.size())));
}

DialogText textsFor(const Question& question) {
    DialogText dialog;
    const std::string name = dialogName(question.title);
    // A missing file and an empty one are treated alike: the question's own words are used.
    const std::string file = name.empty() ? "" : fileManager::readTextFile(DialogText::path(name));
    const Replacement replacement = replacementIn(question.message);
    if (!file.empty()) {
        // From here on the question's title, prompt and link are not used, and its message only as
        // a replacement.
        dialog = DialogText::fromFile(file);
        fillIn(dialog, replacement);
    } else {
        dialog.title = name.empty() ? question.title : name;
        dialog.showTitle = true;
        dialog.message = question.message;
        dialog.prompt = question.prompt;
        // Without its file, a dialog still has to say something, and it is never a question for a text.
        if (!replacement.placeholder.empty()) dialog.message = replacement.value;
        // For an ordinary title `name` is empty as well, so an empty message stays empty.
        if (dialog.message.empty()) dialog.message = name;
        takeLink(dialog, question.hotLink);
    }
    dialog.message = platform::withPlaceNames(dialog.message);
    // Buttons from the file come first, then those of the question, then "OK".
    if (dialog.buttons.empty()) dialog.buttons = question.buttons.empty() ? "OK" : question.buttons;
    return dialog;
}

}  // namespace TsUtilities
