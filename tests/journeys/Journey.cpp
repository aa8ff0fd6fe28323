/*
 * Gives each journey a process of its own and runs the whole program in it against a simulated
 * controller. When several tests are to run, the environment here starts this executable once for
 * each and ends with their joint result. With a single test, the constructor prepares folder, run
 * mode and network, the methods queue steps, and go builds the program and takes them. For a next
 * day the same test is started again, with the old folder named in an environment variable.
 */
#include "journeys/Journey.h"

#include "carriage/link/controllerOrigin.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "core/program/runMode.h"
#include "shell/frmMaster.h"
#include "shell/Wiring.h"
#include "support/Desktop.h"
#include "support/firstAnswers.h"
#include "support/house.h"

#include <QCoreApplication>
#include <QNetworkProxy>
#include <QProcess>

#include <cstdio>

namespace {

/// The install folder of the day before.
constexpr const char* nextDay = "MORVANE_NEXT_DAY";

bool passesAlone(const testing::TestInfo& test) {
    // A child process inherits these variables. It would then share out its single test as well,
    // and on any shard but the first it would run nothing and still pass.
    qunsetenv("GTEST_TOTAL_SHARDS");
    qunsetenv("GTEST_SHARD_INDEX");
    const QString name = QString::fromStdString(std::string(test.test_suite_name()) + '.' + test.name());
    QProcess process;
    process.setProcessChannelMode(QProcess::MergedChannels);
    process.start(QCoreApplication::applicationFilePath(), {QStringLiteral("--gtest_filter=") + name});
    // There is no time limit, since a journey may take longer than the usual 30 seconds.
    process.waitForFinished(-1);
    // A crash has to count as a failure too, whatever its exit code.
    const bool hasPassed = process.exitStatus() == QProcess::NormalExit && process.exitCode() == 0;
    if (!hasPassed) std::printf("%s%s failed.\n", process.readAll().constData(), qPrintable(name));
    std::fflush(stdout);
    return hasPassed;
}

/// The program's values are as new only in a new process: so this one starts one for each of several tests.
class ProcessForEach : public testing::Environment {
    void SetUp() override {
        const testing::UnitTest& all = *testing::UnitTest::GetInstance();
        // This ends the recursion: a child has one test to run and goes on to it here.
        if (all.test_to_run_count() < 2) return;
        int failed = 0;
        for (int i = 0; i < all.total_test_suite_count(); ++i) {
            const testing::TestSuite& suite = *all.GetTestSuite(i);
            for (int j = 0; j < suite.total_test_count(); ++j)
                if (suite.GetTestInfo(j)->should_run()) failed += !passesAlone(*suite.GetTestInfo(j));
        }
        std::printf("%d of %d failed.\n", failed, all.test_to_run_count());
        std::fflush(stdout);
        // Leaves before the tests would run a second time in this process. _Exit does not flush
        // the output, hence the fflush before it.
        std::_Exit(failed > 0 ? EXIT_FAILURE : EXIT_SUCCESS);
    }
};

// The variable exists so that the registration runs before main. GoogleTest owns the environment
// and deletes it.
[[maybe_unused]] const auto* const processForEach = testing::AddGlobalTestEnvironment(new ProcessForEach);

}  // namespace

Journey::Journey() {
    if (isNextDay()) {
        platform::setInstallFolder(qEnvironmentVariable(nextDay));
    } else {
        // The result is the text of an error, so an empty one means that the folder was laid out.
        EXPECT_EQ(house::layOut(platform::realPath(folder.path())).toStdString(), "");
        answerFirstQuestions(folder);
    }
    runMode::choose(runMode::simulation);
    // Nobody listens there.
    QNetworkProxy::setApplicationProxy({QNetworkProxy::HttpProxy, QStringLiteral("127.0.0.1"), 1});
    pictureFolder = house::pictureFolder(testing::UnitTest::GetInstance()->current_test_info()->name());
}

Journey::~Journey() {
    // The members are destroyed after this body, so the ports are closed while the simulated
    // devices still exist.
    rvCalibrate::closeFtdiPorts();
}

void Journey::plugInNewCarriage() {
    // The device and the run mode are set at once, before go starts the program. What follows are
    // steps.
    ports.devices = {&controller};
    runMode::choose(runMode::normal);
    expectText("move the carriage to the center");
    touch("OK");
    expectText("The carriage is connected");
    then([this] { controller.clearLog(); });
}

void Journey::plugInCarriage() {
    plugInNewCarriage();
    then([] { controllerOrigin::state = {}; });
}

void Journey::pushCarriage(MyPoint to, Where where) {
    const auto attempt = [this, to](QWidget&, Hand&) {
        return controller.push(to) ? QString() : QStringLiteral("the motors hold it");
    };
    step(QStringLiteral("push the carriage"), attempt, where);
}

void Journey::unplugInAMove() {
    then([this] {
        // The flag lives in the lambda, so the first command with MA pulls the cable and later
        // ones do nothing.
        controller.onCommand = [this, isOff = false](const std::string& command) mutable {
            if (isOff || !command.starts_with("MA")) return;
            isOff = true;
            controller.unplug();
        };
    });
}

void Journey::go() {
    // The surroundings are built before the main window and, in reverse order, taken down after
    // it.
    const Desktop desktop;
    const Wiring wiring;
    usbLink::state.ports = &ports;
    frmMaster master;
    walk([&master] { master.show(); });
}

bool Journey::isNextDay() {
    return qEnvironmentVariableIsSet(nextDay);
}

void Journey::goOnNextDay() {
    // The child process inherits the variable. It is removed again so that this process does not
    // count as the next day.
    qputenv(nextDay, platform::realPath(folder.path()).toUtf8());
    EXPECT_TRUE(passesAlone(*testing::UnitTest::GetInstance()->current_test_info())) << "on the next day";
    qunsetenv(nextDay);
}
