// PerWorld: a static value that starts anew with each world, so that tests don't see each other.
#pragma once

#include <memory>
#include <vector>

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
    T& operator*() {
        if (!value_)
            value_ = std::make_unique<T>();
        return *value_;
    }
    T* operator->() { return &**this; }

private:
    void Forget() override { value_.reset(); }
    std::unique_ptr<T> value_;
};

} // namespace engine
