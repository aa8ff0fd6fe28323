// The bootloader of a simulated device: it takes a firmware file record by record.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class SimulatedBootloader {
  public:
    std::string guard = "     ";  // five bytes
    std::string version = "1.28";
    /// What the device calls its firmware once a whole file has come.
    std::string versionOfNewFirmware = "V1.24";

    bool needsResetButton = false;  // the jump command alone does not start it
    bool isDeaf = false;            // does not answer the question whether it is ready
    /// The answer to a record in place of "#": "-", "%" or nothing. Records count from 1, also repeated ones.
    std::function<std::string(int record)> answerInstead;

    bool isActive = false;
    bool hasXonXoff = false;
    int jumpCommands = 0;
    std::vector<std::string> records;  // as they came
    bool hasWholeFile = false;

    static bool isJumpCommand(std::string_view bytes);
    void jump(std::string_view command);
    std::string answer(std::string_view bytes);

  private:
    std::string answerRecord(const std::string& record);

    std::string incoming;
};
