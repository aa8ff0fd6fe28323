// The state of the program and the machine at a glance, for a quilter and for whoever helps her.
#pragma once

#include <string>

namespace StatusReport {

std::string report();

/// Shows the report.
void makeStatusSummary();

}  // namespace StatusReport
