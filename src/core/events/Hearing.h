// Hearing: for behaviours that hear several events while they are at something, and then no longer:
//
//   void Rod::Listen(bool on) {
//       Hearing change(this, on);
//       change(M::movehandle, &Rod::SetInput);
//       change(EventType::GamePlayingTime, &Rod::ShowTime); // on HEventMain
//   }
#pragma once

#include "core/events/Watcher.h"
#include "core/module/HEventMain.h"

template <class T>
class Hearing {
public:
    Hearing(T* self, bool on) : self_(self), on_(on) {}
    void operator()(const auto& event, auto method) const {
        if (on_)
            Watcher::On(event, {self_, method});
        else
            Watcher::Off(event, {self_, method});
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

private:
    T* self_;
    bool on_;
};
