/*
 * Numbers promises from 0 in order of creation and hands them out autoreleased.
 */
#include "common/Promise.h"

namespace WhApp::Common {

Promise* Promise::create() {
    static int count = 0;
    auto* promise = new (std::nothrow) Promise(count++);
    if (promise) promise->autorelease();
    return promise;
}

}  // namespace WhApp::Common
