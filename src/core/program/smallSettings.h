// Answers and switches that the program remembers from one start to the next, each in a small file of its
// own. What is missing reads as never answered.
#pragma once

#include <string>
#include <string_view>

namespace smallSettings {

struct State {
    bool isOnline = false;  // whether the user lets the program go online
    bool offersTraining = false;
    bool isTraining = false;
    bool warnsOfDoubleClicks = false;
};
inline State state;

}  // namespace smallSettings

namespace Utils {

/// The answer to the user agreement: "TRUE" once it was accepted, else "FALSE".
std::string getAgreementResponse();
/// False when it could not be kept.
bool setAgreementResponse(std::string_view answer);

/// Whether the program may go online: "INIT" and "ON", or "OFF".
void setOnlineAccess(std::string_view command);
inline bool getOnlineAccess() {
    return smallSettings::state.isOnline;
}

/// An answer that one screen leaves for another, which can take it once.
void setDialogResponse(std::string_view value);
std::string getDialogResponse();

/// "GET" reads whether the program is used for training, "TOGGLE" changes it. Only where the tutorials offer
/// that; without them it is off.
void trainingMode(std::string_view command);

/// The mode in which the pantograph designer was last used, such as "ADVANCED": "SET" keeps it, "GET" answers
/// it.
std::string lastPantoMode(std::string_view command, std::string_view mode = {});

/// Whether a double click brings a warning. "INIT" reads it, "SET" asks the user.
bool doubleClickPopup(std::string_view command);

/// "SELECTANDSEW" or "BREVANT": what a pattern is opened with from the home screen.
std::string getSelectAndSewTag();
/// False when it could not be kept.
bool setSelectAndSewTag(std::string_view tag);
inline bool opensStraightForSewing() {
    const std::string tag = getSelectAndSewTag();
    return !tag.empty() && tag != "BREVANT";
}

}  // namespace Utils
