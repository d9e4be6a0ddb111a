// Only the xylophone, without a menu: it greets the child, and plays for as long as they like.
#pragma once

#include "activities/music/InstrumentActivityLayer.h"

namespace WhApp::ActivityCommon {

class XylophoneActivityLayer : public InstrumentActivityLayer {
public:
    explicit XylophoneActivityLayer(const Url& uri);

private:
    void loadView() override;
    void report(Moment moment) override;
};

}  // namespace WhApp::ActivityCommon
