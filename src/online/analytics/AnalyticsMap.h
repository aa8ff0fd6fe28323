// Says which events are recorded and under which code: the file "AnalyticsMap.txt" of the usage recorder.
#pragma once

#include <string>
#include <string_view>

/// A name with blanks in place of what joins the fields of an event and the events.
std::string eventField(std::string_view name);

class AnalyticsMap {
  public:
    static AnalyticsMap fromFile();

    bool isSwitchedOn() const;
    /// Changes the file: it is to be read anew. False when that failed.
    bool switchOn(bool isOn) const;

    /// "screen,group,button" for an event such as "HOME:print"; empty for one that is not recorded.
    std::string eventCode(std::string_view eventName) const;

    /// How many characters of events go into one file.
    std::size_t chunkSize() const;

  private:
    std::string text;
};
