// A growing list of text lines: to build a text piece by piece, or to take one apart.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class StringBuilder {
  public:
    /// "TRUE" once the list has been used, empty before.
    std::string isInitialized() const;

    /// Empties the list. `size` is how many lines are expected, where that is known; it may hold more.
    void clear(int size = 0);
    /// Makes every line empty, but keeps their number.
    void eraseAll();

    /// Appends a line and returns it. A line of one character is repeated `repeat` times.
    const std::string& add(std::string_view line, int repeat = 1, bool clearFirst = false);
    const std::string& addDUP(std::string_view line, int repeat = 1, bool clearFirst = false);
    void addNum(float number);

    std::string getString(std::string_view separator) const;
    int getCount() const;

    /// The line at an index, empty outside the list. With `force`, also what was left behind the end. Like
    /// what add returns, it stands until the list is changed.
    const std::string& getLine(int index, bool force = false) const;
    const std::string& getLastLine() const;

    /// Index -1 stands for the last line in remove and overWrite, and for the end in insert.
    void remove(int index);
    void insert(std::string_view line, int index);
    /// Past the end, it makes the list long enough.
    void overWrite(std::string_view line, int index);
    /// At the end it appends; a line further out is kept, but is no part of the list.
    void setLine(std::string_view line, int index);
    void swapLines(int index1, int index2);
    void reverseList();

    /// Replaces the list by the pieces of a text.
    void loadString(std::string_view text, std::string_view separator);

    /// The lines with their numbers, the one at `markerLine` set off by the marker; and back again, but for
    /// lines that were empty.
    std::string getNumericList(std::string_view marker = {}, int markerLine = -1) const;
    void stripNumbering(std::string_view listing);

    /// The lines as elements "<0>" to "<n-1>", inside an element when a name is given.
    std::string getXML(std::string_view mainTag = {}) const;

    /// The lines in the order of their upper-case forms, joined.
    std::string getSortedList(std::string_view separator, bool descending = false) const;

  private:
    void makeRoomFor(int index);
    void store(std::string line, int index);

    std::vector<std::string> lines;  // the list, and behind it what setLine and remove left there
    int count = 0;
    bool wasCleared = false;
};
