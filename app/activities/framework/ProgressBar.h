// A row of markers, one for each question of a drill: the present one blinks, answered ones turn green or red.
#pragma once

#include "common/WhApp.h"

namespace WhApp::ActivityCommon {

class ProgressBar : public Node {
public:
    // The marker's picture should be white, as it is tinted. No background when that path is empty.
    static ProgressBar* create(unsigned count, std::string_view itemImage, std::string_view backgroundImage);
    ProgressBar(unsigned count, std::string_view itemImage, std::string_view backgroundImage);

    // With `advance` the next marker blinks, and an earlier result of this one stands.
    void recordState(unsigned index, bool correct, bool advance);
    void markItemActive(unsigned index);
    void markItemProcessed(const std::string& name, bool correct);
    Node* getItemAtIndex(unsigned index) const;    // null beyond the last
    Node* getItem(const std::string& name) const;  // by its selector

private:
    std::vector<std::string> processedItems_;
};

}  // namespace WhApp::ActivityCommon
