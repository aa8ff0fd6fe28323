// Makes the help that ships from its plain-text sources, for tools/helpFiles and its test. docs/help.md tells
// how a source is written. Whatever is wrong with one is thrown as a std::runtime_error that names it.
#pragma once

#include <QString>

#include <map>
#include <string>
#include <vector>

namespace helpSources {

/// The lines "name: value" that stand at the start of a source, or right below a heading.
using Settings = std::map<std::string, std::string>;

struct Page {
    std::string title;
    Settings settings;
    std::vector<std::string> paragraphs;
};

struct Source {
    std::string name;  // of its file, without ".txt"
    Settings settings;
    std::vector<Page> pages;
};

/// All sources in a real folder, in the order of their names.
std::vector<Source> readAll(const QString& folder);

/// The files below the install folder that the sources in `documents` and `slides` of a real folder make.
struct Files {
    std::map<std::string, std::string> texts;     // by path: the text
    std::map<std::string, std::string> pictures;  // by path: the real file that it is made from
};
Files make(const QString& sources);

/// Into the install folder.
void write(const Files& files);

}  // namespace helpSources
