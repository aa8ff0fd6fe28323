// The instructions on some screens take their words and their font from small files, which developers edit in
// place.
#pragma once

#include <string_view>

class QLabel;

namespace Utils {

/// Fills a label from its file ("Empty Zone", "Set Zone Size"). Without one it stays as designed.
void loadLabelText(QLabel& label, std::string_view labelName);

/// For a tap on such a label: opens the editor on its file while the developer switch for that is on.
void editLabelText(QLabel& label, std::string_view labelName);

/// Loads the label, and from now on has a tap on it do that. The last name given holds.
void useLabelText(QLabel& label, std::string_view labelName);

/// The full path of a label's file.
std::string labelFile(std::string_view labelName);

}  // namespace Utils
