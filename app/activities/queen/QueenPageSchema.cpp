/*
 * Turns a page's JSON into the structs that the queen's pages read. parsePageJson goes down from
 * the page to the queen's parts and the tools, and parseTool from a tool to its colours and its
 * groups of options. The strings here are the field names of the files, so a change on one side
 * needs the same change on the other.
 */
#include "activities/queen/QueenPageSchema.h"

#include "services/JsonDictionary.h"

namespace WhApp::ActivityCommon {

namespace {

QueenPartSchema parsePart(const JsonDictionary& json) {
    // A part without a zIndex gets 1, the same as the struct's own default.
    return {.objectId = json.getItemStringValue("objectId"),
            .imgSrc = json.getItemStringValue("imgSrc"),
            .x = json.getItemFloatValue("x"),
            .y = json.getItemFloatValue("y"),
            .width = json.getItemFloatValue("width"),
            .height = json.getItemFloatValue("height"),
            .zIndex = json.getItemIntValue("zIndex", 1),
            .points = json.getItemIntValue("points")};
}

// The three pairs of places belong to three pictures: x and y as a rule to imageUri, mx and my to
// mimageUri, sx and sy to simageUri.
OptionSchema parseOption(const JsonDictionary& json) {
    return {.color = json.getItemStringValue("color"),
            .pairId = json.getItemStringValue("pairId"),
            .imageUri = json.getItemStringValue("imageUri"),
            .mimageUri = json.getItemStringValue("mimageUri"),
            .simageUri = json.getItemStringValue("simageUri"),
            .points = json.getItemIntValue("points"),
            .x = json.getItemFloatValue("x"),
            .y = json.getItemFloatValue("y"),
            .mx = json.getItemFloatValue("mx"),
            .my = json.getItemFloatValue("my"),
            .sx = json.getItemFloatValue("sx"),
            .sy = json.getItemFloatValue("sy")};
}

ToolSchema parseTool(const JsonDictionary& json) {
    ToolSchema tool{.id = json.getItemStringValue("id"),
                    .toolUri = json.getItemStringValue("toolUri"),
                    .activeColor = json.getItemStringValue("activeColor")};
    for (const JsonDictionary& color : json.getItems("colors"))
        tool.colors.push_back({color.getItemStringValue("color"), color.getItemStringValue("imageUri")});
    // A group is found again by its whole id: the options of "blush" in "pink" must stand under
    // "blush_pink", or optionsOf finds none.
    for (const JsonDictionary& item : json.getItems("options")) {
        ToolOptionSchema group{.id = item.getItemStringValue("id")};
        for (const JsonDictionary& option : item.getItems("options")) group.options.push_back(parseOption(option));
        tool.options.emplace(group.id, group);
    }
    return tool;
}

}  // namespace

QueenPageSchema QueenPageSchema::parsePageJson(const JsonDictionary& json) {
    QueenPageSchema page;
    const JsonDictionary queen = json.getSubDictionary("queen");
    page.queen.objectId = queen.getItemStringValue("objectId");
    // The parts keep the order of the file, in which creteQueenLayout adds them to the queen.
    for (const JsonDictionary& part : queen.getItems("objects")) page.queen.objects.push_back(parsePart(part));
    for (const JsonDictionary& tool : json.getItems("tools"))
        page.tools.emplace(tool.getItemStringValue("id"), parseTool(tool));
    return page;
}

}  // namespace WhApp::ActivityCommon
