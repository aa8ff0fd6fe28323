// The panel in which screens show their help. It is the same on all of them: a screen makes one for itself,
// calls init() once it is laid out, and otherwise leaves it alone. What its controls show and do is up to the
// help manager, which gets a command for whatever the user does there.
#pragma once

#include "ui/controls.h"

#include <QFrame>
#include <QHash>
#include <QLabel>
#include <QPlainTextEdit>

#include <functional>
#include <string>
#include <string_view>

class PictureButton;
class QMouseEvent;

class HelpPanel : public QObject {
    Q_OBJECT

  public:
    /// `helpScreenName` is the name by which help documents know the screen: "FILEACCESS".
    HelpPanel(QWidget* screen, std::string_view helpScreenName);

    void init(std::string_view subScreen = {});
    /// A command word with its items behind it, joined by ",".
    void sendHelpCommand(const std::string& command);

    QWidget& screen() const { return *owner; }

    /// Carries out the commands. Screens need no panel until there is one.
    using Manager = std::function<void(const std::string& command, HelpPanel& panel)>;
    static inline Manager manager;

    // The manager knows the controls by these numbers. The first frame holds all others.
    ControlArray<QFrame> fraContextHelp;
    ControlArray<PictureButton> btnContextHelp;
    ControlArray<QPlainTextEdit> txtContextHelp;
    ControlArray<QLabel> lblContextHelp;
    ControlArray<QLabel> imgContextHelp;

  private:
    struct Place {
        char kind = 0;
        int index = -1;
    };

    template <typename Control>
    void watch(const ControlArray<Control>& controls, char kind);
    bool eventFilter(QObject* watched, QEvent* event) override;
    void report(const Place& place, const QMouseEvent& event);
    std::string withScreenSize(const std::string& items) const;

    QWidget* owner;
    std::string name;
    QHash<const QObject*, Place> places;
};
