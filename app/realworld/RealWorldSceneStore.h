// The catalogue of ready-made scenes: a background and the things on it, as records to choose from or as
// a tree of sprites. What it answers belongs to it and stays until the process ends, except where a
// `unique_ptr` or a new sprite says otherwise; null means that there is no such scene.
#pragma once

#include "common/Singleton.h"
#include "schema/RealWorldSceneSchema.h"
#include "services/JsonDictionary.h"

namespace WhApp::RealWorld {

class RealWorldSceneStore : public Singleton<RealWorldSceneStore> {
public:
    using Objects = std::vector<RealWorldSceneObjectSchema*>;

    RealWorldSceneStore();

    const RealWorldSceneSchema* getScene(std::string_view id) const;
    // Each thing is found in the tree by its object id as the selector.
    Sprite* getSceneSprite(std::string_view id) const;
    Sprite* getSceneBackgroundRectange(std::string_view id, Point origin, float width, float height) const;
    std::unique_ptr<RealWorldSceneSchema> getSceneWithObjectsInRectange(std::string_view id, Point origin, float width,
                                                                        float height) const;

    static bool isObjectInRectange(RealWorldSceneObjectSchema* object, Point origin, float width, float height);
    static bool populateObjectDimensions(RealWorldSceneObjectSchema* object);  // true when it had to be measured
    static Objects filterSceneObjectsBySize(const Objects& objects, Size minimum, Size maximum);
    static Objects filterSceneObjectsWithInclusionList(const Objects& objects, const Objects& included);
    static Objects filterSceneObjectsWithExclusionList(const Objects& objects, const Objects& excluded);
    static Objects filterSceneObjectsBySizeAndBoundingRectange(const Objects& objects, Rect box, Size minimum,
                                                               Size maximum);
    static RealWorldSceneObjectSchema* getSceneObjectById(const Objects& objects, std::string_view id);
    static Objects getSceneObjectsMatchingId(const RealWorldSceneSchema* scene, std::string_view part);

    static std::vector<RealWorldSceneSchema> parseRealWorldSceneJson(const JsonDictionary& json);

private:
    std::map<std::string, RealWorldSceneSchema, std::less<>> sceneMap_;
};

}  // namespace WhApp::RealWorld
