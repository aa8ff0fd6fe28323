// Turns many files of other programs into native patterns in "Patterns\Batch", one after another and without
// a word to the user: frmBatchImportStatus tells him what became of each.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <unordered_set>

class BatchImport {
  public:
    enum class Result { imported, hasSplines, noData, invalid, noSource, notSaved, kept, sameName };

    /// Makes the folder.
    BatchImport();

    /// How many of the files would replace a pattern that is there.
    int countImportedBefore(std::span<const std::string> paths) const;
    /// Until then such patterns are kept.
    void allowOverwriting() { before.clear(); }

    /// With its thumbnail. The design in hand stays as it is.
    Result importFile(const std::string& path);

    static std::string_view statusWord(Result result);

  private:
    // Names in lower case
    std::unordered_set<std::string> before, written;
};
