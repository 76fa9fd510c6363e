// Meanwhile: what the user has changed, by its id, so that an answer that was asked for before, and comes after, doesn't
// undo it. Where a whole list is better asked for anew, WebManager::AskedAt() alone is enough.
//
//   static PerWorld<Meanwhile<int>> follows;
//   follows->Note(userId, follow);                             the server has agreed
//   person->follow = follows->Or(userId, person->follow);      in an answer
#pragma once

#include "net/http/WebManager.h"

template <class T>
class Meanwhile {
public:
    void Note(const std::string& id, const T& value) {
        changes_[id] = {value, Clock::SinceStart()};
    }
    // The server is being told, and may answer others first. Note() says how that ended.
    void Expect(const std::string& id, const T& value) {
        changes_[id] = {value, std::numeric_limits<double>::infinity()};
    }

    // None if the answer may know of it.
    const T* Get(const std::string& id) const {
        const Change* change = changes_.Get(id);
        return change && change->at >= WebManager::AskedAt() ? &change->value : nullptr;
    }
    T Or(const std::string& id, const T& told) const {
        const T* now = Get(id);
        return now ? *now : told;
    }

private:
    struct Change {
        T value;
        double at;
    };
    Map<std::string, Change> changes_;
};
