// Hands the help's screens to those who open them, and the home screen's menu to the help.
#pragma once

void wireHelp();
