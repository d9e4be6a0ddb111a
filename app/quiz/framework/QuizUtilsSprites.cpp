/*
 * Makes two kinds of cover sprite for the quizzes: a plain coloured rectangle, and a darkened
 * scene assembled from its background and visible objects. Both answer null if their sprite can't
 * be created.
 */
#include "common/Utilities.h"
#include "quiz/framework/AttributeQuizBaseSprite.h"
#include "quiz/framework/QuizUtils.h"
#include "realworld/RealWorldSceneStore.h"

namespace WhApp::Common {

AttributeQuizBaseSprite* QuizUtils::createAttributeQuizRectangle(float height, float width, std::string_view color,
                                                                 int opacity) {
    auto* rectangle = AttributeQuizBaseSprite::create();
    if (!rectangle) return nullptr;
    // The rectangle has no picture of its own, so this rect gives it its size.
    rectangle->setTextureRect({0, 0, width, height});
    rectangle->setColor(Utilities::parseHexColor(color));
    rectangle->setOpacity(opacity);
    return rectangle;
}

AttributeQuizBaseSprite* QuizUtils::getSceneGreyscaleSprite(std::string_view sceneId) {
    const auto* scene = RealWorldSceneStore::getInstance()->getScene(sceneId);
    auto* cover = scene ? AttributeQuizBaseSprite::create(scene->bgImgSrc) : nullptr;
    if (!cover) return nullptr;
    // Each thing lies over its coloured likeness in `RealWorldSceneStore::getSceneSprite`.
    float shift = (cover->contentSize().width - Utilities::getVisibleSize().width) / 2;
    for (const auto* object : scene->objectList) {
        auto* thing = object->visible ? AttributeQuizBaseSprite::create(object->imgSrc) : nullptr;
        if (!thing) continue;
        thing->setShader(Shader::fromFile("shader/efx_gray.fsh"));  // only drawn, so it needs no canvas of its own
        // Object positions count from the visible area, but the cover may be wider: with 1200
        // against 960 the shift is 120, and an object at x 100 stands at 220.
        thing->setPosition(shift + object->x, object->y);
        // A negative horizontal scale mirrors the thing without changing its size.
        thing->setScale(object->isFlipX ? -object->scale : object->scale, object->scale);
        cover->add(thing, object->zIndex);
    }
    // Set on the cover alone; the things on it are its children.
    cover->isScratchable = true;
    cover->setColor(Color3::Black);
    cover->setOpacity(245);
    return cover;
}

}  // namespace WhApp::Common
