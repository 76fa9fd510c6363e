// Hearing: says in one list what an object hears. It hears no more once it is gone:
//
//   void Rod::Created() {
//       Hearing hears(this);
//       hears(M::movehandle, &Rod::SetInput);
//       hears(EventType::GamePlayingTime, &Rod::ShowTime); // on HEventMain
//       hears(GameCustomEvent::Game_Leave, &Rod::PutDown); // on that of Emvc
//   }
//
// What hears only at times, such as a form while it shows, has the list in a Listen(bool on), and
// begins with `Hearing change(this, on);`.
#pragma once

#include "core/events/Watcher.h"
#include "core/module/HEventMain.h"

template <class T>
class Hearing {
public:
    explicit Hearing(T* self, bool on = true) : self_(self), on_(on) {}
    template <class... A>
    void operator()(const Event<A...>& event, auto method) const {
        on_ ? Watcher::On(event, {self_, method}) : Watcher::Off(event, {self_, method});
    }
    // A name made at run time; its types are those of the method.
    template <class Self, class... A>
    void operator()(std::string_view name, void (Self::*method)(A...)) const {
        if (on_)
            Watcher::On<std::decay_t<A>...>(name, {self_, method});
        else
            Watcher::Off<std::decay_t<A>...>(name, {self_, method});
    }
    template <class Self, class... A>
    void operator()(const Mox_HL::EventType& event, void (Self::*method)(A...)) const {
        using Hub = Mox_HL::HEventMain;
        const Callback<std::decay_t<A>...> call(self_, method);
        if constexpr (sizeof...(A) == 0)
            on_ ? Hub::EventOn(event, call) : Hub::EventOff(event, call);
        else
            on_ ? Hub::Register<std::decay_t<A>...>(event, call)
                : Hub::UnRegister<std::decay_t<A>...>(event, call);
    }
    // Another bus tells by its ids' type how it is heard: see Hear in ui/mvc/Emvc.h.
    template <class Id>
        requires std::is_enum_v<Id>
    void operator()(Id id, auto method) const {
        Hear(id, self_, method, on_);
    }

private:
    T* self_;
    bool on_;
};
