// Files moved in groups: the instructions of a delivered update, the clean-up of old programs at every start,
// and whole folders of documents.
#pragma once

#include <string>
#include <string_view>

namespace fileManager {

/// Carries out one file instruction of an update ("MSG", "DIR", "OVWR", "COPY", "IFPR", "IFNT", "DELE",
/// "DUPL"; any other word does nothing). The list was delivered from outside: an instruction is refused
/// unless its source lies below "newUpdates\" and its destination below the install folder. False when it was
/// refused or failed, also for want of the new file; an installed one is then still there.
bool doCopyJob(std::string_view operation, std::string_view source, std::string_view destination);

/// True when the file was moved; an existing destination is never touched.
bool moveFileIfMissing(std::string_view source, std::string_view destination);

/// Deletes the programs in the install folder that a newer one has taken the place of, and the uninstallers
/// but the newest. Does nothing when the recovery file does not name the installed program.
void removeOldExecutables();

/// Copies a folder's files, under names in lower case, over those of another; with `clearFirst` nothing else
/// stays there. True when all have arrived.
bool copyFolderFiles(std::string_view source, std::string_view destination, bool clearFirst);

/// "rose.kpf (No space left on device)": how a message names a file that the system has just refused.
std::string withReason(std::string_view name);

}  // namespace fileManager
