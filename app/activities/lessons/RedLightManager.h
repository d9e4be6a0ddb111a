// The lights of a crossing, built from a file. They go round yellow, red and green until its actions are stopped.
// The colours are the vehicles': it is safe to cross at red.
#pragma once

#include "kit/kit.h"
#include "services/JsonDictionary.h"

namespace WhApp::ActivityCommon {

enum class RedLightColor { Red, Yellow, Green };

struct RedLightBoardSchema {
    struct Element {
        std::string objectId, type;
        std::string imgSrc, onStateUri, offStateUri;  // a lamp has the last two
        std::vector<std::string> frames;
        Point position;
        int zIndex = 0;
    };
    struct Side {
        std::vector<Element> decorative, active, lights;
    };
    std::map<std::string, float> componentActivations;  // the seconds of "yellow", "red" and "green"
    Side redlightObjects, pedestrianObjects;
};

class RedLightManager : public Node {
public:
    static constexpr const char* jsonPath = "activities/zebra_crossing/redlight_components.json";

    static RedLightManager* create();  // null when the file is broken, or its lights are never red
    explicit RedLightManager(std::shared_ptr<const RedLightBoardSchema> board);

    void start();
    bool isSafeToCross() const { return safeToCross; }

private:
    using Element = RedLightBoardSchema::Element;
    struct Lamp {
        Sprite* sprite;
        const Element* element;
        void turn(bool on) const { sprite->setTexture(on ? element->onStateUri : element->offStateUri); }
    };

    void build(const RedLightBoardSchema::Side& side, std::vector<Lamp>& lamps);
    void updateTick(RedLightColor color);
    void switchTo(RedLightColor color);
    void updateTimerComponentState();

    const std::shared_ptr<const RedLightBoardSchema> boardData;
    std::vector<Lamp> redLightComponents, pedestrianComponents;
    bool safeToCross = false;
};

}  // namespace WhApp::ActivityCommon
