/*
 * Reads a document's record from a line of values parted by commas and lays it out as labelled
 * properties. It also decides whether an index text is a whole local document, for which it relies
 * on the checksum of the help documents.
 */
#include "help/documents/TelluxLineItem.h"

#include "core/files/fileNames.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "help/documents/HelpDocument.h"

// An empty text resets the whole record, but a short one replaces only the first fields: "A,B"
// sets title and Index and leaves the rest from the record before.
void TelluxLineItem::toObject(std::string_view text) {
    if (text.empty()) {
        *this = {};
        imageWidth = imageHeight = "10";
    }
    // The order here is the format of the line. Values after the thirteenth are dropped.
    std::string* const fields[] = {&title,        &Index,        &imageName, &category, &developer,
                                   &majorContext, &minorContext, &mode,      &hidden,   &checkSum,
                                   &imageWidth,   &imageHeight,  &keyWords};
    const auto values = text::split(text, ",");
    for (std::size_t i = 0; i < std::min(values.size(), std::size(fields)); ++i)
        *fields[i] = values[i];
}

std::string TelluxLineItem::getFormattedList(std::string_view text) {
    // The object itself takes on the record, so fields that the text lacks are shown with their
    // earlier values.
    toObject(text);
    const std::pair<std::string_view, std::string> properties[] = {
        {"Title:", title},
        {"Index:", Index},
        {"Image Name:", fileManager::getFileName(imageName)},
        {"Category:", category},
        {"Developer:", developer},
        {"Major Context:", majorContext},
        {"Minor Context:", minorContext == "||" ? "NA" : minorContext},
        {"Mode:", mode},
        {"Hidden:", hidden},
        {"Checksum:", checkSum}};
    std::vector<std::string> lines;
    for (const auto& [label, value] : properties)
        lines.push_back(Utils::padString(label, 18, 0, " ") + value);
    return text::join(lines, text::lineEnd);
}

bool TelluxLineItem::verifyLocalIndexFile(std::string_view indexText) {
    // CONTENT must be there, because the checksum of a text without it would cover the whole text
    // instead. The hash comes last, after the two cheaper tests.
    return !xmiUtils::viewTag(indexText, "CONTENT").empty() &&
           text::equalIgnoringCase(xmiUtils::viewTag(indexText, "SOURCE"), "LOCAL") &&
           TelluxHandlerNew::isChecksumValid(indexText);
}
