// The home screen: open for as long as the program runs, and the way to every other screen. It starts the
// program and ends it.
#pragma once

#include "platform/clock.h"
#include "ui/Form.h"

class HelpPanel;
class HomePage;
struct HomeFunction;

class frmMaster : public Form {
  public:
    frmMaster();

    /// Builds the home screen anew, after a change of what it shows.
    void placeComponents(std::string_view forcedConnectionStatus = {});

    /// Does what a button of the home screen or an entry of its menu stands for, and what that entails.
    void run(const HomeFunction& function);

    /// To the help panel of the home screen.
    void sendHelpCommand(const std::string& command);

    /// Drives or simulates the carriage from now on, as was chosen last.
    void reconnect();

    /// Starts the program anew or ends it, where that was asked for.
    void restartME();

  private:
    void onLoad() override;
    void onActivate() override;
    void onUnload() override;

    bool askFirstQuestions();
    void startRest();
    void startServices();
    void watchTheLink();

    HelpPanel* help;
    HomePage* page = nullptr;
    bool isReady = false;
    bool hasServices = false;
    bool isShownConnected = false;
    platform::Timer linkWatch{[this] { watchTheLink(); }};
};
