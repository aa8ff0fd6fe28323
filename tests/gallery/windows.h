// The windows in which the program asks, each behind a button that tells what it answered.
#pragma once

class QLabel;
class QWidget;

QWidget* windowsPage(QLabel* lblAnswer);
