// The list that a delivered update brings along: what to do with each of its files. The list on the disk
// always holds what is still to be done, so that an update that was cut off goes on where it stopped.
#pragma once

#include <set>
#include <string>

class InstructionList {
  public:
    /// False when no update waits.
    bool read();

    /// Goes to the next line. False behind the last one.
    bool next();

    const std::string& operation() const { return currentOperation; }
    const std::string& argument() const { return currentArgument; }
    /// Whether an update that was cut off may have carried out this line already.
    bool mayBeDone() const { return isFirst; }

    /// Takes the current line out of the list on the disk. False when that could not be written.
    bool finish() const;

    /// Leaves it there for the next start, as later lines for the same file must then be left.
    bool putOff();
    bool mustWait() const;
    bool hasPutOff() const { return !filesPutOff.empty(); }

  private:
    std::string lines;         // without the one that ends the list, each with its line end
    std::size_t nextLine = 0;  // where it begins
    std::string currentOperation, currentArgument;
    bool isFirst = false;
    std::string linesPutOff;
    std::set<std::string> filesPutOff;
};
