// What is known of an array of lines: where it begins and ends, how far it reaches, and its sections. The
// machine sews a section in one go; between two of them the thread is trimmed. See SegmentArray.
//
// Sections and their places in the sewing order are numbered from 1, as people see them on the screen.
#pragma once

#include "geometry/points/MyPoint.h"

#include <vector>

/// The lines from `first` to `Last`, both included: positions in the array, from 0.
struct Section {
    int first = 0;
    int Last = 0;
    bool Reverse = false;  // drawn from its end to its start
    int seqNum = 0;        // its place in the sewing order

    int count() const { return Last - first + 1; }
};

class sectionInfo {
  public:
    float xFirst = 0, yFirst = 0;  // the start of the first line
    float xLast = 0, yLast = 0;    // the end of the last one
    float xMin = 0, yMin = 0;
    float xMax = 0, yMax = 0;
    float XCenter = 0, YCenter = 0;
    float width = 0, height = 0;

    // In the order of their lines.
    std::vector<Section> sections;

    int totalSections() const { return static_cast<int>(sections.size()); }
    /// Appends a section that is sewn after all others.
    void sectAdd(int first, int last);
    /// Null when there is no such section.
    const Section* section(int number) const;

    /// Gives a section another place in the sewing order; the one that had it takes the old place. Nothing
    /// happens when there is no such section or place.
    void swapSectionNumbers(int number, int newPlace);
    /// The sections' numbers in the order in which they are sewn.
    std::vector<int> sewingOrder() const;
};
