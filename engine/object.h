// Reference-counted objects. `make<T>()` answers an object that nobody owns yet: it lives to the end
// of the step unless a parent node or a `Ref` takes hold of it.
#pragma once

#include <cstddef>
#include <new>
#include <utility>

namespace engine {

class Object {
public:
    Object() = default;  // with one reference, the creator's
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() = default;

    void retain() noexcept { ++references_; }
    void release();
    // Gives the caller's reference back at the end of the step.
    void autorelease();
    unsigned references() const noexcept { return references_; }

protected:
    // The last reference is about to go; the object is still whole.
    virtual void dying() {}

private:
    unsigned references_ = 1;
};

// Releases what was handed to `autorelease`, also what those releases hand over in their turn.
void drainReleasePool();

// Holds an object that is kept off the tree.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object) {
        if (object_) object_->retain();
    }
    Ref(const Ref& o) : Ref(o.object_) {}
    Ref(Ref&& o) noexcept : object_(std::exchange(o.object_, nullptr)) {}
    template <class U>
    Ref(const Ref<U>& o) : Ref(o.get()) {}
    ~Ref() {
        if (object_) object_->release();
    }
    Ref& operator=(Ref o) noexcept {
        std::swap(object_, o.object_);
        return *this;
    }
    // Takes over the reference that `new` gave.
    static Ref adopt(T* object) {
        Ref r;
        r.object_ = object;
        return r;
    }

    T* get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    operator T*() const { return object_; }

private:
    T* object_ = nullptr;
};

// Hands over a freshly constructed object after its first step, or frees it and answers null.
template <class T, class Init>
T* makeWith(T* object, Init&& init) {
    if (!object) return nullptr;
    if (!init(*object)) {
        static_cast<Object*>(object)->release();  // the class may have a `release` of its own
        return nullptr;
    }
    static_cast<Object*>(object)->autorelease();
    return object;
}

// Allocates without throwing, constructs, runs the virtual `init` and answers the object, or null.
template <class T, class... Args>
T* make(Args&&... args) {
    return makeWith(new (std::nothrow) T(std::forward<Args>(args)...), [](T& t) { return t.init(); });
}

}  // namespace engine
