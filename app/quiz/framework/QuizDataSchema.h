// A quiz description file: what holds for the whole quiz, and its sets, of which one is played at a time.
#pragma once

#include "common/WhApp.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace WhApp::Schema {

struct RealWorldSceneObjectSchema;

// One thing of a set. From the set's own list: ids, pictures and place. From the object catalogue:
// everything.
struct QuizSetObjectDataSchema {
    std::string objectId;
    std::string audioId;
    std::string name;
    std::string number;
    std::string text;
    std::string shape;
    std::string color;
    std::string imgSrc;
    std::string bgImg;
    std::string alphabet;
    std::string senses;
    std::string endAlphabet;
    std::string phonic;
    std::string rhyme;
    int x = 0;
    int y = 0;
    int h = 0;
    int w = 0;
    int zIndex = 0;
    int frameCount = 0;
    std::string frameFormat;
    std::map<std::string, std::string> attributes;
};

// What quiz and set have in common. A set takes the quiz's value where its own is empty.
struct QuizTextsSchema {
    std::string title;  // text id
    std::string bgImg;  // a picture or a "potsprite://" URI
    std::string bgColor1;
    std::string bgColor2;
    std::string bgMusic;   // audio id of the spoken question
    std::string question;  // text id
    std::string complexity;
    std::string qsBgColor;
    std::string customKey1;  // mean something else in each game
    std::string customKey2;
    std::string customKey3;
    std::string customKey4;
    bool isFullBleed = false;  // plays on the whole visible area; one of the two is enough
};

struct QuizSetDataSchema : QuizTextsSchema {
    std::string id;
    std::string type;
    std::string objectSrc;  // the catalogue set or the scene that the objects come from; empty: the file's list
    std::vector<QuizSetObjectDataSchema> objects;
    std::vector<std::string> includeObjectIds, excludeObjectIds;
    std::vector<RealWorldSceneObjectSchema*> sceneInclusionList;
    std::vector<RealWorldSceneObjectSchema*> sceneExclusionList;
    std::shared_ptr<void> sceneObjects;  // keeps alive what the two lists point to
};

struct QuizDataSchema : QuizTextsSchema {
    std::string id;
    bool isHintOnLeft = false;
    std::vector<QuizSetDataSchema> sets;
};

}  // namespace WhApp::Schema
