// A page of the colouring book. The child picks a pencil and taps the regions of a picture; when none is left white
// the next picture comes. What was coloured is there again at the next visit.
#pragma once

#include "activities/colouring_book/ColouringBook.h"
#include "activities/kit/FramedPageLayer.h"
#include "activities/kit/Lists.h"

namespace WhApp::ActivityCommon {

class ColoringActivityLayer : public FramedPageLayer {
public:
    explicit ColoringActivityLayer(const Url& uri);

private:
    void loadView() override;
    bool getPageData();

    void cretePageLayout();
    void LoadLeftMenu(div* leftMenuDiv);
    void LoadRightMenu(div* rightMenuDiv);
    void createNavigationMenu(div* rightMenuDiv);
    void LoadArtBoard(div* artDiv);
    div* createTool(std::string_view image, std::function<void()> clicked);

    void fillAt(Point world);
    void clearColoringSprite();
    void loadColoringImage();
    void turnTo(const std::string& imageId);
    void navigateCallback() override { navigateToHome(); }

    const SavedPictures savedPictures{ColouringBook::localFolderName};
    ImageObjectSchema currentImage;
    Ref<Image> picture, openedPicture;
    Sprite* colouringSprite = nullptr;
    PencilList pencils{Color3::White};
    int filledCount = 0;
    bool pictureTouched = false;
};

}  // namespace WhApp::ActivityCommon
