// From the start of the program until its home screen can be used, on a machine without a network, however
// many patterns there are.
#include <QProcess>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>
#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

/// An install folder as somebody has it who has used the program before.
class Installation {
  public:
    // Copies the resources, links the program into the folder and writes the settings files, then
    // adds as many pattern files as asked for. With 20 they run from "Pattern 0" to "Pattern 19".
    explicit Installation(int patterns) {
        fs::copy(RESOURCES, root, fs::copy_options::recursive);
        // A hard link takes no copying, but it works only within one file system. That is why the
        // folder is made beside the program.
        fs::create_hard_link(PROGRAM, program());
        write("supt/auxfiles/LicenseAgreementResponse.txt", "<0> TRUE </0>");
        write("supt/auxfiles/frametype.txt", "<FRAMETYPE>HOOP</FRAMETYPE>");
        write("supt/auxfiles/framenames.txt", "<SELECTED>HOOP</SELECTED>");
        write("supt/SewModels/selectedSewModel.txt",
              "<0>Simulated,0,Long Arm,0,0,0,0,None,sim,00,STD,SIM</0>");
        write("supt/auxfiles/noCarriage.txt", "");
        for (int i = 0; i < patterns; ++i)
            write("Patterns/Continous Line/Pattern " + std::to_string(i) + ".kpf",
                  "HV PATTERN FORMAT \r\n0\r\n");
    }
    std::string program() const { return root / "Morvane"; }

  private:
    void write(const std::string& path, const char* text) const {
        // Does nothing where the folder exists already, so the files can be written in any order.
        fs::create_directories((root / path).parent_path());
        std::ofstream(root / path) << text;
    }

    // Must be declared before root, which is initialized from its path. Qt replaces the six X with
    // letters that make the name unique, and deletes the folder with the object.
    QTemporaryDir folder{QString::fromUtf8(PROGRAM "-XXXXXX")};
    fs::path root = folder.path().toStdString();
};

/// False when it does not start. The program still runs then.
bool startUntilReady(QProcess& process, const std::string& program) {
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    // Turns on the debug messages of this logging category; the loop below looks for "ready" in
    // what the program prints.
    environment.insert(QStringLiteral("QT_LOGGING_RULES"), QStringLiteral("morvane.start.debug=true"));
    process.setProcessEnvironment(environment);
    // Qt logs to the error channel by default, so both channels are read as one.
    process.setProcessChannelMode(QProcess::MergedChannels);
    process.start(QString::fromStdString(program), {});
    QByteArray said;
    // The output is collected, so a word split between two reads is still found. The wait also
    // ends when the program exits or says nothing for Qt's default time of 30 seconds.
    while (!said.contains("ready") && process.waitForReadyRead())
        said += process.readAll();
    return said.contains("ready");
}

void end(QProcess& process) {
    process.kill();
    // Waits for the end, so that the next start does not compete with a program that is still
    // closing.
    process.waitForFinished();
}

void startAgainAndAgain(benchmark::State& state, const std::string& program) {
    for (auto _ : state) {
        QProcess process;
        // Leaving here destroys the process object, which kills a program that still runs.
        if (!startUntilReady(process, program)) return state.SkipWithError("does not start");
        // Ending the program is kept out of the measured time.
        state.PauseTiming();
        end(process);
        state.ResumeTiming();
    }
}

void startProgram(benchmark::State& state) {
    const Installation installation(static_cast<int>(state.range(0)));
    QProcess firstStart;  // makes the settings files
    // The result is not looked at: a program that does not start is reported by the loop that
    // follows.
    startUntilReady(firstStart, installation.program());
    end(firstStart);
    startAgainAndAgain(state, installation.program());
    state.counters["allowed"] = 4;
}

void startEmptyWindow(benchmark::State& state) {
    startAgainAndAgain(state, EMPTY_WINDOW);
}

// Real time is measured because the work is done in another process, whose processor time would
// not be counted here. The baseline ignores the number and takes the same ones to keep the pairs
// alike.
BENCHMARK(startProgram)->Name("start/measured")->Arg(20)->Arg(2000)->UseRealTime();
BENCHMARK(startEmptyWindow)->Name("start/baseline")->Arg(20)->Arg(2000)->UseRealTime();

}  // namespace
