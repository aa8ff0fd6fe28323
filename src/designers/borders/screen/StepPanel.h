// What the five steps of the borders designer have in common. Only the step on show is told of the design.
#pragma once

#include "borders/design/BorderEditing.h"
#include "ui/panel/Panel.h"

class ChoiceGrid;

namespace borders {

class StepPanel : public Panel {
    Q_OBJECT

  public:
    explicit StepPanel(BorderEditing& itsEditing) : editing(itsEditing) {}

    virtual void showDesign() = 0;
    /// What a finger can do now.
    virtual std::string hint() const = 0;
    virtual bool selectsGaps() const { return false; }

  Q_SIGNALS:
    /// To another section, or another way of showing the border.
    void turned();

  protected:
    /// A row of words below which one of as many sections stands, for a step with more than fits a page.
    std::vector<Panel*> addSections(std::initializer_list<std::string_view> captions);
    int section() const;

    /// Hands on where it stands, to three decimals; nothing when the carriage does not tell.
    void atNeedle(const std::function<void(MyPoint)>& take);
    const BorderDesign& design() const { return editing.design(); }

    BorderEditing& editing;

  private:
    ChoiceGrid* btnSections = nullptr;
};

}  // namespace borders
