// The child chooses what to colour from a grid of little art boards. A picture that has been saved stands there as
// they left it.
#pragma once

#include "activities/colouring_book/ColouringBook.h"
#include "activities/kit/FramedPageLayer.h"

namespace WhApp::ActivityCommon {

class PictureGridLayer : public FramedPageLayer {
protected:
    struct Choice {
        std::string image;  // empty: its place stays free
        std::function<void()> open;
    };

    PictureGridLayer(const FramedPageSettings& page, const Url& uri, std::string_view localFolderName);
    virtual std::vector<Choice> getPageData() = 0;

private:
    void loadView() override;
    void loadImages(const std::vector<Choice>& choices);
    Node* createCell(const Choice& choice, Size size);

    const SavedPictures savedPictures;
};

// The pictures of the colouring book.
class ColoringSelectionActivityLayer : public PictureGridLayer {
public:
    explicit ColoringSelectionActivityLayer(const Url& uri);

private:
    std::vector<Choice> getPageData() override;
};

// The letters of the alphabet colouring quiz, as the child has coloured them there.
class ColorBookSelectionLayer : public PictureGridLayer {
public:
    explicit ColorBookSelectionLayer(const Url& uri);

private:
    std::vector<Choice> getPageData() override;
};

}  // namespace WhApp::ActivityCommon
