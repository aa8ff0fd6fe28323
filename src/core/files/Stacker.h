// The undo history of an editor: at most 100 numbered snapshot files, used in a ring. The editor writes and
// reads the files itself; the stack says which number is next, and lets a later run resume the history.
#pragma once

#include <functional>
#include <string>
#include <string_view>

class Stacker {
  public:
    /// Every file of the stack begins with this text; the editor appends kind, number and extension.
    const std::string& stackFileName() const { return fileName; }

    /// The number of the current snapshot, 1 to 100; 0 for an empty stack.
    int stackPointer() const { return history.pointer; }
    void stackPointer(int number) { history.pointer = number; }

    /// The number under which to write a new snapshot. What could still be redone is dropped.
    int Push();
    /// The same for an editor that writes it at once. False when `write` cannot: then there is no such step,
    /// of which the user is told once, until one can be written again.
    bool pushWritten(const std::function<bool(int number)>& write);

    /// The number of the snapshot to load for an undo or a redo, 0 when there is none.
    int Pop();
    int UnPop();

    /// Whether the last snapshot is there to be resumed.
    bool isWritten() const { return !hasToldOfFailure; }

    /// Empties the stack, down to a history that was kept below; its files stay until they are written over.
    void stackInit();

    /// Names the stack and makes its folder below "Undo\".
    void stackCreate(std::string_view name);

    /// The counters in their file, from which the next run may resume. With `initFirst` nothing is left to
    /// resume, unless it is a history that was kept below.
    void writeStackParms(bool initFirst = false);
    void readStackParms();

    /// Puts the stored counters aside and back. After that the stack is empty, and the next
    /// conditionalStackInit offers them again.
    void preserveStackParms() const;
    void restoreStackParms();

    /// Asks whether to go on with the history of the last run, if there is one; with `compareSession` only
    /// when it was made in the session that is open now. True when its current snapshot is to be shown. After
    /// a "No" the stack is empty; a question that was closed gives nothing up.
    bool conditionalStackInit(bool compareSession);
    /// Puts the steps of the last run below those that are pushed next. Who does not go back to them is
    /// offered them again the next time.
    void keepLastBelow(bool compareSession = false);

    /// The editor opened last; all stacks share it.
    static void setSessionName(std::string_view name);
    static std::string getSessionName();

    /// Makes the history of another stack, given by its parameter file, an empty one.
    static void resetAnySession(std::string_view parameterFile);

    std::string getRecoveryFileName() const { return fileName + "RecoveryFile"; }

  private:
    struct History {
        int pointer = 0;
        int adjust = 0;  // the current snapshot's place among those held: 1 is the oldest
        int depth = 0;   // how many are held
    };
    static std::string toText(const History& history, std::string_view session);
    static History fromText(std::string_view text);
    void forget() {
        history = {};
        keptBelow = 0;
    }

    History history;
    int keptBelow = 0;  // so many of the oldest snapshots held
    bool hasToldOfFailure = false;
    std::string fileName;
    std::string session;
};
