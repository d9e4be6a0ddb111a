// The things of the real world that the games show, and the sets they come in.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Schema {

struct RealWorldObjectSchema {
    std::string objectId;
    std::string name;
    std::string text;
    std::string color;
    std::string number;
    std::string bgColor;  // quizzes write the colour of the thing's tile here
    std::string bgImg;
    std::string colorcode;
    std::string shape;
    std::string imageUri;
    std::string alphabet;
    std::string senses;
    std::string endAlphabet;
    std::string phonic;
    std::string rhyme;
    std::string customKey1;
    float w = 0;
    float h = 0;
    float x = 0;
    float y = 0;
    int noofframes = 1;
    std::string frameformat;
    std::vector<std::string> textList1;
    std::vector<std::string> textList2;
    std::string audioId;
    std::map<std::string, std::string> attributes;
};

struct RealWorldTypeSchema {
    std::string name;
    std::string suffix;
    std::string type;
    std::string objectSrc;     // not empty: the set has a file of its own
    std::string imagePattern;  // not empty: each picture that fits is an object too, "SET_" and what fills "{0}"
    std::vector<RealWorldObjectSchema*> objectList;
    std::shared_ptr<void> objects;  // keeps alive what the list points to
};

}  // namespace WhApp::Schema
