// Two sea creatures wait in a dark box, and the child drags each onto its shadow. After two such scenes the octopus's
// letter game follows.
#pragma once

#include "activities/kit/FramedPageLayer.h"

namespace WhApp::ActivityCommon {

struct OAObjectDataSchema {
    std::string id;  // a picture fits every shadow with its id
    std::string imageUri, shadowUri, audioId;
};

struct OAPageDataSchema {
    std::string bgUri;
    std::vector<OAObjectDataSchema> objects;
};

class OctopusSMActivityLayer : public FramedPageLayer {
public:
    explicit OctopusSMActivityLayer(const Url& uri);

private:
    void loadView() override;
    void cretePageLayout();
    void loadQuiz(const std::vector<OAObjectDataSchema>& objects);  // the first two
    void enableTouchBehavior(Sprite* picture, const std::string& audioId);
    Sprite* findMatch(const Sprite* picture) const;
    void onActivityComplete();

    const std::string sceneName;
    GridSchema objectLocations, shadowLocations;
    std::vector<Sprite*> shadowSprites;
    int remainingMatches = 0;
};

}  // namespace WhApp::ActivityCommon
