// Applies the update that was delivered into "newUpdates\". Start-up does it early, before the frame is asked
// for and before any device is opened:
//
//     frmUpdateUtility window;
//     KeyManager keyManager(window);
//     keyManager.transferUpdateFiles();
//     if (keyManager.hasNewProgram()) programEnd::state.restartRequest = "RESTART";
#pragma once

#include "online/updates/InstructionList.h"

#include <string>
#include <string_view>
#include <vector>

/// Where the user reads what is going on.
class TransferLog {
  public:
    virtual ~TransferLog() = default;
    virtual void openLog() = 0;
    virtual void addLine(std::string_view text) = 0;
    virtual void closeLog() = 0;
};

class KeyManager {
  public:
    explicit KeyManager(TransferLog& window) : log(window) {}

    /// Does nothing when no update waits. What cannot be put into place is kept for the next start, and the
    /// user is told.
    bool transferUpdateFiles();

    /// Whether there is a new program, which the restart utility can put into place now.
    bool hasNewProgram() const { return isProgramWaiting; }

  private:
    bool processInstructions();
    void carryOut();
    bool installFirmwareFiles();
    static void makeRecoveryFiles();
    void logTransferLine(std::string_view text);
    void tellFailures(bool isTriedAgain) const;

    TransferLog& log;
    InstructionList instructions;
    std::vector<std::string> failures;  // the files by their names in the list
    bool isProgramWaiting = false;
};
