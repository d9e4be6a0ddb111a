// A document of the parents' section: which buttons, links, apps and credits a screen for grown-ups shows.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// What a field is for depends on the section: see `ParentsControl`.
struct ParentsControlSubSectionSchema {
    std::string id;
    std::string title;       // of most sections a text id
    std::string titlePart1;  // the text ids of a caption in two parts
    std::string titlePart2;
    std::string imgSrc;
    std::string target;  // the action URI that a tap runs
    std::string desc;
    std::string customKey1;  // of a tab: its picture while it is open
    std::string customKey2;
};

struct ParentsControlSectionSchema {
    std::string id;
    std::string title;  // a text id
    std::vector<ParentsControlSubSectionSchema> list;
};

struct ParentsControlSchema {
    std::string title;  // a text id
    std::string companyName, website, privacyUrl, designers, contact;
    std::vector<ParentsControlSectionSchema> sections;
    // Text ids of the tiles ("tiletitle_APP_QUIZ") whose quizzes the progress table leaves out.
    std::vector<std::string> excludedQuizes;
};

}  // namespace WhApp::Controls
