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
    explicit Installation(int patterns) {
        fs::copy(RESOURCES, root, fs::copy_options::recursive);
        fs::create_hard_link(PROGRAM, program());
        write("supt/auxfiles/LicenseAgreementResponse.txt", "<0> TRUE </0>");
        write("supt/auxfiles/frametype.txt", "<FRAMETYPE>HOOP</FRAMETYPE>");
        write("supt/auxfiles/framenames.txt", "<SELECTED>HOOP</SELECTED>");
        write("supt/SewModels/selectedSewModel.txt",
              "<0>Simulated,0,Long Arm,0,0,0,0,None,sim,00,STD,SIM</0>");
        for (int i = 0; i < patterns; ++i)
            write("Patterns/Continous Line/Pattern " + std::to_string(i) + ".kpf",
                  "HV PATTERN FORMAT \r\n0\r\n");
    }
    std::string program() const { return root / "Morvane"; }

  private:
    void write(const std::string& path, const char* text) const {
        fs::create_directories((root / path).parent_path());
        std::ofstream(root / path) << text;
    }

    QTemporaryDir folder{QString::fromUtf8(PROGRAM "-XXXXXX")};
    fs::path root = folder.path().toStdString();
};

void startUntilReady(benchmark::State& state, const std::string& program) {
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert(QStringLiteral("QT_LOGGING_RULES"), QStringLiteral("morvane.start.debug=true"));
    environment.insert(QStringLiteral("QT_MESSAGE_PATTERN"), QStringLiteral("%{message}"));
    for (auto _ : state) {
        QProcess process;
        process.setProcessEnvironment(environment);
        process.start(QString::fromStdString(program), {});
        QByteArray said;
        while (!said.contains("ready") && process.waitForReadyRead())
            said += process.readAllStandardError();
        state.PauseTiming();
        if (!said.contains("ready")) state.SkipWithError("does not start");
        process.kill();
        process.waitForFinished();
        state.ResumeTiming();
    }
}

void startProgram(benchmark::State& state) {
    const Installation installation(static_cast<int>(state.range(0)));
    startUntilReady(state, installation.program());
    state.counters["allowed"] = 4;
}

void startEmptyWindow(benchmark::State& state) {
    startUntilReady(state, EMPTY_WINDOW);
}

BENCHMARK(startProgram)->Name("start/measured")->Arg(20)->Arg(2000)->UseRealTime();
BENCHMARK(startEmptyWindow)->Name("start/baseline")->Arg(20)->Arg(2000)->UseRealTime();

}  // namespace
