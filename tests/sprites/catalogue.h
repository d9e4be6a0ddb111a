// A small catalogue of things and scenes, made for the tests of this folder.
#pragma once

#include "common/WhApp.h"
#include "tests/support/OnStage.h"

#include <fstream>

namespace WhApp {

// A catalogue whose objects are named after the size of their pictures.
inline void writeCatalogue() {
    std::string package = files().writable() + "package/";
    // std::ofstream creates files but no folders, so json must exist before the two files below
    // are written.
    std::filesystem::create_directories(package + "json");
    std::string objects;
    // Appends one object to the list, with a comma before it unless it is the first. The size is
    // cut to whole numbers and also put into the picture's name: {40, 20} gives img_40x20.png with
    // w 40 and h 20.
    auto add = [&](const std::string& id, Size size = {100, 100}) {
        std::string w = std::to_string(int(size.width)), h = std::to_string(int(size.height));
        objects += (objects.empty() ? "" : ",") + std::string(R"({"objectId":")") + id + R"(","imageUri":"img_)" + w +
                   "x" + h + R"(.png","w":)" + w + R"(,"h":)" + h + "}";
    };
    for (Size size : {Size{300, 200},
                      {200, 100},
                      {200, 200},
                      {120, 110},
                      {120, 60},
                      {100, 100},
                      {60, 40},
                      {40, 20},
                      {30, 30},
                      {1000, 1000}})
        add("pic_" + std::to_string(int(size.width)) + "x" + std::to_string(int(size.height)), size);
    // These keep the default size of 100 x 100; the three added after them need other sizes.
    for (const char* id : {"quizchrome_set1_bubble",
                           "quizchrome_set1_spaceship_beam",
                           "quizchrome_set1_spaceship_light_frame_1",
                           "quizchrome_set1_watch",
                           "quizchrome_set1_watch_circle",
                           "quizchrome_set1_watch_hour_hand",
                           "quizchrome_set1_watch_minute_hand",
                           "quizchrome_set1_watch_second_hand",
                           "quizchrome_set1_rectangle_1",
                           "quizchrome_set1_rectangle_2",
                           "quizchrome_set1_flowers_1",
                           "quizchrome_set1_flowers_5",
                           "shape_set2_circle",
                           "symbols_math_set3_plus",
                           "alphabet_set1_a",
                           "alphabet_set1_b",
                           "alphabet_set1_c",
                           "sea_animal_set1_fish_5",
                           "sea_animal_set1_fish_6",
                           "sea_animal_set1_fish_7",
                           "sea_animal_set1_fish_8"})
        add(id);
    add("quizchrome_set1_spaceship", {150, 90});
    add("quizchrome_set1_blured_ellipse", {200, 100});
    add("quizchrome_set1_watch_orange_flower", {160, 160});
    // Sets the finished list aside and empties objects, so that the same lambda can build the
    // second set without a leading comma.
    std::string all = objects;
    objects.clear();
    // Seven numbers, 0 to 6, which is more than the number line test asks for.
    for (int i = 0; i < 7; ++i) add("number_set4_" + std::to_string(i), {20, 24});
    std::ofstream(package + "json/RealWorldObjectMetaInfo.json")
        << R"({"typesList":[{"name":"all","objectList":[)" << all << R"(]},{"name":"number_set4","objectList":[)"
        << objects << "]}]}";
    // The two scenes differ in their optional keys: farm gives sizes, scale and z-order, while
    // field leaves these out and mirrors its cow.
    std::ofstream(package + "json/RealWorldScenes.json")
        << R"({"typesList":[{"id":"farm","bgImgSrc":"farm_668x320.png","w":668,"h":320,"objectList":[)"
        << R"({"objectId":"cow","imgSrc":"cow_40x20.png","x":100,"y":50,"w":40,"h":20,"scale":0.5,"zIndex":3}]},)"
        << R"({"id":"field","bgImgSrc":"farm_668x320.png","objectList":[)"
        << R"({"objectId":"cow","imgSrc":"cow_40x20.png","x":100,"y":50,"isFlipX":true}]}]})";
}

// Puts the catalogue in place for every test that derives from it.
struct WithCatalogue : testing_support::OnStage {
    WithCatalogue() {
        // A static local is initialised once per process, so only the first test writes the files.
        // The package folder is set for each test, which relies on the writable folder staying the
        // same throughout the run.
        static const bool isWritten = (writeCatalogue(), true);
        if (isWritten) files().setPackage(files().writable() + "package/");
    }
};

}  // namespace WhApp
