/*
 * Counts references down and deletes at the last one; releases put off until later wait in one
 * shared pool.
 */
#include "engine/object.h"

#include <vector>

namespace engine {

namespace {
std::vector<Object*>& pool() {
    static auto* objects = new std::vector<Object*>;
    return *objects;
}
}  // namespace

void Object::release() {
    if (references_ == 1) {
        dying();
        // Asked again, because `dying` may have retained the object, which then lives on.
        if (references_ == 1) {
            delete this;
            return;
        }
    }
    --references_;
}

void Object::autorelease() {
    pool().push_back(this);
}

void drainReleasePool() {
    while (!pool().empty()) {
        std::vector<Object*> due;
        // Swapped out first, since a release may add to the pool while the loop runs.
        due.swap(pool());
        for (Object* object : due) object->release();
    }
}

}  // namespace engine
