// EventBus: what the string-keyed buses share. Each bus is a class of its own with its own table:
//
//   class Watcher : public EventBus<Watcher> {};
//
//   Watcher::On(MessageTypes::Task_Update_num, {this, &TaskView::OnNumbers});
//   Watcher::Dispatch(MessageTypes::Task_Update_num, daily, achievements);
//   Watcher::On<int>("ESystemSetting" + setting, {this, &MusicBox::OnVolume}); // a composed name
//
// A broadcast calls every listener of its name, in the order of adding, before it returns.
#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

template <class... A>
using EventCallBack = Callback<A...>;

// The name of an event together with its argument types, so that the compiler checks every use.
template <class... A>
struct Event {
    std::string_view name;
};

// Literals and records' texts travel as strings.
template <class A>
using SentAs = std::conditional_t<std::is_convertible_v<const A&, std::string>, std::string, A>;

// Names with their listeners. All users of a name must agree on the exact argument types.
class EventTable {
public:
    struct Chain : engine::ListenersBase {
        const std::type_info* type = nullptr;
        using ListenersBase::AddBase;
        using ListenersBase::chain_;
        using ListenersBase::RemoveBase;
    };

    EventTable();
    ~EventTable();
    void Add(std::string_view name, const std::type_info& type,
             const engine::CallbackBase& callback);
    void Remove(std::string_view name, const std::type_info& type,
                const engine::CallbackBase& callback);
    bool Has(std::string_view name) const;
    // None when nobody listens; throws when the listeners take other arguments.
    const Chain* Find(std::string_view name, const std::type_info& type) const;

private:
    Map<std::string, Chain> chains_;
};

template <class Bus>
class EventBus {
public:
    template <class... A>
    static void On(const Event<A...>& event,
                   const std::type_identity_t<EventCallBack<A...>>& call) {
        m_EventTable->Add(event.name, typeid(void(A...)), call);
    }
    template <class... A>
    static void Off(const Event<A...>& event,
                    const std::type_identity_t<EventCallBack<A...>>& call) {
        m_EventTable->Remove(event.name, typeid(void(A...)), call);
    }
    template <class... A>
    static void Dispatch(const Event<A...>& event, const std::type_identity_t<A>&... arguments) {
        Send<A...>(event.name, arguments...);
    }

    // Names made at run time; an error is thrown where the argument types differ.
    template <class... A>
    static void On(std::string_view name, const std::type_identity_t<EventCallBack<A...>>& call) {
        m_EventTable->Add(name, typeid(void(A...)), call);
    }
    template <class... A>
    static void Off(std::string_view name, const std::type_identity_t<EventCallBack<A...>>& call) {
        m_EventTable->Remove(name, typeid(void(A...)), call);
    }
    template <class... A>
    static void Dispatch(std::string_view name, const A&... arguments) {
        Send<SentAs<A>...>(name, arguments...);
    }
    static bool IsHeard(std::string_view name) { return m_EventTable->Has(name); }

private:
    template <class... A>
    static void Send(std::string_view name, const A&... arguments) {
        const EventTable::Chain* found = m_EventTable->Find(name, typeid(void(A...)));
        if (!found)
            return;
        auto chain = found->chain_; // a copy, as listeners may change the table
        for (const engine::CallbackBase& listener : *chain)
            static_cast<const EventCallBack<A...>&>(listener)(arguments...);
    }

    static inline PerWorld<EventTable> m_EventTable;
};
