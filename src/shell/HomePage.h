// The face of the home screen: the product's name, the state of the carriage, and the buttons of the layout
// file as cards in rows, with a bar of low buttons at the foot. frmMaster makes a new one whenever something
// on it has changed.
#pragma once

#include "shell/ScreenManager.h"

#include <QWidget>

#include <functional>
#include <string_view>
#include <vector>

class PictureButton;
class QLayout;
struct HomeFunction;

class HomePage : public QWidget {
    Q_OBJECT

  public:
    using Row = std::vector<ScreenManager::HomeButton>;
    using Chosen = std::function<void(const HomeFunction&)>;

    /// Developers can force the status: "CONNECTED", "NOTCONNECTED" or "PROBLEMS".
    HomePage(const ScreenManager::HomeScreen& screen, std::string_view forcedStatus, Chosen whenChosen);

  private:
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    double scale() const;

    QLayout* makeHeader(const ScreenManager::HomeScreen& screen, std::string_view forcedStatus);
    /// What is there only now and then.
    QLayout* makeExtras();
    QLayout* makeCards(const Row& row);
    QLayout* makeBar(const Row& row);
    QLayout* makeFooter();
    PictureButton* makeButton(const ScreenManager::HomeButton& button);

    struct Card {
        PictureButton* button;
        QSize size;  // on a screen of 1280 x 800
    };
    std::vector<Card> cards;
    ScreenManager::HomeButton background;
    Chosen chosen;
    QWidget* lblStatus = nullptr;
    int tapsOnStatus = 0;
};
