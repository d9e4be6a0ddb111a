// A card that has been dealt with crumples into a ball of paper.
#pragma once

#include "common/Utilities.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

// The ball stays. Without its frames in the catalogue the card stays as it is.
inline void crumple(Node* card) {
    const RealWorldTypeSchema* frames = RealWorldObjectMetaInfoStore::getInstance()->getSet("animation_set1");
    if (card && frames) card->run(Utilities::createAnimateFromFrameList(frames->objectList, 0.1f, 1, false));
}

}  // namespace WhApp::Quiz
