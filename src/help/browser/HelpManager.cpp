#include "help/browser/HelpManager.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileHelpers.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/program/sysLinks.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/documents/helpPictures.h"
#include "help/documents/TelluxHandlerNew.h"
#include "platform/http.h"
#include "ui/launchers.h"

namespace HelpManager {

namespace {

struct Section {
    std::string_view tag, files, pictures;  // the folders, here as on the site
};

const Section& sectionOf(Type type) {
    static constexpr Section sections[] = {{"HELP", "Help/", "Help/images/"},
                                           {"TUTORIALS", "Tutorials/", "Tutorials/images/"},
                                           {"VIDEOS", "", "Videos/"},
                                           {"DESIGNERS", "", "Designers/images/"}};
    return sections[static_cast<int>(type)];
}

std::string here(std::string_view folder) {
    return Defines::installed(text::replaceAll(folder, "/", "\\"));
}

std::string onTheSite(std::string_view folder) {
    return Defines::getSysLink("ONLINEHELP") + text::lowerCase(folder);
}

std::string indexFile() {
    return here("Help/HelpIndex.txt");
}

bool refuse(const std::string& message) {
    TsUtilities::tsMessageBox("", message, "OK");
    return false;
}

bool lacksThumbnail(const Entry& entry) {
    const std::string path = getImagePath(entry);
    if (path.empty()) return false;
    Utils::deleteIfEmpty(path);
    return !fileManager::fileExists(path);
}

void downloadThumbnails(std::vector<Entry> entries, const std::function<void()>& whenDone) {
    while (!entries.empty() && !lacksThumbnail(entries.back()))
        entries.pop_back();
    if (entries.empty()) return whenDone ? whenDone() : void();
    const Entry entry = entries.back();
    entries.pop_back();
    const std::string_view folder = sectionOf(entry.type).pictures;
    platform::httpGetLater({onTheSite(folder) + entry.image}, [=](const platform::HttpAnswer& answer) {
        if (answer.isOk() && fileManager::createFolder(here(folder)))
            helpPictures::writeResized(QImage::fromData(QByteArrayView(answer.body)), getImagePath(entry),
                                       {113, 105});
        downloadThumbnails(entries, whenDone);
    });
}

}  // namespace

void downloadIndexFile(const std::function<void()>& whenDone) {
    if (Defines::getSysLink("ONLINEHELP").empty()) return downloadThumbnails({}, whenDone);
    platform::httpPostLater(
        {onTheSite("") + "HelpIndex.txt"}, [whenDone](const platform::HttpAnswer& answer) {
            if (answer.isOk() && answer.body.find("</TUTORIALS>", 1) != std::string::npos) {
                fileManager::createFolder(here("Help/"));
                fileManager::updateTextFile(indexFile(), answer.body);
            }
            std::vector<Entry> all;
            for (const Type type : {Type::designers, Type::videos, Type::tutorials, Type::help})
                std::ranges::move(makeFilteredList(type), std::back_inserter(all));
            downloadThumbnails(std::move(all), whenDone);
        });
}

std::vector<Entry> makeFilteredList(Type type, std::string_view searchText) {
    const std::string index = fileManager::readTextFile(indexFile());
    if (index.empty()) return {};
    const std::string_view brand = xmiUtils::viewTag(index, text::upperCase(KeyUtils::getBrandAlias()));
    std::vector<Entry> entries;
    for (const std::string_view line :
         TelluxHandlerNew::numberedEntries(xmiUtils::viewTag(brand, sectionOf(type).tag))) {
        if (text::equalIgnoringCase(line, "EMPTY") || !TelluxHandlerNew::hasAllWords(line, searchText))
            continue;
        auto fields = text::split(line, ",");
        fields.resize(3);
        entries.push_back({type, std::string(fields[0]), std::string(fields[1]), std::string(fields[2])});
    }
    return entries;
}

std::string getImagePath(const Entry& entry) {
    if (text::equalIgnoringCase(entry.image, "tbd.jpg")) return {};
    return helpFolders::fileIn(here(sectionOf(entry.type).pictures), entry.image);
}

bool openPDF(const Entry& entry, const Download& download) {
    const std::string_view folder = sectionOf(entry.type).files;
    if (folder.empty()) {
        if (entry.file.empty()) return refuse("The URL (link) for '" + entry.title + "' does not exist.");
        Utils::openWebLink(entry.file);
        return true;
    }
    const std::string name = entry.file + (fileManager::getExtension(entry.file).empty() ? ".pdf" : "");
    const std::string path = helpFolders::fileIn(here(folder), name);
    if (entry.file.empty() || path.empty() || !helpFolders::isForReading(name))
        return refuse("The file for '" + entry.title + "' does not exist.");
    fileManager::createFolder(here(folder));
    return (fileManager::fileExists(path) || download(onTheSite(folder) + name, path)) &&
           helpFolders::openForReading(path);
}

}  // namespace HelpManager
