// A journey in which the quilt lies under the needle: it is moved between the parts of the job, the needle is
// led to places and marks on it, and the thread stays in it. See support/Fabric.h.
#pragma once

#include "journeys/Journey.h"
#include "support/Fabric.h"
#include "zones/model/Zone.h"

class FabricJourney : public Journey {
  protected:
    /// A frame with rails in place of the hoop.
    void useRails();

    // Steps on the sewing screen

    /// Shows the program the corners of a new safe area, of this size.
    void showSafeArea(MyPoint size, Where where = Where::current());
    /// Leads the needle over a place of the quilt, and touches the button there.
    void pressOver(std::function<MyPoint()> onQuilt, std::string_view button, Where where = Where::current());
    /// Sews what is shown into the fabric.
    void sewIntoFabric(std::string_view button = "Sew", Where where = Where::current());

    // Of a job in zones

    /// Where a quilter finds a corner of the zone at work: on its mark, or else as it was designed, which is
    /// no place that he could find in mid-quilt.
    MyPoint markOf(ZoneCorner corner) const;
    /// "Next Zone", each of so many marks, and the advice on moving the fabric. It is laid with the next
    /// zone's first corner beneath the needle, turned by so much.
    void goToNextZone(int marks, ZoneCorner first, double degrees, Where where = Where::current());
    /// The last step of the first day. The thread stays in the quilt.
    void leaveUntilNextDay();
    /// The first steps of the next one: the project that was saved, from that zone on.
    void goOnWithTheQuilt(std::string_view project, MyPoint safeArea, std::string_view zone,
                          Where where = Where::current());

    Fabric fabric;
};
