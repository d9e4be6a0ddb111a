// Reads and steps a horizontal list, for arrow buttons beside it.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class WhListView {
public:
    static float getScrollPercent(const ListView* list);
    // By nine tenths of what is visible; `Left` moves the content to the left, towards the end.
    static void scrollLeft(ListView* list);
    static void scrollRight(ListView* list);
};

}  // namespace WhApp::Controls
