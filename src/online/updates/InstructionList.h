// The list that a delivered update brings along: what to do with each of its files. An update that was cut
// off goes on where it stopped.
//
// For that the list on the disk is shortened to what is still to be done, but only now and then: a long one
// would take minutes otherwise. So the last lines before the cut are carried out once more. That is harmless
// as long as none of them undoes another: no two lines between two changes of the disk concern one file.
#pragma once

#include <set>
#include <string>

class InstructionList {
  public:
    /// False when no update waits.
    bool read();

    /// Goes to the next line. False behind the last one, and when the disk cannot follow: see isStuck().
    bool next();
    /// Then nothing more may be done until the next start.
    bool isStuck() const { return hasFailed; }

    const std::string& operation() const { return currentOperation; }
    const std::string& argument() const { return currentArgument; }
    /// Whether an update that was cut off may have carried out this line already.
    bool mayBeDone() const { return isResumed; }

    /// Leaves the current line for the next start, as later lines for the same file must then be left.
    void putOff();
    bool mustWait() const;
    bool hasPutOff() const { return !filesPutOff.empty(); }

  private:
    void readLine();
    bool save(std::size_t fromLine);

    std::string lines;         // without the one that ends the list, each with its line end
    std::size_t nextLine = 0;  // where it begins
    std::string currentOperation, currentArgument;

    bool isResumed = false;  // until the list is saved
    bool mustSave = false;   // before the next line is carried out
    bool hasFailed = false;
    std::set<std::string> filesSinceSaved;

    std::string linesPutOff;
    std::set<std::string> filesPutOff;
};
