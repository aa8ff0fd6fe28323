// The panel in which screens show their help. It is the same on all of them: a screen makes one for itself,
// calls init(), and otherwise leaves it alone. What it shows is up to the help manager, which gets a command
// for whatever the user does there. It steps aside by itself while the screen shows Stop.
#pragma once

#include <QObject>
#include <QPoint>
#include <QPointer>

#include <functional>
#include <string>
#include <string_view>

class PanelFrame;
struct ContextHelpScreen;
struct HelpView;

class HelpPanel : public QObject {
    Q_OBJECT

  public:
    /// `helpScreenName` is the name by which help documents know the screen: "FILEACCESS".
    HelpPanel(QWidget* screen, std::string_view helpScreenName);
    ~HelpPanel() override;

    void init(std::string_view subScreen = {});

    /// A command word with its items behind it, joined by ",".
    void sendHelpCommand(const std::string& command);

    QWidget& screen() const { return *owner; }
    const std::string& screenName() const { return name; }

    /// The entries of the help menu that the browser offers on this screen, joined by ",".
    std::string buttonList;

    /// Carries out the commands. Screens need no panel until there is one.
    using Manager = std::function<void(const std::string& command, HelpPanel& panel)>;
    static inline Manager manager;

    // For the manager

    static void showEverywhere(const HelpView& view);

    /// Puts what an author has typed into the page. False when this panel is not being edited.
    bool readEdits(ContextHelpScreen& page) const;

    /// Null until there was something to show.
    QWidget* frame() const;

  private:
    void show(const HelpView& view);
    void placeHelp();
    bool eventFilter(QObject* watched, QEvent* event) override;

    QWidget* owner;
    std::string name;
    QPointer<PanelFrame> fraContextHelp;
    QPointer<QObject> stop;  // the button that it has stepped aside for
    bool isWanted = false, isShrunk = false, isEditing = false, isAboutToMove = false;
    QPoint anchorCell;
};
