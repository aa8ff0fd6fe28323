// Writes a firmware file into the motor controller or the display, record by record, through its bootloader.
#pragma once

#include <string>
#include <string_view>

/// The screen on which a download shows.
class DownloadView {
  public:
    virtual ~DownloadView() = default;

    virtual std::string titleOfMessages() const = 0;
    virtual void showStatus(const std::string& status) = 0;
    virtual void showLinesRemaining(int remaining, int all) = 0;
    /// Shows where the button is that starts the carriage's bootloader, and returns when that was closed.
    virtual void showCarriageGuide() = 0;
    /// The download ends at its next step, without a word.
    virtual bool loaderClosed() const = 0;
};

namespace FTutils {

enum class Target { display, motor };

/// The file lies in the updates folder. One that is not whole is refused before the device hears anything.
/// The user is told of all that goes wrong; true when the bootloader has confirmed the end of the file.
bool FT_Download(Target target, std::string_view fileName, DownloadView& view);

}  // namespace FTutils
