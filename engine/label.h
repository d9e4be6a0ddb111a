// Text in every script, with font fallback and colour emoji. The content size is known at once.
#pragma once

#include "engine/sprite.h"

namespace engine {

enum class Align { Left, Center, Right };
enum class AlignV { Top, Center, Bottom };

class Label : public Node {
public:
    // A font file's name ends in ".ttf"; anything else is a family of the system.
    static Label* create(std::string_view text, std::string_view font, float size, Size box = {},
                         Align align = Align::Left, AlignV alignV = AlignV::Top);
    Label();
    ~Label() override;
    virtual bool initWithText(std::string_view text, std::string_view font, float size, Size box = {},
                              Align align = Align::Left, AlignV alignV = AlignV::Top);

    void setText(std::string_view text);
    const std::string& text() const { return text_; }
    void setFont(std::string_view font, float size);
    float fontSize() const { return size_; }
    void setTextColor(Color4 color);  // white at first; the node's colour tints it
    void setOutline(Color4 color, float width);
    void setBox(Size box);  // wraps at its width; height 0: as high as the text
    void setAlign(Align align, AlignV alignV);

protected:
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    void layOut();  // measures; the picture is drawn when first shown
    void paint(Color4 ink, float density);
    std::string text_, font_;
    float size_ = 12, outlineWidth_ = 0;
    Size box_;
    Align align_ = Align::Left;
    AlignV alignV_ = AlignV::Top;
    Color4 textColor_{255, 255, 255, 255}, outline_;
    Ref<Texture> texture_;
    Rect place_;         // of the picture, which is larger or smaller than the content size
    Color3 tint_;        // and the colour and
    float density_ = 0;  // sharpness it was painted with; 0: it has to be painted
};

}  // namespace engine
