// A dark, see-through backdrop over the whole window, above everything else on the page.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class OpaqueLayer : public ColorLayer {
public:
    bool init() override;
};

}  // namespace WhApp::Controls
