/*
 * Checks the mounts and network cards that the process sees, installs a system call filter against
 * starting programs, and arms an alarm. ensure takes the filter only after the check has passed,
 * and ends the process at once if either fails.
 */
#include "finger/harmless.h"

#include <QDir>
#include <QNetworkInterface>
#include <QStorageInfo>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <linux/filter.h>
#include <linux/seccomp.h>
#include <sys/prctl.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

bool isEnclosed() {
    // A single writable volume from another device fails the check, and so does a single card that
    // is up, the loopback included.
    const auto isOwnOrSafe = [](const QStorageInfo& disk) {
        return disk.isReadOnly() || disk.device() == "wander";
    };
    const auto isUp = [](const QNetworkInterface& card) {
        return card.flags().testFlag(QNetworkInterface::IsUp);
    };
    const QList<QStorageInfo> disks = QStorageInfo::mountedVolumes();
    const QList<QNetworkInterface> cards = QNetworkInterface::allInterfaces();
    return QStorageInfo::root().device() == "wander" && std::ranges::all_of(disks, isOwnOrSafe) &&
           std::ranges::none_of(cards, isUp);
}

bool forbidOtherPrograms() {
    // The jumps count the rules to skip: execve skips two and execveat one, and both land on the
    // last rule, which answers EACCES. Other calls fall through to the rule that allows them.
    sock_filter rules[] = {
        BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, nr)),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_execve, 2, 0),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_execveat, 1, 0),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ALLOW),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | EACCES),
    };
    const sock_fprog filter{std::size(rules), rules};
    // Without this flag an unprivileged process may not install a filter. TSYNC puts the filter on
    // the threads that already run as well.
    return prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0) == 0 &&
           syscall(SYS_seccomp, SECCOMP_SET_MODE_FILTER, SECCOMP_FILTER_FLAG_TSYNC, &filter) == 0;
}

}  // namespace

void harmless::ensure() {
    if (isEnclosed() && forbidOtherPrograms()) return;
    std::fputs("The finger wanders only where tools/wander has shut it in.\n", stderr);
    std::_Exit(EXIT_FAILURE);
}

void harmless::expectProgress() {
    std::signal(SIGALRM, [](int) {
        std::fputs("The program hangs.\n", stderr);
        std::abort();
    });
    // A new alarm replaces the pending one, so steady calls keep it from going off.
    alarm(600);
}
