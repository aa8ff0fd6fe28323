#include "carriage/link/linkState.h"

#include "carriage/link/commandPages.h"
#include "core/program/runMode.h"
#include "pattern/files/Encryption.h"

#include <QThread>

#include <utility>

namespace usbLink {

bool isSimulation() {
    return Encryption::state.operatingMode == runMode::simulation;
}

bool isBusy() {
    return state.isOpening || state.firmwareLoaderOpen || !commandPages::state.commandPage.empty() ||
           state.exchangeLevel == QThread::currentThread()->loopLevel();
}

Exchange::Exchange()
    : outerLevel(std::exchange(state.exchangeLevel, QThread::currentThread()->loopLevel())) {}

}  // namespace usbLink
