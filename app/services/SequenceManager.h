// Serves the number sequences of one game and remembers how far the child has got: one step on after a
// sequence without mistakes, one back after any other.
#pragma once

#include "services/SequencePool.h"

namespace WhApp::Services {

struct SequenceData {
    std::vector<int> sequence;      // to be shown
    std::vector<int> options;       // offered to the child
    std::vector<int> commonValues;  // numbers of the sequence that are left for the child to fill, ascending
};

class SequenceManager : public Node {
public:
    static SequenceManager* create(std::string_view name, int sequenceLength);
    SequenceManager(std::string_view name, int sequenceLength);
    bool init() override;

    int getProgressionIndex();
    bool setProgressionIndex(int index);
    std::vector<int> getSubSequence();
    std::vector<int> getOptions(const std::vector<int>& sequence, unsigned count);
    std::unique_ptr<SequenceData> getSequenceData(unsigned optionCount, unsigned = 0);
    int getNormalizedExperience(int mistakes);  // the index that `recordExperience` would store
    bool recordExperience(int mistakes);

private:
    SequencePool* pool_ = nullptr;
    int initialSequenceCount_ = 0;
    std::string progressionKey_;
    int sequenceLength_;
    static inline int iterationCounter_ = 0;  // options asked for by all games since the start
};

}  // namespace WhApp::Services
