/*
 * Turns the JSON description of a set of things into structs, one for each entry of its
 * "objectList". `TracingQuizLayer` hands this parser to its data request and then searches the
 * result by `objectId`.
 */
#include "quiz/tracing/TracingInteractingObjectsSchema.h"

namespace WhApp::Quiz {

TracingInteractingObjectsSchema parseObjectsSetJson(const JsonDictionary& json) {
    TracingInteractingObjectsSchema things{.name = json.getItemStringValue("name"),
                                           .type = json.getItemStringValue("type"),
                                           .suffix = json.getItemStringValue("suffix")};
    // The list keeps the order of the JSON. The search in `addInteractingObject` stops at the
    // first `objectId` that equals the character's name, so of two entries with the same id the
    // earlier one is shown.
    for (const JsonDictionary& thing : json.getItems("objectList")) {
        things.objectList.push_back({.objectId = thing.getItemStringValue("objectId"),
                                     .imageUri = thing.getItemStringValue("imageUri"),
                                     .name = thing.getItemStringValue("name"),
                                     .audioSrc1 = thing.getItemStringValue("audioSrc1"),
                                     .audioSrc2 = thing.getItemStringValue("audioSrc2"),
                                     .audioSrc3 = thing.getItemStringValue("audioSrc3"),
                                     .w = thing.getItemFloatValue("w"),
                                     .h = thing.getItemFloatValue("h"),
                                     .frameCount = thing.getItemIntValue("frameCount", 1),
                                     .frameList = thing.getStrings("frameList")});
    }
    return things;
}

}  // namespace WhApp::Quiz
