// The record of one document as a line of text, for the browser's window of properties.
#pragma once

#include <string>
#include <string_view>

struct TelluxLineItem {
    std::string title, Index, imageName, category, developer, majorContext, minorContext, mode, hidden,
        checkSum, imageWidth, imageHeight, keyWords;

    /// The fields joined by ",". Those that the text lacks stay as they are.
    void toObject(std::string_view text);

    /// The properties of the record in that text, one a line.
    std::string getFormattedList(std::string_view text);

    /// Whether it is the whole index file of a document that was made on this machine or came with it.
    static bool verifyLocalIndexFile(std::string_view indexText);
};
