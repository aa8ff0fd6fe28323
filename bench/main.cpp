// The main function of every benchmark program. A measure is a pair of benchmarks: NAME/measured, with the
// counter "allowed", and NAME/baseline. What counts is how many times as long as the baseline the measured
// one takes, at best, in the same run: that says the same on a slow machine and on a fast one.
#include "quietPlatform.h"

#include <QApplication>

#include <algorithm>
#include <benchmark/benchmark.h>
#include <cstdio>
#include <limits>
#include <map>
#ifdef __GLIBC__
#include <malloc.h>
#endif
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
            const std::string pair = name.substr(0, slash);
            Measure& measure = measures[pair + run.run_name.args];
            measure.pair = pair;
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

    /// A filter for the measures that are over; empty when there are none.
    std::string tooSlow() const {
        std::string pairs;
        for (const auto& [name, measure] : measures)
            if (measure.isWhole() && measure.ratio() > measure.allowed)
                pairs += (pairs.empty() ? "^(" : "|") + measure.pair;
        return pairs.empty() ? pairs : pairs + ")/(measured|baseline)";
    }

    /// Prints one line for each measure. False when one is over or broken.
    bool conclude() const {
        bool isGood = !measures.empty();
        for (const auto& [name, measure] : measures) {
            const std::string verdict = !measure.fault.empty() ? "BROKEN: " + measure.fault
                                        : !measure.isWhole()   ? "BROKEN: half of the pair is missing"
                                        : measure.ratio() > measure.allowed ? "TOO SLOW"
                                                                            : "";
            std::printf("%-32s %8.2f  allowed %5.2f  %s\n", name.c_str(), measure.ratio(), measure.allowed,
                        verdict.c_str());
            isGood = isGood && verdict.empty();
        }
        return isGood;
    }

  private:
    struct Measure {
        std::string pair, fault;
        double measured = never, baseline = never, allowed = 0;

        bool isWhole() const { return fault.empty() && measured < never && baseline < never; }
        double ratio() const { return measured / baseline; }
    };
    std::map<std::string, Measure> measures;
};

}  // namespace

int main(int argc, char* argv[]) {
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
    quietPlatform();
    const QApplication application(argc, argv);
#ifdef __GLIBC__
    // Memory stays with the program: how long the system takes to hand out more is no work of ours.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
    mallopt(M_TOP_PAD, 1 << 28);
#endif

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
    // On a busy machine the best may take longer to show.
    for (int round = 0; round < 3 && !reporter.tooSlow().empty(); ++round)
        benchmark::RunSpecifiedBenchmarks(&reporter, reporter.tooSlow());
    return reporter.conclude() ? 0 : 1;
}
