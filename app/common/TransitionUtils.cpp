/*
 * Shows and hides layers and sprites with short movements and fades. A layer moves through its
 * child tagged `ContentTag`, and a leaving layer is removed once that child has finished. The code
 * picks an effect by comparing enum values, so the order of the enums matters: entrances of layers
 * come before `FadeOut`, and each group with directions follows the order of `Sides`.
 */
#include "common/TransitionUtils.h"

namespace WhApp::Common {

namespace {

// The sides in the order in which every kind of effect has them.
constexpr Point Above{0, 1}, Below{0, -1}, Left{-1, 0}, Right{1, 0};
constexpr Point Sides[] = {Above, Below, Left, Right};

template <class Effect>
Point sideOf(Effect effect, Effect first) {
    // With `FlyInFromTop` as the first, the effect two values later gets index 2, `Left`.
    return Sides[int(effect) - int(first)];
}

// Overlays are topmost already; there, what is added later lies in front.
int above(const Node* node) {
    return node->z() == Node::Topmost ? Node::Topmost : node->z() + 1;
}

// Where a layer's content flies in from and out to: above, below or beside its place on the screen.
Point beyond(Point side, const Node* content) {
    const Size screen = stage().visibleSize(), half = content->contentSize() * 0.5f;
    const Point place = content->position();
    if (side.x != 0) return {place.x + side.x * half.width + (side.x > 0 ? screen.width : 0), place.y};
    // On a screen 600 high, content 200 high gets y 700 for above and -100 for below.
    return {place.x, side.y > 0 ? screen.height + half.height : -half.height};
}

// `from` is an offset, not a place. The fade starts only after the move, so the whole takes twice
// `seconds`, the first half at opacity 90.
Action slideIn(Node* node, Point place, Point from, float seconds) {
    node->setOpacity(90);
    node->setPosition(place + from);
    return sequence(moveTo(seconds, place), fadeTo(seconds, 255));
}

// Prepares the content and answers the movement that brings it to its place.
Action entrance(Node* content, LayerTransitionEffect effect) {
    using enum LayerTransitionEffect;
    // Read first, because later branches move the content away and need to know the way back.
    const Point place = content->position();
    if (effect == FadeIn) {
        content->setOpacity(20);
        return fadeTo(0.4f, 255);
    }
    if (effect <= FlyInFromRight) {
        content->setPosition(beyond(sideOf(effect, FlyInFromTop), content));
        return moveTo(0.4f, place);
    }
    if (effect <= FadeInFromRight) return slideIn(content, place, sideOf(effect, FadeInFromAbove) * 10, 0.2f);
    // What remains rises from below, squeezed to 70 % of its height, goes 20 past its place,
    // settles and then stretches.
    content->setScaleY(0.7f);
    content->setPosition(beyond(Below, content));
    return sequence(moveTo(0.2f, place + Point{0, 20}), moveTo(0.1f, place), scaleTo(0.1f, 1));
}

std::optional<Action> exit(Node* content, LayerTransitionEffect effect) {
    using enum LayerTransitionEffect;
    const Point place = content->position();
    if (effect < FadeOut) return {};
    if (effect == FadeOut) return fadeTo(0.2f, 0);
    if (effect <= FlyOutToRight) return moveTo(0.2f, beyond(sideOf(effect, FlyOutToTop), content));
    if (effect <= FadeOutRightwards)
        return sequence(moveTo(0.2f, place + sideOf(effect, FadeOutUpwards) * 10), fadeTo(0.2f, 0));
    return sequence(moveTo(0.2f, place + Point{0, 20}), moveTo(0.2f, beyond(Below, content)));
}

}  // namespace

void TransitionUtils::AddLayerWithTransitionEffect(Node* parent, Node* layer, LayerTransitionEffect effect, int z) {
    if (effect >= LayerTransitionEffect::FadeOut) return;
    Node* content = layer->child(ContentTag);
    if (content) content->run(entrance(content, effect));
    parent->add(layer, z);
}

void TransitionUtils::RemoveLayerWithTransitionEffect(Node* layer, LayerTransitionEffect effect) {
    Node* content = layer->child(ContentTag);
    if (!content) {
        // With no content to wait for, the layer goes at once.
        if (effect >= LayerTransitionEffect::FadeOut) layer->remove();
        return;
    }
    // For `FadeOut` the layer is removed after 0.2 + 0.3 = 0.5 seconds, when its own fade of 0.2
    // seconds is over.
    if (const auto going = exit(content, effect))
        content->run(sequence(*going, wait(0.3f), call([layer] { removeLayerFromParentAndCleanup(layer); })));
    layer->run(fadeOut(0.2f));
}

void TransitionUtils::ReplaceLayerWithTransitionEffect(Node* old, Node* layer, LayerTransitionEffect effect) {
    // The old layer must still be in place here: its parent and z are read for the new one.
    AddLayerWithTransitionEffect(old->parent(), layer, effect, above(old));
    old->remove();
}

void TransitionUtils::AddSpriteWithTransitionEffect(Node* parent, Node* sprite, Point position, int z,
                                                    SpriteTransitionEffect effect) {
    using enum SpriteTransitionEffect;
    if (effect == FadeOut) return;
    if (effect == FadeIn) sprite->setOpacity(0);
    sprite->run(effect == FadeIn ? fadeTo(0.4f, 255)
                                 : slideIn(sprite, position, sideOf(effect, SlideInFromAbove) * 20, 0.4f));
    parent->add(sprite, z);
}

void TransitionUtils::RemoveSpriteWithTransitionEffect(Node* sprite, SpriteTransitionEffect effect) {
    if (effect == SpriteTransitionEffect::FadeOut) sprite->run(sequence(fadeOut(0.2f), removeSelf()));
}

void TransitionUtils::ReplaceSpriteWithTransitionEffect(Node* old, Node* sprite, SpriteTransitionEffect effect) {
    // Position, parent and z come from the old sprite, so they are read before it goes.
    sprite->setPosition(old->position());
    old->parent()->add(sprite, above(old));
    if (effect != SpriteTransitionEffect::FadeIn) return;
    sprite->setOpacity(0);
    sprite->run(fadeTo(0.2f, 255));
    old->remove();
}

}  // namespace WhApp::Common
