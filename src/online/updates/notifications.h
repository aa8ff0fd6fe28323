// The short notices that the seller publishes on the update site: news, warnings, links. They are kept in a
// signed file, the newest first, for frmNotifications to show.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Utils {

/// Fetches the notices and keeps the new ones; the splash screen says so where that is wanted.
void downloadNotifications(bool showStatus);

/// The same for start-up, which does not wait for it, as soon as it knows that the program is online.
void lookForNotifications(std::function<void()> whenDone = {});

/// The notices that are kept, the newest first.
std::vector<std::string> getNotices();

/// Whether no notice in the store has that notice's title.
bool isNewNotice(std::string_view notice, std::string_view store);

std::string getNotificationsFile();

/// This file is there while there are notices that nobody has looked at yet.
std::string getNewNotificationFile();
void flagNewNotification();
void clearNewNotification();

}  // namespace Utils
