// PerWorld: a static value that starts anew with each world, so that tests don't see each other.
#pragma once

#include <utility>

namespace engine {

class PerWorldBase {
public:
    static void ForgetAll();

protected:
    PerWorldBase();
    virtual ~PerWorldBase() = default;
    virtual void Forget() = 0;
};

// Write `static PerWorld<Table> table;` and use it like a pointer; made on first use.
template <class T>
class PerWorld : PerWorldBase {
public:
    ~PerWorld() override { delete value_; }
    T& operator*() {
        if (!value_)
            value_ = new T();
        return *value_;
    }
    T* operator->() { return &**this; }

private:
    void Forget() override { delete std::exchange(value_, nullptr); }
    T* value_ = nullptr; // no unique_ptr: there are hundreds, and each costs the compiler 10 ms
};

} // namespace engine
