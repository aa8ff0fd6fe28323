/*
 * Sets once what no page changes: the looks, and how texts wrap and align; WizManager fills in the
 * rest.
 */
#include "ui/wizard/WizPanel.h"

#include "ui/touchStyle.h"

WizPanel::WizPanel(QWidget* parent) : QFrame(parent) {
    setLook(this, "card");
    for (QLabel* label : lblWizTxt) {
        label->setWordWrap(true);
        label->setAlignment(Qt::AlignLeft | Qt::AlignTop);
    }
    for (QFrame* divider : fraDiv)
        setLook(divider, "divider");
    for (QLabel* step : lblStep)
        setLook(step, "hint");
}
