// What the eight pages of the queen's story share: their order, the sentence that each begins with, the choices made so
// far, and the queen who wears them.
#pragma once

#include "activities/kit/FramedPageLayer.h"
#include "activities/queen/QueenPageSchema.h"

namespace WhApp::ActivityCommon {

inline constexpr std::string_view QueenPages[] = {"QueenHomePageLayer",   "QueenSleepPageLayer", "QueenColorPageLayer",
                                                  "QueenMakeUpPageLayer", "QueenJewelPageLayer", "QueenDressPageLayer",
                                                  "QueenCrownPageLayer",  "QueenFinalPageLayer"};
enum class QueenPage { Home, Sleep, Color, MakeUp, Jewel, Dress, Crown, Final };

class QueenPageLayer : public FramedPageLayer {
public:
    void leave() override;

protected:
    enum class Figure { Large, Small };

    explicit QueenPageLayer(QueenPage page);

    void playAudioWithDelay(const std::string& audioId);
    void getPageData(std::string_view file);  // into `pageData`, which stays empty when the file can't be read

    const QObjectDataSchema* choiceFor(const std::string& key) const;  // null until one is made
    static void handOn(QObjectDataSchema choice);
    QObjectDataSchema skinNumber(int number) const;

    // In the middle of the footer, with every choice so far.
    void creteQueenLayout(Figure figure);

    std::shared_ptr<const QueenPageSchema> pageData = std::make_shared<QueenPageSchema>();
    Sprite* queenDiv = nullptr;  // her body; the parts are its children

private:
    const QueenPage page_;
};

template <class Layer>
struct QueenPageRow : CustomActivityRow<QueenPageRow<Layer>> {
    explicit QueenPageRow(QueenPage page) : CustomActivityRow<QueenPageRow>(QueenPages[int(page)]) {}
    static Layer* create(const std::string&, void* interPageData) {
        Layer* layer = make<Layer>();
        if (layer) layer->interPageData = interPageData;
        return layer;
    }
};

}  // namespace WhApp::ActivityCommon
