// What the file dialog does for each thing it can be asked for: its title, where it opens, which files it
// lists, and what becomes of the name chosen. The dialog itself only follows these rules.
#pragma once

#include <string>
#include <string_view>

struct DialogRules {
    /// The ways to other folders, besides the path: buttons for the usual ones, or nothing but the way up.
    enum class Bar { none, patterns, quilts, onlyUp };
    enum class Cells { patterns, quilts, borders, duskers };
    enum class Job { open, save, importFiles, exportFile, locate };

    std::string_view title;
    /// A key of the paths file, or a folder below the install folder.
    std::string_view start;
    /// Extensions with blanks between them; "IMPORT" and "EXPORT" stand for the formats of other programs.
    std::string_view fileTypes;
    Bar bar = Bar::none;
    Cells cells = Cells::patterns;
    Job job = Job::open;
    /// What a chosen name must end in.
    std::string_view extension = {};
    /// Whether the folder of the chosen file is where the dialog opens next time.
    bool remembersFolder = false;

    /// For a fileDialog::Mode.
    static const DialogRules& of(int mode);

    std::string startFolder() const;
    /// In upper case, with blanks between them. None stands for every file.
    std::string types() const;

    bool isSaving() const { return job == Job::save || job == Job::exportFile; }
    /// Whether the user may leave some of the types out.
    bool choosesTypes() const;
    /// Dusker designs stay in their own folder.
    bool isLocked() const { return cells == Cells::duskers; }
    /// The path of a chosen name with what its extension must be.
    std::string completed(const std::string& path) const;
};
