/*
 * Keeps one control per word and shows those whose word stands in the list for the mode; a word
 * given twice keeps its last control.
 */
#include "sewing/screen/SewingToolbar.h"

#include "sewing/job/panelRules.h"
#include "ui/DesignFrame.h"
#include "ui/PictureButton.h"

#include <algorithm>

void SewingToolbar::add(std::string_view word, std::string_view caption, std::string_view picture,
                        std::function<void()> handler) {
    adopt(word, frame.addAction(caption, picture, std::move(handler)));
}

void SewingToolbar::setToolbarMode(std::string_view mode) {
    const auto words = panelRules::toolbarWords(mode);
    for (const auto& [word, control] : controls)
        control->setVisible(std::ranges::count(words, word) > 0);
}

// An unknown word counts as not shown. A control switched on counts as shown even while its window
// is not up.
bool SewingToolbar::isShown(std::string_view word) const {
    const auto found = controls.find(word);
    return found != controls.end() && !found->second->isHidden();
}
