/*
 * Turns plain text sources into the help documents and slide shows that the program displays.
 * readAll parses each text file into a Source with settings and pages, and make turns these into a
 * Files value: texts by the path they go to, and pictures by the path they go to with the path
 * they come from. Only write touches the disk for output, so a fault in a source throws before
 * anything is written. Faults in the sources carry the name of the file at fault.
 */
#include "help/authoring/helpSources.h"

#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/HelpDocument.h"
#include "help/documents/helpFolders.h"
#include "help/documents/helpPictures.h"
#include "help/documents/TelluxHandlerNew.h"
#include "platform/paths.h"
#include "ui/ImageLoader.h"
#include "ui/pictureFile.h"
#include "ui/wizard/WizManager.h"

#include <QDir>
#include <QPainter>
#include <QSvgRenderer>

#include <stdexcept>

namespace helpSources {

using xmiUtils::makeTag;

namespace {

// A line that starts with any other word and a colon is ordinary text.
constexpr std::string_view settingNames[] = {"type", "context", "keywords", "menu", "order",
                                             "play", "picture", "link",     "url"};

// Throws if the condition does not hold, so the code after a call can rely on it.
void require(bool holds, const Source& source, const std::string& fault) {
    if (!holds) throw std::runtime_error(source.name + ".txt: " + fault);
}

std::string valueOf(const Settings& settings, const std::string& name, const std::string& otherwise = {}) {
    const auto found = settings.find(name);
    return found == settings.end() ? otherwise : found->second;
}

// Reads line by line. "# " opens a page, settings stand directly below a heading or before the
// first one, and blank lines part the paragraphs. Lines that follow each other are joined into one
// paragraph.
Source parse(std::string name, std::string_view file) {
    Source source{std::move(name), {}, {}};
    bool goesOn = false;
    // Kept in a variable of its own, because the pieces looked at below are views into it.
    const std::string lines = text::replaceAll(file, "\r", "");
    for (const std::string_view untrimmed : text::split(lines, "\n")) {
        // Without ": " the search finds nothing and the word is the whole line; this is how a line
        // that is no setting is recognised below.
        const std::string_view line = text::trim(untrimmed), word = line.substr(0, line.find(": "));
        // Fetched anew for each line, as adding a page can move the others in memory.
        Page* const page = source.pages.empty() ? nullptr : &source.pages.back();
        // The texts end up between tags, where these characters would be taken for markup.
        require(line.find_first_of("<>") == std::string_view::npos, source, "'<' and '>' cannot be shown");
        if (line.starts_with("# ")) {
            source.pages.push_back({std::string(line.substr(2)), {}, {}});
        } else if (word != line && std::ranges::count(settingNames, word) > 0 &&
                   (!page || page->paragraphs.empty())) {
            (page ? page->settings : source.settings)[std::string(word)] =
                text::trim(line.substr(word.size() + 1));
        } else if (!line.empty()) {
            require(page, source, "there is text before the first heading");
            // A blank line before this one, or a page without text so far, starts a new paragraph.
            // From its first paragraph on, a page takes no more settings, so "link: see below" is
            // then plain text.
            if (!goesOn || page->paragraphs.empty()) page->paragraphs.emplace_back();
            std::string& paragraph = page->paragraphs.back();
            // A list item begins with "- " or a number of at most two digits, such as "7. " or
            // "12. ". With "100. " the dot stands at index 3, and the line simply continues the
            // paragraph.
            const bool isItem = line.starts_with("- ") || (line.find(". ") <= 2 && numbers::toInt(line) > 0);
            // Items keep a line of their own within the paragraph, while other lines are joined
            // with a blank.
            if (!paragraph.empty()) paragraph += isItem ? text::lineEnd : " ";
            paragraph += line.starts_with("- ") ? "•" + std::string(line.substr(1)) : std::string(line);
        }
        goesOn = !line.empty();
    }
    require(!source.pages.empty(), source, "there is no heading");
    return source;
}

/// One of the program's pictures, or a file in "pictures" beside the sources.
std::string pictureOf(const Page& page, const Source& source, const QString& sources) {
    const std::string name = valueOf(page.settings, "picture");
    if (name.empty()) return {};
    const QString own = sources + QStringLiteral("/pictures/") + QString::fromStdString(name);
    // A picture beside the sources goes before one of the program's with the same name.
    const QString file = QFile::exists(own) ? own : pictureFile(ImageLoader::basePath() + name);
    require(!file.isEmpty(), source, "there is no picture " + name);
    return platform::programPath(file);
}

std::string joined(std::span<const std::string> paragraphs) {
    return text::join(paragraphs, "\r\n\r\n");
}

// Each source becomes one folder named after its first heading, holding "index.txt" and the
// pictures of its pages. A TESTDRIVE source goes to one fixed folder instead.
void addDocument(const Source& source, const QString& sources, Files& files) {
    const std::string title = source.pages.front().title, type = valueOf(source.settings, "type", "HELP");
    require(helpFolders::isDocumentName(title), source, "the title cannot name a folder");
    const std::string folder = type == "TESTDRIVE"
                                   ? ContextHelpManager::TelluxPath(R"(TelluxMaker\TestDrive\)")
                                   : TelluxHandlerNew::getFolderpath("LOCAL", title);
    HelpDocument document;
    for (const Page& written : source.pages) {
        // Checked before the page is added, since the document would otherwise find the title in
        // the page itself.
        require(HelpDocument::canBeTitle(written.title) && document.indexOf(written.title) < 0, source,
                "'" + written.title + "' has a comma, or stands twice");
        require(!written.paragraphs.empty(), source, "'" + written.title + "' has no text");
        ContextHelpScreen& page = document.pages.emplace_back();
        page.setNew(written.title);
        page.text1Color = page.text2Color = numbers::toText(0x2B2822);  // the ink of all screens
        page.link = valueOf(written.settings, "link");
        // The address matters only with a link, so its default is filled in only then.
        if (!page.link.empty()) page.url = valueOf(written.settings, "url", "OPENNEWTELLUX");
        page.Text1 = joined(written.paragraphs);
        const std::string picture = pictureOf(written, source, sources);
        // A page without a picture is finished here, with all its paragraphs in the first text
        // box.
        if (picture.empty()) continue;
        // Named after the title and given ".jpg" whatever the original is, because write draws
        // these pictures anew.
        page.pic = KeyUtils::removeBlanks(written.title) + ".jpg";
        require(helpFolders::isBareName(page.pic), source, "'" + written.title + "' cannot name a picture");
        // With a picture the first paragraph goes into the first box and the rest into the second.
        // If there is just one paragraph, the second box stays empty.
        page.Text1 = written.paragraphs.front();
        page.text2 = joined(std::span(written.paragraphs).subspan(1));
        page.iFrameAnchor = "R";
        page.iFrameLeft = "0.8";
        page.iFrameWidth = page.iFrameHeight = "0.2";
        page.imageWidth = page.imageHeight = "2";
        files.pictures[folder + page.pic] = picture;
    }
    // The page titles are added to the keywords, so that a search can also find the document by
    // its headings.
    std::string keywords = valueOf(source.settings, "keywords");
    for (const Page& page : source.pages)
        keywords += ' ' + page.title;
    files.texts[folder + "index.txt"] = document.sealed(
        {valueOf(source.settings, "context", "ALL"), "", "ALL", type, text::upperCase(keywords)});
}

/// Its name in the viewer's folder, into which it is copied unless it lies there.
std::string slidePicture(const std::string& picture, const std::string& nameOfCopy, Files& files) {
    if (picture.empty()) return {};
    const std::string folder = WizManager::getTutorialImageFolder();
    std::string name = fileManager::getFileName(picture);
    // Real paths are compared, so that a picture already in the viewer's folder is used under its
    // own name and not copied.
    if (platform::realPath(folder + name) == platform::realPath(picture)) return name;
    // The copy is named after the source and the slide: slide 3 of "tour" with a PNG gives
    // "tour3.png".
    std::string copy = nameOfCopy + '.' + fileManager::getExtension(picture);
    files.pictures[folder + copy] = picture;
    return copy;
}

void addSlides(const Source& source, const QString& sources, Files& files) {
    const int count = static_cast<int>(source.pages.size());
    const std::string seconds = valueOf(source.settings, "play");
    std::vector<std::string> playlist, slides;
    for (int number = 0; number < count; ++number) {
        const Page& page = source.pages[static_cast<std::size_t>(number)];
        const std::string picture = pictureOf(page, source, sources);
        const std::string image = slidePicture(picture, source.name + numbers::toText(number), files);
        // The first slide has no "BACK" and the last has "CLOSE" for "NEXT". Three slides with a
        // playing time get "PLAY,NEXT", "BACK,NEXT" and "BACK,CLOSE"; a single slide without one
        // gets just "CLOSE".
        const std::string events = std::string(number > 0        ? "BACK,"
                                               : seconds.empty() ? ""
                                                                 : "PLAY,") +
                                   (number + 1 < count ? "NEXT" : "CLOSE");
        // The first heading is already the title of the whole show, so it is not repeated in the
        // slide's text.
        const std::string heading = number > 0 ? page.title + "\r\n\r\n" : std::string();
        slides.push_back(makeTag("\r\n  " + makeTag(events, "EVENTS") + "\r\n  " + makeTag(image, "IMAGE") +
                                     "\r\n  " + makeTag(heading + joined(page.paragraphs), "TEXT") + "\r\n",
                                 number));
        // With 5 seconds and three slides the playlist reads "0:5,1:5,2:5"; without a playing time
        // it stays empty.
        if (!seconds.empty()) playlist.push_back(numbers::toText(number) + ':' + seconds);
    }
    files.texts[WizManager::getWizTavroHelpFolder() + source.name + ".txt"] =
        makeTag(source.pages.front().title, "TITLE") + "\r\n" + makeTag(text::join(playlist, ","), "PLAY") +
        "\r\n" + text::join(slides, text::lineEnd);
}

// Takes a copy because it sorts. The sort is stable, so tutorials with the same order keep the
// sequence by file name from readAll.
std::string menuIndex(std::vector<Source> tutorials) {
    std::ranges::stable_sort(
        tutorials, {}, [](const Source& one) { return numbers::toInt(valueOf(one.settings, "order")); });
    std::vector<std::string> lines;
    // Each frame gets its own list, and a tutorial whose menu setting names both stands in both.
    for (const char* frame : {"hoop", "rail"}) {
        std::vector<std::string> names;
        for (const Source& one : tutorials)
            if (TelluxHandlerNew::hasAllWords(valueOf(one.settings, "menu"), frame))
                names.push_back(one.name);
        lines.push_back(makeTag(text::join(names, "|"), frame));
    }
    return text::join(lines, text::lineEnd);
}

/// In the middle of a white square.
QImage squared(const std::string& path) {
    constexpr int side = 288;
    QImage square(side, side, QImage::Format_RGB32);
    // The format has no transparency, so clear parts of a picture show this white.
    square.fill(Qt::white);
    // Fits a size into the square and centres it, enlarging small pictures too: 576 x 288 becomes
    // 288 x 144 at (0, 72).
    const auto placeOf = [](QSize size) {
        size.scale(side, side, Qt::KeepAspectRatio);
        return QRect({(side - size.width()) / 2, (side - size.height()) / 2}, size);
    };
    QPainter painter(&square);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    if (path.ends_with(".svg")) {
        // A vector drawing is rendered straight at its final size, which keeps it sharp where
        // scaling a bitmap would blur.
        QSvgRenderer drawing(platform::realPath(path));
        drawing.render(&painter, placeOf(drawing.defaultSize()));
    } else {
        const QImage picture = helpPictures::read(path);
        painter.drawImage(placeOf(picture.size()), picture);
    }
    // The painter would otherwise still be at work on the image when it is returned.
    painter.end();
    return square;
}

}  // namespace

// Sorted by name, so the outcome does not depend on the order in which the system lists the files.
// A missing folder gives no sources.
std::vector<Source> readAll(const QString& folder) {
    std::vector<Source> sources;
    for (const QFileInfo& file :
         QDir(folder).entryInfoList({QStringLiteral("*.txt")}, QDir::Files, QDir::Name))
        sources.push_back(parse(file.completeBaseName().toStdString(),
                                fileManager::readTextFile(platform::programPath(file.absoluteFilePath()))));
    return sources;
}

Files make(const QString& sources) {
    Files files;
    for (const Source& source : readAll(sources + QStringLiteral("/documents")))
        addDocument(source, sources, files);
    const std::vector<Source> tutorials = readAll(sources + QStringLiteral("/slides"));
    for (const Source& source : tutorials)
        addSlides(source, sources, files);
    // Without tutorials the index is left out, so that write does not replace an existing one with
    // an empty list.
    if (!tutorials.empty())
        files.texts[WizManager::getWizTavroHelpFolder() + "index.txt"] = menuIndex(tutorials);
    return files;
}

void write(const Files& files) {
    // Creates the folder first and runs the writer only if that succeeded. The first failure
    // throws and ends the whole run; files written before it stay.
    const auto keep = [](const std::string& path, const auto& writer) {
        if (!fileManager::createFolder(fileManager::getFolder(path)) || !writer())
            throw std::runtime_error(path + " cannot be written");
    };
    for (const auto& text : files.texts)
        keep(text.first, [&] { return fileManager::updateTextFile(text.first, text.second); });
    for (const auto& picture : files.pictures) {
        // The folder tells the two kinds of picture apart: those of slides are copied unchanged
        // and keep their format, those of documents are drawn into a white square.
        const bool isOfSlide = picture.first.starts_with(WizManager::getTutorialImageFolder());
        keep(picture.first, [&] {
            return isOfSlide ? fileManager::copyFileOver(picture.second, picture.first)
                             : helpPictures::write(squared(picture.second), picture.first);
        });
    }
}

}  // namespace helpSources
