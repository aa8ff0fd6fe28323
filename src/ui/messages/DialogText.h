// The definition files of dialogs: "supt\resources\EmbeddedText\dialogFiles\name.txt" holds all that a
// message box shows under the title "FILE:name". The message box reads them, the dialog editor writes them.
#pragma once

#include <string>
#include <string_view>

struct DialogText {
    std::string title;
    bool showTitle = false;
    // Colours are the words "BLACK", "RED", "BLUE", "GREEN", "YELLOW" and "WHITE".
    std::string titleColour, titleGround, textColour;
    std::string message;
    std::string buttons;      // captions joined by ","
    std::string prompt;       // what to type, for a dialog without a message
    std::string placeholder;  // stands in the texts for what the program fills in
    std::string fontName;
    std::string fontSize;  // in points
    std::string justify;   // "0" left, "1" right, "2" centre
    std::string linkCaption, linkAddress;
    std::string picture;  // below the picture folder, without its extension

    static DialogText fromFile(std::string_view file);
    std::string toFile() const;

    static std::string folder();
    /// The full path of a dialog's file.
    static std::string path(std::string_view name);
};
