// The gaps of one border: gap i lies before part i, and one more behind the last part. They keep their
// settings while the border's parts change, and are selected, edited and copied here. A part string has the
// parts' letters without blanks.
#pragma once

#include "borders/strip/GapBlock.h"

#include <functional>
#include <optional>

class GapManager {
  public:
    int count() const { return static_cast<int>(gaps.size()); }
    /// One that is not there is open and cuts nothing.
    const GapBlock& gap(int index) const;
    /// Null before there are any.
    GapBlock* endGap(BorderSide side);

    // When the parts change. An empty part string changes nothing.

    void initGaps(std::string_view parts);
    /// Gives the gaps with these codes, joined by ",", their first settings.
    void resetListedGaps(std::string_view codes);
    /// Makes the list anew; each gap takes the settings of the old one that stood between the same parts.
    void preserveGaps(std::string_view parts);
    /// The same only if the number of parts has changed; otherwise the selection stays too.
    void fitTo(std::string_view parts);
    /// For corners with fills at both ends, as in a full border: their free ends are cut like the others.
    void cutCornersAlike();
    /// For a border that is turned round.
    void reverseGaps();

    /// The element "GAPS", empty before there are any, and what reads its content.
    std::string doString() const;
    void toObject(std::string_view text);

    // The selection. An end gap is only ever selected alone.

    /// Switches an inner gap, or all between the same kinds of parts; selects an end gap, after a question if
    /// others would be deselected.
    void selectGaps(int index, bool byGroups);
    void SelectAll();
    void selectNone();
    /// Completes the groups of which a gap is selected.
    void updateSelectionGroups();
    /// The first; -1 for none.
    int getSelectedIdx() const;

    // Settings

    void updateSelected(const std::function<void(GapBlock&)>& change);
    void clearAllGaps();
    void copyGaps();
    /// Repeats what was copied over the selected gaps, from the first onwards or mirrored from the last back.
    void paste();
    void pasteReverse();

  private:
    void selectByCode(const std::string& code, bool isSelected);
    void pasteInto(int step);

    std::vector<GapBlock> gaps;
    std::vector<std::optional<GapSettings>> copyBuffer;  // from the first to the last that was selected
};
