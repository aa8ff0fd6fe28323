#include "geometry/tiles/fillSteps.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"

#include <cmath>
#include <vector>

namespace MyMath {

namespace {

// Numbers with commas between them. An empty item counts as one.
class List {
  public:
    void add(std::string_view item) {
        if (!isEmpty) text += ',';
        text += item;
        isEmpty = false;
    }
    void add(float number) { add(numbers::toText(number)); }

    std::string text;

  private:
    bool isEmpty = true;
};

// All sequences are worked out in single precision from step to step: their last digits are part of a fill.
template <typename Wave>
std::string waveSteps(int periods, int steps, Wave wave) {
    if (steps <= 1) return "1";
    const float span = toSingle(periods * pi);
    const float increment = span / static_cast<float>(steps - 1);
    List list;
    for (int i = 0; i < steps; ++i)
        list.add(toSingle(wave(double{toSingle(double{increment} * i)})));
    return list.text;
}

// Whole counts that add up to the steps; what is left over goes to the periods in the middle.
std::vector<int> distributeSteps(int periods, int steps) {
    std::vector<int> counts(periods, steps / periods);
    const int rest = steps % periods;
    int first = periods / 2 - rest / 2;
    if (periods % 2 == 0 && rest % 2 != 0) --first;
    for (int i = 0; i < rest; ++i)
        ++counts[first + i];
    return counts;
}

// The steps of one ramp after its start, which is the end of the ramp before it.
void addRamp(List& list, float start, int count) {
    if (count < 1) return;
    const float step = -2 * start / static_cast<float>(count);
    for (int i = 1; i <= count; ++i)
        list.add(toSingle(start + double{step} * i));
}

}  // namespace

std::string getSineSteps(int periods, int steps) {
    return waveSteps(periods, steps, [](double angle) { return std::sin(angle); });
}

std::string getCosSteps(int periods, int steps) {
    return waveSteps(periods, steps, [](double angle) { return std::cos(angle); });
}

std::string getLogScaleSteps(float factor, int steps) {
    List list;
    float term = 1;
    float sum = 0;
    for (int i = 0; i < steps; ++i) {
        sum = toSingle(double{sum} + term);
        list.add(term);
        term = toSingle(double{term} * factor);
    }
    return list.text + ':' + numbers::toText(sum);
}

std::string getSymmetricLogScaleSteps(float factor, int steps) {
    std::vector<float> terms;
    float term = 1;
    for (int i = 0; i < steps / 2; ++i) {
        terms.push_back(term);
        term = toSingle(double{term} * factor);
    }
    const std::vector<float> wayBack(terms.rbegin(), terms.rend());
    if (steps % 2 == 1) terms.push_back(toSingle(double{term} * factor));
    terms.insert(terms.end(), wayBack.begin(), wayBack.end());

    List list;
    float sum = 0;
    for (const float value : terms) {
        list.add(toSingle(numbers::roundTo(value, 4)));
        sum = toSingle(double{sum} + value);
    }
    return list.text + ':' + numbers::toText(sum);
}

std::string getLinearScaleSteps(int periods, int steps) {
    if (periods < 1 || steps < 0) return {};
    List ramps;
    float start = 1;
    for (int count : distributeSteps(periods, steps)) {
        List ramp;
        if (ramps.text.empty()) {
            ramp.add(start);
            --count;
        }
        addRamp(ramp, start, count);
        ramps.add(ramp.text);
        start = -start;
    }
    return ramps.text;
}

}  // namespace MyMath
