// A page that is laid out in boxes: a background, an empty strip at the top, and the rest for its content. Its reports
// name it in lower case, with a context.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

struct FramedPageSettings {
    std::string_view name;
    std::string_view folder;
    std::string_view context;  // "_start" and "_exit" are added
    std::string_view startEvent;
    bool isManaged = false;  // its manager has the menu; the page counts as no screen of its own
};

class FramedPageLayer : public ActivityLayer {
public:
    void leave() override;

protected:
    static constexpr float HeaderHeight = 50;

    FramedPageLayer(const FramedPageSettings& page, const Url& uri);

    void enterPage() override;
    void report(Moment moment) override;
    void loadBg(std::string_view background);  // with the three boxes
    void navigateCallback() override;          // the home button

    div *bgDiv = nullptr, *headerDiv = nullptr, *footerDiv = nullptr;

private:
    void reportInContext(EventType event, std::string_view ending) const;

    const FramedPageSettings page_;
};

}  // namespace WhApp::ActivityCommon
