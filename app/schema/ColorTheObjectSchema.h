// A description of pictures to colour, as the colouring quizzes and the colouring book read it.
#pragma once

#include "schema/ColorBoardSchema.h"

namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::Schema {

// One of "sets": what is asked, and before which background.
struct ColorTheObjectSetSchema {
    std::string id;  // "id", or else "quizType"
    std::string name;
    std::string customKey1;
    std::string question;  // a text's id
    std::string bgMusic;   // the audio id of the spoken question
    std::string bgImage;
    bool isFullBleed = false;
};

// One element of a picture: its drawing, or a fill target. A drawing is finished when as many of its white regions
// are coloured as there are targets before it.
struct ColorTheObjectImageSetSchema {
    std::string img;
    std::string type;  // "number": a fill target; anything else is drawn, and "quiz" also tells the ending and word
    std::string background;
    std::string animationType;
    std::string word;
    std::string audioId;  // of the word
    std::string alphabet;
    double scale = 1;
    int zIndex = 0;
    int x = 0, y = 0;  // from the middle of the picture's area
    int r = 0, g = 0, b = 0;

    bool isFillMarker() const { return type == "number"; }
    Color3 color() const { return {std::uint8_t(r), std::uint8_t(g), std::uint8_t(b)}; }
};

// One of "objectsList": a picture.
struct ColorTheObjectQuizSetSchema {
    std::string sound;
    int setIndex = 0;  // its place in the colouring book
    std::vector<ColorTheObjectImageSetSchema> imgSet;

    ColorTheObjectImageSetSchema drawing() const;  // the first of type "quiz"; an empty one when there is none
};

struct ColorTheObjectSchema {
    std::string directory;  // a path with "{0}" for an element's `img`
    std::string titleBGColor;
    std::string background;
    std::vector<ColorTheObjectSetSchema> sets;
    std::vector<ColorTheObjectQuizSetSchema> objectsList;
    std::vector<ColorBoardSchema> colorSets;
};

// Reads every key that any game uses, since all who ask for one file share its record.
ColorTheObjectSchema parseColorTheObjectJson(const Services::JsonDictionary& json);

}  // namespace WhApp::Schema
