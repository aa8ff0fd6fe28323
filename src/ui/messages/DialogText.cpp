/*
 * Turns the tagged text of a dialog's definition into a DialogText and back, and says where the
 * file for it lies. The tag names in fromFile and toFile have to agree, or a field would be lost
 * between saving and reading. Neither of them touches the disk; that is left to the caller.
 */
#include "ui/messages/DialogText.h"

#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/paths.h"

DialogText DialogText::fromFile(std::string_view file) {
    const auto value = [file](std::string_view name) { return xmiUtils::getTag(file, name); };
    // SHOWTITLE counts only as the exact word TRUE, so "true" leaves the title off.
    return {.title = value("TITLE"),
            .showTitle = value("SHOWTITLE") == "TRUE",
            .titleColour = value("TITLECOLOR"),
            .titleGround = value("BACKCOLOR"),
            .textColour = value("TEXTCOLOR"),
            .message = value("MESSAGE"),
            .buttons = value("BUTTONS"),
            .prompt = value("MPROMPT"),
            .placeholder = value("REPLACE"),
            .fontName = value("FONTNAME"),
            .fontSize = value("FONTSIZE"),
            .justify = value("JUSTIFY"),
            .linkCaption = value("CAPTION"),
            .linkAddress = value("DEST"),
            .picture = value("IMAGE")};
}

std::string DialogText::toFile() const {
    const auto element = [](std::string_view name, std::string_view value) {
        return xmiUtils::makeTag(value, name);
    };
    // CAPTION and DEST are nested in LINK, yet fromFile asks for them directly by name. The prompt
    // goes out under two tags, of which fromFile reads MPROMPT.
    return text::join(
        {element("TITLE", title), element("SHOWTITLE", showTitle ? "TRUE" : "FALSE"),
         element("TITLECOLOR", titleColour), element("BACKCOLOR", titleGround), element("MESSAGE", message),
         element("TEXTCOLOR", textColour), element("BUTTONS", buttons), element("MPROMPT", prompt),
         element("REPLACE", placeholder), element("FONTNAME", fontName), element("FONTSIZE", fontSize),
         element("JUSTIFY", justify), element("PROMPT", prompt),
         element("LINK", element("CAPTION", linkCaption) + element("DEST", linkAddress)),
         element("IMAGE", picture)},
        text::lineEnd);
}

std::string DialogText::folder() {
    return platform::installFolder() + R"(supt\resources\EmbeddedText\dialogFiles\)";
}

std::string DialogText::path(std::string_view name) {
    return folder() + std::string(name) + ".txt";
}
