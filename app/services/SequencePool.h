// Runs of numbers for the sequence games, from easy to hard: a few made by hand, then windows cut from
// the multiplication tables and from counting in steps.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Services {

class JsonDictionary;

class SequencePool {
public:
    using Sequence = std::vector<int>;
    using Sequences = std::vector<Sequence>;

    static constexpr int FirstTableStep = 1;
    static constexpr int LastTableStep = 5;
    static constexpr int MaxValue = 99;

    explicit SequencePool(int sequenceLength) : sequenceLength_(sequenceLength) { init(); }
    bool init();  // adds to what is there
    void generateSequencesList() { init(); }
    // One for all games, made with the length that is asked for first.
    static SequencePool* getInstance(int sequenceLength);

    int size() const { return int(sequences_.size()); }
    Sequence getSequenceAtIndex(int index) const;  // empty outside the pool
    void printSequences() const;

    static Sequences getTableSequences();
    static Sequences getGapSequences();
    static Sequences getInitialSequences();  // those made by hand
    static int getInitialSequencesSize() { return int(getInitialSequences().size()); }
    static Sequences parseInitialSequencesJson(const JsonDictionary& json);

private:
    int sequenceLength_;
    Sequences sequences_;
};

}  // namespace WhApp::Services
