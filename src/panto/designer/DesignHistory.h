// The undo steps of the pantograph designer: texts of the whole design, each in a file.
#pragma once

#include "core/files/Stacker.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>

class DesignHistory {
  public:
    /// Empty, whatever an earlier run has left in the folder of that name.
    explicit DesignHistory(std::string_view name);
    void clear();

    /// An edit that has changed nothing is no step.
    void push(std::string snapshot);

    bool canUndo() const { return Stacker(steps).Pop() != 0; }
    bool canRedo() const { return Stacker(steps).UnPop() != 0; }
    /// `restore` gets the snapshot. When it answers false the step is not taken.
    using Restore = std::function<bool(const std::string& snapshot)>;
    void undo(const Restore& restore) { step(&Stacker::Pop, restore); }
    void redo(const Restore& restore) { step(&Stacker::UnPop, restore); }

    /// The file in which the design of the current step was found or saved last.
    std::string& file() { return files[steps.stackPointer()]; }

  private:
    void step(int (Stacker::*move)(), const Restore& restore);
    std::string fileOf(int number) const;

    Stacker steps;
    std::string current;
    std::map<int, std::string> files;
};
