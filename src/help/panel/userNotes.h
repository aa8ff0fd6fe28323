// What a quilter notes beside a help document: one small file for each document.
#pragma once

#include <string>
#include <string_view>

namespace userNotes {

std::string loadNotes(std::string_view documentTitle);

/// Says so when it fails.
bool saveNotes(std::string_view documentTitle, std::string_view majorContext, std::string_view notes);

/// Of all documents, or if the user wishes only of those that were opened on this screen.
void showAllNotes(std::string_view majorContext);

}  // namespace userNotes
