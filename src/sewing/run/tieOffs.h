// The stitches that lock the thread at the start and at the end of every section: back and forth over one
// stitch, or with the setting "MICRO" in small steps along it.
#pragma once

namespace stitchSupport {

enum class TieOff { start, end };

/// At the start it leaves the sewing machine on; micro stitches have then sewn the stitch, and the index is
/// that of the next one. At the end it leaves the machine off, and the carriage at the end of the stitch.
///
/// False when it was stopped: the machine is off, and the request still stands.
bool tieOff(int& stitch, TieOff where);

/// For the button of "Stop Tie Offs.txt".
void requestStopTieOffs();

/// Tells the controller the wait mode of the speed profile; tie-offs go without.
void sendWaitMode();

}  // namespace stitchSupport
