// Lists that scroll up and down: of anything, and of the pencils of a colouring page.
#pragma once

#include "common/WhApp.h"

namespace WhApp::ActivityCommon {

ListView* createList(Size size, float itemMargin);  // its things lie in the middle

struct ColorObjectSchema {
    std::string name, imageUri;
    std::string colorHash;  // hex digits
};

// The pencil that the child has taken up sticks out.
class PencilList {
public:
    static std::vector<ColorObjectSchema> read(const std::string& file);  // none when it can't be read

    explicit PencilList(Color4 color) : color_(color) {}
    ListView* create(const std::vector<ColorObjectSchema>& pencils, Size size, float gap);
    void takeUp(Node* pencil, Color4 color);  // null: an eraser
    Color4 color() const { return color_; }

private:
    Node* takenUp_ = nullptr;
    Color4 color_;
};

}  // namespace WhApp::ActivityCommon
