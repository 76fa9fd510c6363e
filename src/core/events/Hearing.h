// Hearing: for behaviours that hear several events while they are at something, and then no longer:
//
//   void Rod::Listen(bool on) {
//       Hearing change(this, on);
//       change(M::movehandle, &Rod::SetInput);
//       change(M::jumphandle, &Rod::Jump);
//   }
#pragma once

#include "core/events/Watcher.h"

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

private:
    T* self_;
    bool on_;
};
