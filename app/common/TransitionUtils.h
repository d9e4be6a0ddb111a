// Adds, removes and replaces overlay layers and single sprites with short movements.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

enum class LayerTransitionEffect {
    // in
    FadeIn = 0,
    FlyInFromTop,
    FlyInFromBottom,
    FlyInFromLeft,
    FlyInFromRight,
    FadeInFromAbove,
    FadeInFromBelow,
    FadeInFromLeft,
    FadeInFromRight,
    JumpInFromBottom,
    // out
    FadeOut = 10,
    FlyOutToTop,
    FlyOutToBottom,
    FlyOutToLeft,
    FlyOutToRight,
    FadeOutUpwards,
    FadeOutDownwards,
    FadeOutLeftwards,
    FadeOutRightwards,
    JumpOutToBottom,
};

enum class SpriteTransitionEffect {
    FadeIn = 1,
    FadeOut,
    SlideInFromAbove,
    SlideInFromBelow,
    SlideInFromLeft,
    SlideInFromRight,
};

// A layer's visible content is its child with the tag 500; that is what moves. A layer without one comes
// and goes at once. Nothing is added with an effect that leads out, nor removed with one that leads in.
class TransitionUtils {
public:
    static constexpr int ContentTag = 500;

    static void AddLayerWithTransitionEffect(Node* parent, Node* layer, LayerTransitionEffect effect, int z);
    static void RemoveLayerWithTransitionEffect(Node* layer, LayerTransitionEffect effect);
    static void removeLayerFromParentAndCleanup(Node* layer) { layer->remove(); }
    static void ReplaceLayerWithTransitionEffect(Node* old, Node* layer, LayerTransitionEffect effect);

    // Sprites and labels alike.
    static void AddSpriteWithTransitionEffect(Node* parent, Node* sprite, Point position, int z,
                                              SpriteTransitionEffect effect);
    static void AddLabelWithTransitionEffect(Node* parent, Label* label, Point position, int z,
                                             SpriteTransitionEffect effect) {
        AddSpriteWithTransitionEffect(parent, label, position, z, effect);
    }
    static void RemoveSpriteWithTransitionEffect(Node* sprite, SpriteTransitionEffect effect);
    static void ReplaceSpriteWithTransitionEffect(Node* old, Node* sprite, SpriteTransitionEffect effect);
};

}  // namespace WhApp::Common
