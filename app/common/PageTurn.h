// Pages that are turned while the child goes on tapping.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

// To be called where a page takes another's place on the same parent. For a moment nobody hears new fingers: an
// impatient second tap was meant for the page before.
void restAfterTurn(Node* parent);

}  // namespace WhApp::Common
