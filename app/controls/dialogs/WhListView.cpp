/*
 * Turns the position of a horizontal list into a percentage and scrolls it by steps, doing nothing
 * for a null list or one that fits its frame.
 */
#include "controls/dialogs/WhListView.h"

namespace WhApp::Controls {

namespace {

float rangeOf(const ListView* list) {
    return list->innerSize().width - list->contentSize().width;
}

// A list that fits has nowhere to go.
constexpr float leastRange = 0.1f;

void scrollBy(ListView* list, float direction, float current) {
    if (!list || rangeOf(list) <= leastRange) return;
    // The step is in percent of the range: 300 visible out of 900 leaves a range of 600, so it is
    // 45 percent, or 270 units.
    float step = list->contentSize().width / rangeOf(list) * 90;
    float goal = std::clamp(current + direction * step, 0.f, 100.f);
    // At either end the clamped goal equals the present value, and no scrolling starts.
    if (goal != current) list->scrollToPercent(goal, 0.6f, true);
}

}  // namespace

float WhListView::getScrollPercent(const ListView* list) {
    if (!list || rangeOf(list) <= leastRange) return 0;
    // The container moves to negative x as the list advances: -300 in a range of 600 gives 50.
    return -list->container()->position().x * 100 / rangeOf(list);
}

void WhListView::scrollLeft(ListView* list) {
    scrollBy(list, 1, getScrollPercent(list));
}
void WhListView::scrollRight(ListView* list) {
    scrollBy(list, -1, std::trunc(getScrollPercent(list)));
}

}  // namespace WhApp::Controls
