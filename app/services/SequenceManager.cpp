#include "services/SequenceManager.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "storage/DataStore.h"

namespace WhApp::Services {

namespace {

constexpr int LastSequences = 50;  // at the pool's end, drawn from once the child has done them all
constexpr int CallsBeforeSecondBlank = 9;

}  // namespace

SequenceManager* SequenceManager::create(std::string_view name, int sequenceLength) {
    return make<SequenceManager>(name, sequenceLength);
}
SequenceManager::SequenceManager(std::string_view name, int sequenceLength)
    : progressionKey_("SeqMgrProgressionIndexKey_" + std::string(name)), sequenceLength_(sequenceLength) {}

bool SequenceManager::init() {
    pool_ = SequencePool::getInstance(sequenceLength_);
    initialSequenceCount_ = SequencePool::getInitialSequencesSize();
    return Node::init();
}

int SequenceManager::getProgressionIndex() {
    if (AppManager::userSettings()->getKey(progressionKey_).empty()) setProgressionIndex(0);
    return std::max(0, AppManager::userSettings()->getIntKey(progressionKey_));
}
bool SequenceManager::setProgressionIndex(int index) {
    return AppManager::userSettings()->setKey(progressionKey_, Utilities::itos(index));
}

std::vector<int> SequenceManager::getSubSequence() {
    int index = getProgressionIndex();
    const int size = pool_->size();
    if (index >= size) index = Utilities::getRandomNumberWithinRange(size - LastSequences, size - 1);
    return pool_->getSequenceAtIndex(index);
}

std::vector<int> SequenceManager::getOptions(const std::vector<int>& sequence, unsigned count) {
    if (sequence.size() < 2) return sequence;
    const int answer = sequence.back(), step = sequence[1] - sequence[0];
    std::vector<int> options{answer};

    // Now and then a child who has got further finds a second blank, a little before the end.
    const bool isPractised = iterationCounter_++ >= CallsBeforeSecondBlank;
    if (count >= 2 && isPractised && getProgressionIndex() > initialSequenceCount_) {
        const int chance = Utilities::getRandomNumberWithinRange(0, 100), length = int(sequence.size());
        if (chance >= 30 && chance <= 60 && length >= 3)
            options.push_back(sequence[std::size_t(Utilities::getRandomNumberWithinRange(length - 3, length - 1))]);
    }

    std::vector<int> offsets{1, -1, 2, -2, 3, -3};
    std::ranges::shuffle(offsets, rng());
    for (int offset : offsets) {
        const int candidate = answer + offset * step;
        if (options.size() < count && std::ranges::find(sequence, candidate) == sequence.end())
            options.push_back(candidate);
    }
    std::ranges::shuffle(options, rng());
    return options;
}

std::unique_ptr<SequenceData> SequenceManager::getSequenceData(unsigned optionCount, unsigned) {
    auto data = std::make_unique<SequenceData>();
    data->sequence = getSubSequence();
    data->options = getOptions(data->sequence, optionCount);
    std::vector<int> shown = data->sequence, offered = data->options;
    std::ranges::sort(shown);
    std::ranges::sort(offered);
    std::ranges::set_intersection(shown, offered, std::back_inserter(data->commonValues));
    return data;
}

int SequenceManager::getNormalizedExperience(int mistakes) {
    return std::clamp(getProgressionIndex() + (mistakes > 0 ? -1 : 1), 0, pool_->size());
}
bool SequenceManager::recordExperience(int mistakes) {
    return setProgressionIndex(getNormalizedExperience(mistakes));
}

}  // namespace WhApp::Services
