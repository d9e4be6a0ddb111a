#include "common/TransitionUtils.h"

namespace WhApp::Common {

namespace {

enum class Side { Top, Bottom, Left, Right };

// Overlays are topmost already; there, what is added later lies in front.
int above(const Node* node) {
    return node->z() == Node::Topmost ? Node::Topmost : node->z() + 1;
}

// Where a layer's content flies in from and out to: above, below or beside its place on the screen.
Point beyond(Side side, const Node* content) {
    const Size screen = stage().visibleSize(), size = content->contentSize();
    const Point place = content->position();
    switch (side) {
        case Side::Top:
            return {place.x, screen.height + size.height / 2};
        case Side::Bottom:
            return {place.x, -size.height / 2};
        case Side::Left:
            return {place.x - size.width / 2, place.y};
        case Side::Right:
            return {place.x + screen.width + size.width / 2, place.y};
    }
    return place;
}

Point aBitTo(Side side, float points) {
    switch (side) {
        case Side::Top:
            return {0, points};
        case Side::Bottom:
            return {0, -points};
        case Side::Left:
            return {-points, 0};
        case Side::Right:
            return {points, 0};
    }
    return {};
}

Action flyIn(Node* content, Side side) {
    const Point place = content->position();
    content->setPosition(beyond(side, content));
    return moveTo(0.4f, place);
}

Action flyOut(Node* content, Side side) {
    return moveTo(0.2f, beyond(side, content));
}

Action slideIn(Node* node, Point place, Side side, float points, float seconds) {
    node->setOpacity(90);
    node->setPosition(place + aBitTo(side, points));
    return sequence(moveTo(seconds, place), fadeTo(seconds, 255));
}

Action slideOut(Node* content, Side side) {
    return sequence(moveTo(0.2f, content->position() + aBitTo(side, 10)), fadeTo(0.2f, 0));
}

// Prepares the content and answers the movement that brings it to its place.
std::optional<Action> entrance(Node* content, LayerTransitionEffect effect) {
    using enum LayerTransitionEffect;
    const Point place = content->position();
    switch (effect) {
        case FadeIn:
            content->setOpacity(20);
            return fadeTo(0.4f, 255);
        case FlyInFromTop:
            return flyIn(content, Side::Top);
        case FlyInFromBottom:
            return flyIn(content, Side::Bottom);
        case FlyInFromLeft:
            return flyIn(content, Side::Left);
        case FlyInFromRight:
            return flyIn(content, Side::Right);
        case FadeInFromAbove:
            return slideIn(content, place, Side::Top, 10, 0.2f);
        case FadeInFromBelow:
            return slideIn(content, place, Side::Bottom, 10, 0.2f);
        case FadeInFromLeft:
            return slideIn(content, place, Side::Left, 10, 0.2f);
        case FadeInFromRight:
            return slideIn(content, place, Side::Right, 10, 0.2f);
        case JumpInFromBottom:
            content->setScaleY(0.7f);
            content->setPosition(beyond(Side::Bottom, content));
            return sequence(moveTo(0.2f, place + Point{0, 20}), moveTo(0.1f, place), scaleTo(0.1f, 1));
        default:
            return {};
    }
}

std::optional<Action> exit(Node* content, LayerTransitionEffect effect) {
    using enum LayerTransitionEffect;
    switch (effect) {
        case FadeOut:
            return fadeTo(0.2f, 0);
        case FlyOutToTop:
            return flyOut(content, Side::Top);
        case FlyOutToBottom:
            return flyOut(content, Side::Bottom);
        case FlyOutToLeft:
            return flyOut(content, Side::Left);
        case FlyOutToRight:
            return flyOut(content, Side::Right);
        case FadeOutUpwards:
            return slideOut(content, Side::Top);
        case FadeOutDownwards:
            return slideOut(content, Side::Bottom);
        case FadeOutLeftwards:
            return slideOut(content, Side::Left);
        case FadeOutRightwards:
            return slideOut(content, Side::Right);
        case JumpOutToBottom:
            return sequence(moveTo(0.2f, content->position() + Point{0, 20}),
                            moveTo(0.2f, beyond(Side::Bottom, content)));
        default:
            return {};
    }
}

}  // namespace

void TransitionUtils::AddLayerWithTransitionEffect(Node* parent, Node* layer, LayerTransitionEffect effect, int z) {
    if (effect >= LayerTransitionEffect::FadeOut) return;
    Node* content = layer->child(ContentTag);
    const auto coming = content ? entrance(content, effect) : std::nullopt;
    parent->add(layer, z);
    if (coming) content->run(*coming);
}

void TransitionUtils::RemoveLayerWithTransitionEffect(Node* layer, LayerTransitionEffect effect) {
    Node* content = layer->child(ContentTag);
    if (!content) {
        if (effect >= LayerTransitionEffect::FadeOut) layer->remove();
        return;
    }
    if (const auto going = exit(content, effect))
        content->run(sequence(*going, wait(0.3f), call([layer] { layer->remove(); })));
    layer->run(fadeOut(0.2f));
}

void TransitionUtils::ReplaceLayerWithTransitionEffect(Node* old, Node* layer, LayerTransitionEffect effect) {
    AddLayerWithTransitionEffect(old->parent(), layer, effect, above(old));
    old->remove();
}

void TransitionUtils::AddSpriteWithTransitionEffect(Node* parent, Node* sprite, Point position, int z,
                                                    SpriteTransitionEffect effect) {
    using enum SpriteTransitionEffect;
    Action coming;
    switch (effect) {
        case FadeIn:
            sprite->setOpacity(0);
            coming = fadeTo(0.4f, 255);
            break;
        case SlideInFromAbove:
            coming = slideIn(sprite, position, Side::Top, 20, 0.4f);
            break;
        case SlideInFromBelow:
            coming = slideIn(sprite, position, Side::Bottom, 20, 0.4f);
            break;
        case SlideInFromLeft:
            coming = slideIn(sprite, position, Side::Left, 20, 0.4f);
            break;
        case SlideInFromRight:
            coming = slideIn(sprite, position, Side::Right, 20, 0.4f);
            break;
        default:
            return;
    }
    parent->add(sprite, z);
    sprite->run(coming);
}

void TransitionUtils::RemoveSpriteWithTransitionEffect(Node* sprite, SpriteTransitionEffect effect) {
    if (effect == SpriteTransitionEffect::FadeOut) sprite->run(sequence(fadeOut(0.2f), removeSelf()));
}

void TransitionUtils::ReplaceSpriteWithTransitionEffect(Node* old, Node* sprite, SpriteTransitionEffect effect) {
    sprite->setPosition(old->position());
    old->parent()->add(sprite, above(old));
    if (effect != SpriteTransitionEffect::FadeIn) return;
    sprite->setOpacity(0);
    sprite->run(fadeTo(0.2f, 255));
    old->remove();
}

}  // namespace WhApp::Common
