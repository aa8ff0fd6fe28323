// What the help panel shows. There is one for all screens, which is how the panel goes along with the user.
#pragma once

#include "help/documents/ContextHelpScreen.h"

#include <QPoint>

struct HelpView {
    enum class Part { main, moveHelp, loading };
    enum EditMode { reading, authorView, editing };

    bool isShown = false;
    bool isShrunk = false;  // to a tab
    Part part = Part::main;
    QPoint anchorCell{1, 1};  // column and row of nine places on the screen

    ContextHelpScreen page;
    std::string pictureFolder;

    bool showsNotes = false;
    std::string notes;
    bool canKeepNotes = true;  // false after they could not be written, of which the user has been told

    EditMode editMode = reading;
    bool mayEdit = false;
    bool isThemed = false;  // the boxes of the texts can be seen
    std::string docText;    // while editing

    /// Of the page on every panel, in pixels.
    static constexpr QSize pageSize{568, 304};
};
