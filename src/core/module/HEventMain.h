// HEventMain: the event hub of the module games. The first registration of a key fixes its argument
// types for good; sends with others reach nobody and are logged.
//
//   HEventMain::Register<int>(EventType::GameCountTime, {this, &FPSForm::OnTime});
//   HEventMain::Send(EventType::GameCountTime, 30);
#pragma once

#include "core/events/EventBus.h"
#include "core/module/EventType.h"

#include <typeinfo>
#include <unordered_map>

namespace Mox_HL {

// Wraps typed callbacks around an untyped store. The public templates turn their argument types
// into the type_info of a function type, such as void(int), and hand it on with the key; EventOn,
// EventOff and EventTrigger do the same with void() for events without arguments. A send looks the
// key up by that type, and only a match lets it cast the stored callbacks back and call them.
class HEventMain {
public:
    static void EventOn(EventType key, const Callback<>& callback) {
        Add(key, typeid(void()), callback);
    }
    static void EventOff(EventType key, const Callback<>& callback) {
        Remove(key, typeid(void()), callback);
    }
    static void EventTrigger(EventType key) { Call<>(key); }

    // type_identity_t keeps A from being deduced, so callers spell the types out, as in
    // Register<int>. That also lets them write the callback in braces.
    template <class... A>
    static void Register(EventType key, const std::type_identity_t<Callback<A...>>& callback) {
        static_assert(sizeof...(A) > 0, "EventOn is for listeners without arguments");
        Add(key, typeid(void(A...)), callback);
    }
    template <class... A>
    static void UnRegister(EventType key, const std::type_identity_t<Callback<A...>>& callback) {
        Remove(key, typeid(void(A...)), callback);
    }
    template <class... A>
    static void Send(EventType key, const A&... arguments) {
        // The types are given to Call explicitly, so the lookup goes by SentAs<A> and not by what
        // the compiler would deduce from the arguments.
        Call<SentAs<A>...>(key, arguments...);
    }

private:
    // The using lines make these members of the base public here, so that HEventMain can reach
    // them.
    struct Registration : engine::ListenersBase {
        const std::type_info* type = nullptr;
        using ListenersBase::AddBase;
        using ListenersBase::chain_;
        using ListenersBase::RemoveBase;
    };
    static void Add(EventType key, const std::type_info& type,
                    const engine::CallbackBase& callback);
    static void Remove(EventType key, const std::type_info& type,
                       const engine::CallbackBase& callback);
    static const Registration* Find(EventType key, const std::type_info& type);

    template <class... A>
    static void Call(EventType key, const A&... arguments) {
        const Registration* found = Find(key, typeid(void(A...)));
        if (!found || !found->chain_)
            return;
        auto chain = found->chain_; // listeners may come and go meanwhile
        // The cast holds because Find has compared the registered type with void(A...), and Add
        // lets in only callbacks of that type.
        for (const engine::CallbackBase& listener : *chain)
            static_cast<const Callback<A...>&>(listener)(arguments...);
    }

    static PerWorld<std::unordered_map<EventType, Registration>> mTypeEventDic;
};

} // namespace Mox_HL
