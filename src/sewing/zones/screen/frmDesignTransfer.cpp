/*
 * A progress dialog that runs the loader from its own activation and closes afterwards. During the
 * run the form is the view in designTransfer::state, through which reports reach showStage() and
 * showFraction(). Both repaint at once, because onActivate() does not return before the loader is
 * done.
 */
#include "sewing/zones/screen/frmDesignTransfer.h"

#include "core/text/numbers.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"

#include <QGridLayout>
#include <QProgressBar>
#include <QScopedValueRollback>

#include <algorithm>
#include <utility>

void frmDesignTransfer::Gauge::setVisible(bool isVisible) const {
    for (QWidget* part : std::initializer_list<QWidget*>{caption, bar, percentage})
        part->setVisible(isVisible);
}

frmDesignTransfer::frmDesignTransfer(designTransfer::Loader work)
    : Form("frmDesignTransfer", "Design Transfer Progress"),
      loader(std::move(work)),
      lblTransferProgress(new FittedLabel) {
    lblTransferProgress->setText(displayText("Transferring design to the Quilting Interface..."));
    lblTransferProgress->setMinimumSize(560, 40);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblTransferProgress);
    auto* grid = new QGridLayout;
    page->addLayout(grid);
    grid->setSpacing(16);
    for (int line = 0; const char* caption : {"Row:", "Pattern:"}) {
        // The line is also the index by which showFraction() finds a gauge, so the captions must
        // stand in the order of designTransfer::Bar.
        Gauge& gauge = gauges.at(static_cast<std::size_t>(line));
        gauge = {new QLabel(displayText(caption)), new QProgressBar, new QLabel};
        gauge.bar->setTextVisible(false);
        gauge.percentage->setFixedWidth(64);
        gauge.percentage->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        for (int column = 0;
             QWidget * part : std::initializer_list<QWidget*>{gauge.caption, gauge.bar, gauge.percentage}) {
            // Nothing is laid out anew while the loader works.
            QSizePolicy policy = part->sizePolicy();
            policy.setRetainSizeWhenHidden(true);
            part->setSizePolicy(policy);
            grid->addWidget(part, line, column++);
        }
        gauge.setVisible(false);
        ++line;
    }
}

void frmDesignTransfer::onActivate() {
    if (!loader) return;
    {
        // The former view is put back when this block ends, even by an exception, and so before
        // the form closes.
        const QScopedValueRollback<designTransfer::View*> shown(designTransfer::state.view, this);
        repaint();
        // The member is emptied before the call, so another activation during or after the run
        // finds no loader and returns.
        std::exchange(loader, {})();
    }
    unload();
}

void frmDesignTransfer::showStage(std::string_view message) {
    lblTransferProgress->setText(displayText(message));
    for (const Gauge& gauge : gauges)
        gauge.setVisible(false);
    repaint();
}

void frmDesignTransfer::showFraction(designTransfer::Bar bar, double fraction) {
    const Gauge& gauge = gauges.at(static_cast<std::size_t>(bar));
    // A fraction of 0.25 gives 25, and 1.2 is held at 100.
    const int percent = std::clamp(numbers::toInt32(fraction * 100), 0, 100);
    // An unchanged percentage costs no repaint. The test for hidden lets a gauge return after
    // showStage() has hidden it, even with the same value.
    if (!gauge.bar->isHidden() && gauge.bar->value() == percent) return;
    gauge.setVisible(true);
    gauge.percentage->setText(displayText(numbers::toText(percent) + " %"));
    gauge.bar->setValue(percent);
    repaint();
}
