/*
 * Gives a story page its neighbours, reads its file and dresses the queen in the choices so far.
 * handOn sends a choice as an event to the manager, whose map each page reads through
 * interPageData; choiceFor looks it up there. That pointer is set after construction, so a
 * constructor must not ask for choices. getPageData comes before creteQueenLayout, which takes the
 * queen's parts from pageData.
 */
#include "activities/queen/QueenPageLayer.h"

#include "common/AppManager.h"
#include "services/ConfigurationBase.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr float SpeechDelay = 1;

FramedPageSettings settingsOf(QueenPage page) {
    // The number of the page picks its name, so QueenPage and QueenPages must keep the same order.
    return {.name = QueenPages[int(page)],
            .folder = "activities/queen_activity_v2/",
            .context = "Queen_activity",
            .isManaged = true};
}

std::string uriOfPage(int index) {
    // The remainder wraps the end round: after Final, 8 % 8 gives the home page, which the manager
    // takes as the way out. A negative index is not allowed, so the constructor treats Home
    // separately.
    return filled("appprotocol://page?id=QueenActivityPage&name={0}", QueenPages[index % std::ssize(QueenPages)]);
}

}  // namespace

QueenPageLayer::QueenPageLayer(QueenPage page) : FramedPageLayer(settingsOf(page), Url("")), page_(page) {
    backwardUri = page == QueenPage::Home ? config()->getHomePageUri() : uriOfPage(int(page) - 1);
    forwardUri = uriOfPage(int(page) + 1);
}

void QueenPageLayer::leave() {
    // Home, Sleep and Final silence everything as they close; on the other pages this method stops
    // no audio.
    const bool tellsTheStory = page_ <= QueenPage::Sleep || page_ == QueenPage::Final;
    if (tellsTheStory) AudioManager::getInstance()->stopAllAudio();
    FramedPageLayer::leave();
}

void QueenPageLayer::playAudioWithDelay(const std::string& audioId) {
    play(sequence(wait(SpeechDelay), say(audioId)));
}

void QueenPageLayer::getPageData(std::string_view file) {
    const std::string path = filled("json/activities/queen_activity_v2/{0}", file);
    // A failed read keeps the empty schema, so pageData is never null and its readers need no
    // check.
    if (auto read = DataController::getInstance()->Request({.localPath = path}, QueenPageSchema::parsePageJson))
        pageData = read;
    if (pageData->queen.objects.empty()) log(path + " describes no queen");
}

// --- choices

const QObjectDataSchema* QueenPageLayer::choiceFor(const std::string& key) const {
    const auto& choices = *static_cast<const QueenChoices*>(interPageData);
    const auto choice = choices.find(key);
    return choice == choices.end() ? nullptr : &choice->second;
}

// The event carries the address of this parameter, so a receiver has to copy the choice during the
// call.
void QueenPageLayer::handOn(QObjectDataSchema choice) {
    events().send(UpdateInterPageDataEvent, &choice);
}

QObjectDataSchema QueenPageLayer::skinNumber(int number) const {
    // The number runs from 1 to 4; the fourth skin earns 5 points.
    constexpr int Points[] = {1, 2, 3, 5};
    return {.key = "skin",
            .imageUri = asset("screen4/skin{0}.png", number),
            .simageUri = asset("screen6/skin{0}.png", number),
            .points = Points[number - 1]};
}

// --- the queen

void QueenPageLayer::creteQueenLayout(Figure figure) {
    const bool isSmall = figure == Figure::Small;
    // A link can open the story after the page on which her skin is chosen.
    const QObjectDataSchema skin = choiceFor("skin") ? *choiceFor("skin") : skinNumber(1);
    queenDiv = addPictureInCenter(footerDiv, isSmall ? skin.simageUri : skin.imageUri, 0, "queen");
    for (const QueenPartSchema& part : pageData->queen.objects) {
        std::string image = part.imgSrc;
        Point place{part.x, part.y};
        if (const QObjectDataSchema* choice = choiceFor(part.objectId)) {
            image = isSmall ? choice->simageUri : choice->imageUri;
            // The small figure takes sx and sy for every chosen part. The large one moves just
            // jewels and hair, whose options differ in place; other parts stay where the page's
            // file puts them.
            if (isSmall)
                place = {choice->sx, choice->sy};
            else if (part.objectId == "jewel" || part.objectId == "hair")
                place = {choice->x, choice->y};
        }
        addPicture(queenDiv, image, place, part.zIndex, part.objectId);
    }
}

}  // namespace WhApp::ActivityCommon
