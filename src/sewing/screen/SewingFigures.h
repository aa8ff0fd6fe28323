// What stands below the drawing of the sewing screen: a line for warnings and progress, and either the
// settings, which are touched to change them, or the numbers of the run.
#pragma once

#include "ui/ElapsedTimer.h"

#include <QWidget>

#include <array>
#include <string>
#include <string_view>

class PictureButton;
class QLabel;
class QProgressBar;
class QStackedWidget;
class Switch;
struct StitchStats;

class SewingFigures final : public QWidget {
    Q_OBJECT

  public:
    SewingFigures();

    /// Goes by the job and the front panel.
    void showWhatFits();
    void loadSettingsGrid();
    void showStitchStats(const StitchStats& stats);
    void clearStitchStats();

    /// That of the placement goes before that of the front panel.
    void setWarningLabel(const std::string& text);
    void setProgress(std::string_view text, double fraction);
    void setPlacementProgress(std::string_view text, double fraction);

    Switch* chkShowTrims;

  Q_SIGNALS:
    /// 0 for the methods, 1 for the size, 2 for the sewing.
    void setTouched(int index);
    void zoneManagerTouched();

  private:
    struct Figure {
        QLabel *heading, *value;
        void show(std::string_view itsHeading, std::string_view itsValue) const;
    };

    QWidget* makeSettings();
    QWidget* makeStats();
    void showStatus();
    bool eventFilter(QObject* watched, QEvent* event) override;

    std::string warning;
    QLabel* lblStatus;
    QProgressBar *prgBar, *prgPlacementProgress;
    ElapsedTimer placing;

    QStackedWidget* fraFigures;
    std::array<Figure, 6> lblStats;
    std::array<PictureButton*, 3> btnSet;
    PictureButton* btnZoneManager;
    std::array<QLabel*, 5> lblStitchStats;
};
