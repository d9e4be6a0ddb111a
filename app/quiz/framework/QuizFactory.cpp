#include "quiz/framework/QuizFactory.h"

#include "common/AppConstants.h"
#include "common/BigFactory.h"

namespace WhApp::Common {

namespace {

// The pages that this factory builds. "StickerBoard_v2" and the two car pages are known names without a
// page of their own: their screens are opened in other ways.
constexpr std::string_view pageNames[] = {
    "VaveZoz.PageScene",
    "VaveZoz.QuizBaseScene",
    PageName::QuizPage,
    "PlayGroundPage",
    "VaveZoz.HomePageLayer",
    "HomePage",
    "VaveZoz.StickerCategoryTableViewLayer",
    PageName::StickerBoard,
    "stickerboard",
    "VaveZoz.StoryScene",
    PageName::StoryPage,
    PageName::StickerBoardV2,
    "storypage",
    "VaveZoz.HomeTilesListViewBlock",
    "VaveZoz.HomeTilesListViewBlockV2",
    "VaveZoz.HomeTilesListViewBlockV3",
    "VaveZoz.HomeTilesListViewBlockV4",
    "VaveZoz.HomeTilesListViewBlockV5",
    "VaveZoz.HomeTilesListViewBlockV6",
    "VaveZoz.HomeTilesListViewBlockV7",
    "VaveZoz.HomeTilesListViewBlockV8",
    "VaveZoz.HomeTilesListViewBlockV9",
    "VaveZoz.HomeTilesListViewBlockV10",
    "VaveZoz.ParentPageScene",
    "VaveZoz.AppPromotionPage",
    "ActivityCommon.ArcheryActivityLayer",
    "ActivityCommon.BasketballActivityLayer",
    "ActivityCommon.CarPartsAssemblingActivityLayer",
    "ActivityCommon.HurdleJumpActivityLayer",
    "ActivityCommon.RushLanesActivityLayer",
    "ActivityCommon.SpaceActivityScene",
    "ActivityCommon.AlphabetShadowActivityLayer",
    "ActivityCommon.GrassHopperGameActivityLayer",
    "ActivityCommon.RunnerFoxActivityLayer",
    "ActivityCommon.QueenMakeupActivityLayer",
    "ActivityCommon.HelicopterGameActivityLayer",
    "ActivityCommon.IceCreamTruckActivityLayer",
    "ActivityCommon.RingTossActivityLayer",
    "ActivityCommon.KittenPlayActivityLayer",
    "ActivityCommon.CircusActivityLayer",
    "ActivityCommon.WhackMouseActivityLayer",
    "ActivityCommon.NailActivityLayer",
    "ActivityCommon.OctopusActivityLayer",
    "ActivityCommon.RoadCrossingActivityLayer",
    "ActivityCommon.ShipPartsAssemblingActivityLayer",
    "ActivityCommon.CarRacingActivityLayerV1",
    "ActivityCommon.CarSelectionActivityLayerV1",
    "exitAppScreen",
    "ActivityCommon.CarPartsAssemblingShapesActivityLayer",
};

// Filled while the library loads, by the rows in the quizzes' and pages' own files.
template <class Creator>
using Rows = std::map<std::string, Creator, std::less<>>;
Rows<QuizFactory::QuizCreator>& quizRows() {
    static Rows<QuizFactory::QuizCreator> rows;
    return rows;
}
Rows<QuizFactory::PageCreator>& pageRows() {
    static Rows<QuizFactory::PageCreator> rows;
    return rows;
}

}  // namespace

std::map<std::string, QuizType, std::less<>> QuizFactory::quizNameToKeyMap;

void QuizFactory::createQuizNameToKeyMap() {
    for (QuizType type = QuizName::First; type <= QuizName::Last; ++type)
        quizNameToKeyMap.emplace(QuizName::getQuizNameFromQuizType(type), type);
}

QuizFactory::QuizCreator QuizFactory::addQuiz(std::string_view quizName, QuizCreator creator) {
    return std::exchange(quizRows()[std::string(quizName)], std::move(creator));
}

void QuizFactory::addPage(std::string_view pageName, PageCreator creator) {
    pageRows().insert_or_assign(std::string(pageName), std::move(creator));
}

std::vector<std::string> QuizFactory::getQuizNames() {
    std::vector<std::string> names;
    for (const auto& [name, creator] : quizRows())
        if (creator) names.push_back(name);
    return names;
}

std::vector<std::string> QuizFactory::getPageNames() {
    std::vector<std::string> names;
    for (const auto& [name, creator] : pageRows()) names.push_back(name);
    return names;
}

QuizBaseLayer* QuizFactory::createQuizLayer(std::string_view quizName) {
    if (quizNameToKeyMap.empty()) createQuizNameToKeyMap();
    if (!quizNameToKeyMap.contains(quizName)) return nullptr;
    auto row = quizRows().find(quizName);
    return row == quizRows().end() || !row->second ? nullptr : row->second();
}

void QuizFactory::registerWithBigFactory() {
    for (auto name : pageNames) BigFactory::getInstance()->registerwithFactory(name, createNode);
}

Node* QuizFactory::createNode(std::string_view pageName, const std::string& uri) {
    auto row = pageRows().find(pageName);
    return row == pageRows().end() ? nullptr : row->second(uri);
}

}  // namespace WhApp::Common
