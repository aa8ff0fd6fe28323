/*
 * Turns the tagged text of a tutorial file into slides and a playlist, and finds the link that
 * belongs to a slide. fromText() reads the slides first, since the playlist is checked against
 * their number. getSlideLink() reads the table of links anew on each call.
 */
#include "help/tutorials/Tutorial.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/documents/TelluxHandlerNew.h"

#include <algorithm>

using xmiUtils::getTag;

namespace {

std::vector<Tutorial::Showing> makePlaylist(std::string_view play, int slideCount) {
    std::vector<Tutorial::Showing> playlist;
    // A show needs a comma in its text; a single item such as "0:5" gives none.
    if (play.find(',') == std::string_view::npos) return playlist;
    for (const std::string_view item : text::split(play, ",")) {
        const auto fields = text::split(item, ":");
        if (fields.empty() || !numbers::isNumber(fields[0])) continue;
        const int slide = numbers::toInt(fields[0]);
        // Seconds become ticks of 500 ms: "3:2" shows slide 3 for 2 * 1000 / 500 = 4 ticks.
        // Without a time it is one tick, and a time of zero or less drops the item.
        const int ticks =
            fields.size() > 1 ? numbers::toInt16(numbers::toDouble(fields[1])) * 1000 / Tutorial::tick : 1;
        if (slide >= 0 && slide < slideCount && ticks > 0) playlist.push_back({slide, ticks});
    }
    return playlist;
}

}  // namespace

Tutorial Tutorial::fromText(std::string_view fileText) {
    Tutorial tutorial;
    tutorial.title = getTag(fileText, "TITLE");
    for (const std::string_view element : TelluxHandlerNew::numberedEntries(fileText)) {
        Slide slide{getTag(element, "IMAGE"), getTag(element, "TEXT"), getTag(element, "LINK"),
                    getTag(element, "EVENTS")};
        // The text COPY stands for one shared by the whole file, and a slide without a link takes
        // the file's.
        if (slide.text == "COPY") slide.text = getTag(fileText, "COPY");
        if (slide.linkKey.empty()) slide.linkKey = getTag(fileText, "LINK");
        tutorial.slides.push_back(std::move(slide));
    }
    if (tutorial.slides.empty()) tutorial.slides.emplace_back();
    tutorial.playlist =
        makePlaylist(xmiUtils::viewTag(fileText, "PLAY"), static_cast<int>(tutorial.slides.size()));
    return tutorial;
}

std::optional<Tutorial::Link> Tutorial::getSlideLink(const Slide& slide) {
    const std::string folder = Defines::installed(R"(supt\resources\qrcodes\)");
    const std::string entry = getTag(fileManager::readTextFile(folder + "urls.txt"), slide.linkKey);
    const auto fields = text::split(entry, "|");
    if (fields.size() < 2) return {};
    // "MRV6: Log Cabin" gives the picture MRV6_Log_Cabin.jpg and the caption "Log Cabin".
    std::string picture = text::replaceAll(fields[0], " ", "_");
    std::erase_if(picture, [](char c) { return c == ':' || c == '\n'; });
    return Link{text::replaceAll(fields[0], "MRV6: ", ""), std::string(fields[1]),
                helpFolders::fileIn(folder, picture + ".jpg")};
}
