// The pages round the dressing: the invitation, the sleeping queen, the choice of her skin, and her coronation.
#include "activities/queen/QueenPageLayer.h"

namespace WhApp::ActivityCommon {

namespace {

class QueenHomePageLayer : public QueenPageLayer {
public:
    QueenHomePageLayer() : QueenPageLayer(QueenPage::Home) {}

private:
    static constexpr float LetterScale = 0.94f;

    void loadView() override {
        loadBg(asset("screen1/bg.png"));
        addPictureInCenter(footerDiv, asset("screen1/invitation_letter.png"))->setScale(LetterScale);
        playAudioWithDelay("coronation");
    }
};

class QueenSleepPageLayer : public QueenPageLayer {
public:
    QueenSleepPageLayer() : QueenPageLayer(QueenPage::Sleep) {}

private:
    // The stacking order is bed, then sleep letters, then curtains, so the curtains hide the edges
    // of both films.
    static constexpr int BedZ = 50, LettersZ = 70, CurtainsZ = 100;
    static constexpr int LastFrame = 19;
    static constexpr float FrameSeconds = 0.2f;

    void loadView() override {
        loadBg(asset("screen2/bg.png"));
        // Bed and letters run through the same range of frames at the same pace, so the two loops
        // stay in step. Change the range or the pace for both together.
        addPicture(contentNode, asset("screen2/bed.png"), onScreen(0.35f, 0.35f), BedZ, "bed")
            ->run(forever(film(asset("screen2/q_sleep/{0}.png"), 0, LastFrame, FrameSeconds)));
        addPicture(contentNode, asset("screen2/z_animation/14.png"), onScreen(0.27f, 0.45f), LettersZ,
                   "sleepz_animation")
            ->run(forever(film(asset("screen2/z_animation/{0}.png"), 0, LastFrame, FrameSeconds)));
        addPictureInCenter(contentNode, asset("screen2/bg_top.png"), CurtainsZ);
        playAudioWithDelay("help_queen");
    }
};

class QueenColorPageLayer : public QueenPageLayer {
public:
    QueenColorPageLayer() : QueenPageLayer(QueenPage::Color) {}

private:
    static constexpr int Skins = 4;
    static constexpr float Gap = 10;

    void loadView() override {
        loadBg(asset("screen3/bg.png"));
        std::vector<Node*> skins;
        for (int number = 1; number <= Skins; ++number) {
            Sprite* skin = Utilities::createSprite(asset("screen3/skin{0}.png", number));
            // onSkinSelection reaches the pictures by these same "skin1" to "skin4" names, so the
            // two patterns have to match.
            DomUtils::setSelector(skin, filled("skin{0}", number));
            skins.push_back(createButton(skin, [this, number] { onSkinSelection(number); }));
        }
        footerDiv->addChildInCenter(createRow(skins, Gap));
        // The first skin counts as chosen from the start, so a skin has been handed on even if the
        // child taps none. This follows the naming and adding of the pictures, which the call
        // looks up.
        onSkinSelection(1);
        playAudioWithDelay("queen_choose_skin");
    }

    // Repaints all four skins, so the one chosen before needs no remembering. With 2 chosen, skin2
    // gets screen3/skins/skin2.png, and skin1, skin3 and skin4 get their plain pictures from
    // screen3.
    void onSkinSelection(int chosen) {
        for (int number = 1; number <= Skins; ++number) {
            const std::string skin = filled("skin{0}", number);
            sprite(skin)->setTexture(asset(number == chosen ? "screen3/skins/{0}.png" : "screen3/{0}.png", skin));
        }
        handOn(skinNumber(chosen));
    }
};

// The points of what she wears decide whose queen she is.
class QueenFinalPageLayer : public QueenPageLayer {
public:
    QueenFinalPageLayer() : QueenPageLayer(QueenPage::Final) {}

private:
    void loadView() override {
        // Has to come first: the score is added up from pageData, and the background and the audio
        // are both named after the queen the score gives.
        getPageData("queen_final_page.json");
        const std::string queenName = getQueenName(getFinalScore());
        loadBg(asset("screen8/{0}.png", queenName));
        creteQueenLayout(Figure::Small);
        playAudioWithDelay(queenName);
    }

    // Adds up one number for each part of the queen: the points of the child's choice, or the
    // part's own points where choiceFor gives null. A part worth 10 with a choice worth 25 adds
    // 25, and without a choice 10.
    std::int64_t getFinalScore() const {
        std::int64_t score = 0;
        for (const QueenPartSchema& part : pageData->queen.objects) {
            const QObjectDataSchema* choice = choiceFor(part.objectId);
            score += choice ? choice->points : part.points;
        }
        return score;
    }

    // Both ends of a range belong to it and the ranges join without gaps: 58 is still water_queen
    // and 59 is earth_queen. A score outside 30 to 113, lower or higher, gives fire_queen. The
    // name is also a picture and an audio name.
    static std::string getQueenName(std::int64_t finalScore) {
        constexpr struct {
            int least, most;
            const char* name;
        } Realms[] = {{30, 58, "water_queen"}, {59, 87, "earth_queen"}, {88, 113, "air_queen"}};
        for (const auto& realm : Realms)
            if (finalScore >= realm.least && finalScore <= realm.most) return realm.name;
        return "fire_queen";
    }
};

// The page named in each row is the one its layer passes to QueenPageLayer. Keep the two the same.
const QueenPageRow<QueenHomePageLayer> homeRow{QueenPage::Home};
const QueenPageRow<QueenSleepPageLayer> sleepRow{QueenPage::Sleep};
const QueenPageRow<QueenColorPageLayer> colorRow{QueenPage::Color};
const QueenPageRow<QueenFinalPageLayer> finalRow{QueenPage::Final};

}  // namespace

}  // namespace WhApp::ActivityCommon
