// Whether the wizard and the sewing screen open their tutorials by themselves ("Auto Open"). It is kept in a
// file with every change, so nobody has to load or save it.
#pragma once

namespace teachMode {

/// Until it has been switched off.
bool isOn();
void set(bool on);

}  // namespace teachMode
