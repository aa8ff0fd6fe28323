// Tells why a sewing machine stopped a run by itself. Where a run pauses, this is asked.
#pragma once

namespace MachineUniqueHandler {

/// What a linked machine last said of itself.
struct MachineReport {
    bool hasThread = true;
    bool hasBobbinThread = true;
    bool isRunning = true;
    bool hasFailed = false;
};

/// Alarms that the user wants to hear no more of. The sewing screen starts without any.
struct Alarms {
    bool threadAlarmIgnored = false;
    bool powerAlarmIgnored = false;
};
inline Alarms alarms;

/// When the machine asked for the stop: shows why, beeps, and ends the request.
void showMachineInterrupt(bool& machineStopRequested, const MachineReport& report);

/// After a stop by a sensor: says which one, and lets the user switch its alarm off.
void showSensingAlarm(int sensingCode);

}  // namespace MachineUniqueHandler
