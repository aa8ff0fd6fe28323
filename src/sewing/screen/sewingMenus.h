// The dialogs and menus that the sewing screen opens, each with what has to follow from it.
#pragma once

class QWidget;

namespace sewingMenus {

enum class Dialog { methods, sizer, sewing, all };
/// Opens it unless the job forbids that, and places the pattern anew. A paused run stays where it is.
void changeSettings(Dialog dialog);
/// The Settings button: all settings that this job lets the quilter change.
void openSettings();

/// What is needed seldom: the options, the pattern's copyright, and what there is for developers.
void showMore();
/// Whether there is anything in it beside the first two.
bool hasDeveloperTools();

/// The page on the edge-to-edge step that the front panel is at.
bool hasE2eMoreInfo();
void showE2eMoreInfo(const QWidget& screen);

}  // namespace sewingMenus
