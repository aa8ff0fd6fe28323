// The quilt sizer: a size from a list, with what hangs over the bed, or one that is typed.
#pragma once

#include "panto/designer/QuiltSizes.h"
#include "ui/Form.h"

#include <optional>
#include <vector>

class ChoiceGrid;
class NumberField;
class PictureButton;
class QListWidget;
class Switch;

class frmStandardSizes : public Form {
  public:
    frmStandardSizes();

    /// Only after "OK".
    std::optional<QuiltSize> result;

  private:
    void onLoad() override;

    QWidget* makeDrops();
    void fillSizeList();
    const QuiltSizes::Entry* selectedItem() const;
    std::optional<QuiltSize> shownSize() const;
    void showSize(QuiltSize size);
    void clearDrop();
    void applyDrop();
    void saveCustomSize();
    void removeCustomSize();

    QuiltSizes sizes;
    std::vector<QuiltSizes::Entry> listed;

    QListWidget* lstStandard;
    NumberField *lblWidth, *lblLength, *lblCustomDrop;
    ChoiceGrid* radDrop;
    Switch* chkPillowTuck;
    PictureButton* btnRemove;
};
