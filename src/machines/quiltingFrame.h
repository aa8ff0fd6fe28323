// The quilting frame on which the carriage runs: a hoop, over whose edges the fabric is draped, or rails onto
// which it is rolled. Much is done differently on each. zones/model/frameChange.h changes it, and the
// start-up and the settings let the user choose it.
#pragma once

#include <string>
#include <string_view>

namespace quiltingFrame {

struct State {
    /// The kinds of frame that the product is sold with, by the names that people know them by.
    std::string offeredStyles = "Hoop,Rolling-Rail";
};
inline State state;

/// Makes "HOOP" or "SCROLL" the type of the frame. False when that could not be written.
bool storeType(std::string_view type);

/// The type for a name: "HOOP" for "Hoop", "SCROLL" for "Rolling-Rail"; empty for any other.
std::string typeOf(std::string_view styleName);

/// The frames to choose from, joined by ","; a "*" stands before those with a hoop.
std::string offeredNames();

}  // namespace quiltingFrame

namespace Utils {

/// "HOOP" or "SCROLL"; empty while no frame has been chosen.
std::string getFrameType();

/// "Hoop" or "Rolling-Rail".
std::string getFrameTypeName();

/// "GETSTYLE" or "GETTYPE" answer the type, "GETNAME" the name of the chosen frame. "PRESERVE" takes both
/// into memory, and "UPDATEFILES" writes what is in memory: a choice just made, or the old one after an
/// update has brought new files. The user is told when that fails.
std::string frameNames(std::string_view command);

/// Where the product is sold with one kind of frame only, that is the one.
void initFrameType();

}  // namespace Utils

namespace EnableHandler {

inline const std::string& getFrameStyle() {
    return quiltingFrame::state.offeredStyles;
}

}  // namespace EnableHandler
