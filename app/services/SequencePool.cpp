#include "services/SequencePool.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "platform/DeviceInfoBase.h"
#include "services/DataController.h"

namespace WhApp::Services {

namespace {

constexpr int LastOffset = 40;
constexpr int GapSteps[] = {2, 3, 4};

}  // namespace

SequencePool* SequencePool::getInstance(int sequenceLength) {
    static auto* pool = new SequencePool(sequenceLength);  // never destroyed: it holds only what is shipped
    return pool;
}

SequencePool::Sequences SequencePool::getTableSequences() {
    Sequences runs;
    for (int step = FirstTableStep; step <= LastTableStep; ++step) {
        Sequence& run = runs.emplace_back();
        for (int value = step; value <= MaxValue; value += step) run.push_back(value);
    }
    return runs;
}
SequencePool::Sequences SequencePool::getGapSequences() {
    Sequences runs;
    for (int step : GapSteps) {
        Sequence& run = runs.emplace_back();
        for (int value = 1; value < MaxValue; value += step) run.push_back(value);
    }
    return runs;
}
SequencePool::Sequences SequencePool::parseInitialSequencesJson(const JsonDictionary& json) {
    Sequences sequences;
    for (const JsonDictionary& item : json.getItems(AppManager::get()->getDeviceInfo()->getAppName()))
        sequences.push_back(item.getInts("items"));
    return sequences;
}
SequencePool::Sequences SequencePool::getInitialSequences() {
    const auto sequences = DataController::getInstance()->Request(
        {.localPath = "json/sequences/initial_sequence_data.json"}, parseInitialSequencesJson);
    return sequences ? *sequences : Sequences();
}

bool SequencePool::init() {
    const Sequences tables = getTableSequences(), gaps = getGapSequences();
    for (int offset = 0; offset <= LastOffset; ++offset) {
        const auto addWindows = [&](const Sequences& runs, int unused) {  // values that stay unused at a run's end
            for (const Sequence& run : runs) {
                if (offset + sequenceLength_ + unused > int(run.size())) continue;
                const auto first = run.begin() + offset;
                sequences_.emplace_back(first, first + sequenceLength_);
            }
        };
        addWindows(tables, 0);
        addWindows(gaps, 1);
    }
    std::ranges::stable_sort(sequences_, {}, [](const Sequence& sequence) { return sequence.front(); });
    const Sequences initial = getInitialSequences();
    sequences_.insert(sequences_.begin(), initial.begin(), initial.end());
    // A little variety: neighbours change places by chance, except the very first two.
    for (std::size_t i = 2; i + 1 < sequences_.size(); i += 2) {
        if (randomBelow(2)) std::swap(sequences_[i], sequences_[i + 1]);
    }
    printSequences();
    return true;
}

SequencePool::Sequence SequencePool::getSequenceAtIndex(int index) const {
    return index >= 0 && index < size() ? sequences_[std::size_t(index)] : Sequence();
}

void SequencePool::printSequences() const {
    for (const Sequence& sequence : sequences_) {
        std::vector<std::string> values;
        std::ranges::transform(sequence, std::back_inserter(values), Utilities::itos);
        logDetail(Utilities::convertStringListToString(values, ", "));
    }
}

}  // namespace WhApp::Services
