// The index of the online help: the guides, tutorials, videos and designers that the site has for this brand.
// Its last copy serves without a connection.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace HelpManager {

enum class Type { help, tutorials, videos, designers };

struct Entry {
    Type type = Type::help;
    std::string title, file, image;  // `file` is an address for videos and designers
};

/// Fetches the index and the thumbnails that are missing while the program goes on.
void downloadIndexFile(const std::function<void()>& whenDone = {});

/// In the order of the index; with a search, those that have all its words.
std::vector<Entry> makeFilteredList(Type type, std::string_view searchText = {});

/// Empty when it has none.
std::string getImagePath(const Entry& entry);

/// Gets a file from an address to a path, and tells the user how that goes.
using Download = std::function<bool(const std::string& address, const std::string& path)>;

/// Hands a guide, fetched when it is first opened, or an address to the desktop. Says itself why it cannot.
bool openPDF(const Entry& entry, const Download& download);

}  // namespace HelpManager
