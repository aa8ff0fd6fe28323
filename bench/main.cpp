// The main function of every benchmark program. A measure is a pair of benchmarks: NAME/measured, with the
// counter "allowed", and NAME/baseline. What counts is how many times as long as the baseline the measured
// one takes, at best, in the same run: that says the same on a slow machine and on a fast one.
#include <QApplication>

#include <algorithm>
#include <benchmark/benchmark.h>
#include <cstdio>
#include <limits>
#include <map>
#include <string>
#include <vector>

namespace {

constexpr double never = std::numeric_limits<double>::infinity();

class RatioReporter : public benchmark::BenchmarkReporter {
  public:
    bool ReportContext(const Context&) override { return true; }

    // Comes once for each repetition. The quickest is the one that was disturbed least.
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.run_type != Run::RT_Iteration) continue;
            const std::string& name = run.run_name.function_name;
            const std::size_t slash = name.rfind('/');
            const std::string role = slash == std::string::npos ? "" : name.substr(slash + 1);
            Measure& measure = measures[name.substr(0, slash) + run.run_name.args];
            const bool countsWaiting = !run.run_name.time_type.empty();
            const double time = (countsWaiting ? run.real_accumulated_time : run.cpu_accumulated_time) /
                                static_cast<double>(run.iterations);
            if (run.error_occurred) {
                measure.fault = run.error_message;
            } else if (role == "baseline") {
                measure.baseline = std::min(measure.baseline, time);
            } else if (role == "measured" && run.counters.contains("allowed")) {
                measure.measured = std::min(measure.measured, time);
                measure.allowed = run.counters.at("allowed");
            } else {
                measure.fault = "is neither a baseline nor has it a ratio allowed";
            }
        }
    }

    /// Prints one line for each measure. False when one is over or broken.
    bool conclude() const {
        bool isGood = !measures.empty();
        for (const auto& [name, measure] : measures) {
            const double ratio = measure.measured / measure.baseline;
            if (!measure.fault.empty()) {
                std::printf("%-32s BROKEN: %s\n", name.c_str(), measure.fault.c_str());
            } else if (!(ratio < never)) {
                std::printf("%-32s BROKEN: one of the pair is missing\n", name.c_str());
            } else {
                std::printf("%-32s %8.2f  allowed %.2f%s\n", name.c_str(), ratio, measure.allowed,
                            ratio > measure.allowed ? "  TOO SLOW" : "");
            }
            isGood = isGood && measure.fault.empty() && ratio <= measure.allowed;
        }
        return isGood;
    }

  private:
    struct Measure {
        double measured = never, baseline = never, allowed = 0;
        std::string fault;
    };
    std::map<std::string, Measure> measures;
};

}  // namespace

int main(int argc, char* argv[]) {
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
    const QApplication application(argc, argv);

    // Short turns, mixed: a disturbance then hits both of a pair, and not all turns of either.
    std::vector<std::string> words = {argv[0], "--benchmark_enable_random_interleaving=true",
                                      "--benchmark_repetitions=12", "--benchmark_min_time=0.03"};
    words.insert(words.end(), argv + 1, argv + argc);
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    int count = static_cast<int>(arguments.size());
    benchmark::Initialize(&count, arguments.data());
    if (benchmark::ReportUnrecognizedArguments(count, arguments.data())) return 1;

    RatioReporter reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);
    return reporter.conclude() ? 0 : 1;
}
