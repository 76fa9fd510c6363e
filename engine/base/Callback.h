// Callback: something to call later. Two are equal when they call the same method of the same
// receiver, so a listener is removed by naming it again: `{this, &ShopView::OnBuy}`.
#pragma once

#include "engine/base/Record.h"
#include "engine/base/Ref.h"

#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

namespace engine {

// What all callbacks share, whatever their arguments.
class CallbackBase {
public:
    explicit operator bool() const { return invoke_ != nullptr; }
    bool operator==(std::nullptr_t) const { return !invoke_; }
    bool operator==(const CallbackBase& other) const {
        return receiver_ == other.receiver_ && target_ == other.target_ &&
               method_ == other.method_; // a closure's target is its own
    }
    int Hash() const; // equal callbacks have equal ones
    // Whether calling does something: set, and the receiver still there.
    bool IsAlive() const { return invoke_ && (!hasReceiver_ || Object::IsAlive(receiver_)); }

protected:
    struct Method {
        void* words[2] = {};
        bool operator==(const Method&) const = default;
    };
    // What a callback keeps for as long as it or a copy lives. One base for all, since the compiler
    // takes far longer to make a shared_ptr for each closure.
    struct Kept {
        virtual ~Kept() = default;
        std::shared_ptr<Kept> more;
    };
    template <class T>
    struct KeptValue final : Kept {
        explicit KeptValue(T&& value) : value(std::move(value)) {}
        explicit KeptValue(const T& value) : value(value) {}
        T value;
    };
    void Keep(Kept* kept) {
        kept->more = std::move(kept_);
        kept_ = std::shared_ptr<Kept>(kept);
    }

    void SetReceiver(const Object& receiver) {
        receiver_ = receiver.Id();
        hasReceiver_ = true;
    }

    void (*invoke_)() = nullptr; // the real type is known to Callback<...>
    void* target_ = nullptr;
    Method method_;
    std::shared_ptr<Kept> kept_;
    ObjectId receiver_;
    bool hasReceiver_ = false;
};

// Calling an empty callback, or one whose receiver is gone, does nothing.
//   {this, &ShopView::OnBuy}             a method; arguments may convert, fewer are not allowed
//   {this, [this](int id) { ... }}       a closure that is skipped once `this` is gone
//   {&CountUp}                           a free function, or a closure that needs nobody
template <class... A>
class Callback : public CallbackBase {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    // The exact form finds the right one of several methods with one name.
    template <class T, class C>
        requires std::derived_from<T, C>
    Callback(T* receiver, void (C::*method)(A...)) {
        BindMethod<C>(receiver, method);
    }
    template <class T, class M>
        requires(std::is_member_function_pointer_v<M> && std::invocable<M, T*, const A&...>)
    Callback(T* receiver, M method) {
        BindMethod<T>(receiver, method);
    }
    template <class T, class F>
        requires(!std::is_member_pointer_v<F> && std::invocable<F&, const A&...>)
    Callback(T* receiver, F function) {
        BindReceiver(receiver);
        BindClosure(std::move(function));
    }
    template <class T, class C>
        requires std::derived_from<T, C>
    Callback(const Ref<T>& receiver, void (C::*method)(A...)) : Callback(&*receiver, method) {}
    template <class T, class F>
        requires std::constructible_from<Callback, T*, F>
    Callback(const Ref<T>& receiver, F function) : Callback(&*receiver, std::move(function)) {}

    template <class F>
        requires(!std::derived_from<std::remove_cvref_t<F>, CallbackBase> &&
                 std::invocable<std::decay_t<F>&, const A&...>)
    Callback(F&& function) {
        if constexpr (std::is_pointer_v<std::decay_t<F>>) {
            target_ = reinterpret_cast<void*>(+function);
            SetInvoke([](const CallbackBase& self, const A&... arguments) {
                auto* call = reinterpret_cast<std::decay_t<F>>(Self(self).target_);
                call(arguments...);
            });
        } else {
            BindClosure(std::forward<F>(function));
        }
    }

    void operator()(const A&... arguments) const {
        if (!IsAlive())
            return;
        auto running = kept_; // what is called may put another callback into this place
        reinterpret_cast<Invoke>(invoke_)(*this, arguments...);
    }

private:
    using Invoke = void (*)(const CallbackBase&, const A&...);
    static const Callback& Self(const CallbackBase& base) {
        return static_cast<const Callback&>(base);
    }
    void SetInvoke(Invoke invoke) { invoke_ = reinterpret_cast<void (*)()>(invoke); }

    template <class T>
    void BindReceiver(T* receiver) {
        if (!receiver)
            ThrowEmptyReference(typeid(T));
        if constexpr (std::derived_from<T, Object>)
            SetReceiver(*receiver);
        else if constexpr (std::derived_from<T, Record>)
            Keep(new KeptValue<Shared<T>>(Shared<T>(receiver))); // it lives as long
        else
            SetReceiver(dynamic_cast<const Object&>(*receiver));
    }

    template <class C, class T, class M>
    void BindMethod(T* receiver, M method) {
        static_assert(sizeof(M) <= sizeof(Method));
        if (!method)
            return;
        BindReceiver(receiver);
        target_ = const_cast<void*>(static_cast<const void*>(static_cast<C*>(receiver)));
        std::memcpy(&method_, &method, sizeof(M));
        SetInvoke([](const CallbackBase& self, const A&... arguments) {
            M call;
            std::memcpy(static_cast<void*>(&call), &Self(self).method_, sizeof(M));
            std::invoke(call, static_cast<C*>(Self(self).target_), arguments...);
        });
    }

    template <class F>
    void BindClosure(F&& function) {
        using Closure = std::decay_t<F>;
        auto* closure = new KeptValue<Closure>(std::forward<F>(function));
        target_ = &closure->value;
        Keep(closure);
        SetInvoke([](const CallbackBase& self, const A&... arguments) {
            (*static_cast<Closure*>(Self(self).target_))(arguments...);
        });
    }
};

// The callbacks of one event, in the order they were added. A broadcast reaches exactly those that
// stood there when it began.
class ListenersBase {
public:
    bool IsEmpty() const { return !chain_; }
    std::size_t Count() const { return chain_ ? chain_->size() : 0; }
    void Clear() { chain_ = nullptr; }

protected:
    using Chain = std::vector<CallbackBase>;
    void AddBase(const CallbackBase& callback);
    void RemoveBase(const CallbackBase& callback); // the last equal one
    std::shared_ptr<const Chain> chain_;           // never changed, only replaced
};

template <class... A>
class Listeners : public ListenersBase {
public:
    void Add(const Callback<A...>& callback) {
        if (callback)
            AddBase(callback);
    }
    void Remove(const Callback<A...>& callback) { RemoveBase(callback); }

    void operator()(const A&... arguments) const {
        auto chain = chain_;
        if (!chain)
            return;
        for (const CallbackBase& listener : *chain)
            static_cast<const Callback<A...>&>(listener)(arguments...);
    }
};

} // namespace engine
