// PhotosUnderWay: photos that the user has chosen for things, and that are still being sent. Who saves the place waits
// for them.
#pragma once

#include <map>

class PhotosUnderWay {
public:
    // Of one photo, which is under way while somebody holds it.
    using Mark = std::shared_ptr<const char>;
    static Mark Begin(engine::ObjectId thing) {
        auto mark = std::make_shared<const char>();
        (*last_)[thing] = mark;
        return mark;
    }
    static void Forget(engine::ObjectId thing) { last_->erase(thing); } // it wears something else
    static bool IsLast(engine::ObjectId thing, const Mark& mark) {
        auto last = last_->find(thing);
        return last != last_->end() && last->second.lock() == mark;
    }
    static bool IsAny() {
        return std::ranges::any_of(*last_, [](const auto& one) { return !one.second.expired(); });
    }

private:
    static inline PerWorld<std::map<engine::ObjectId, std::weak_ptr<const char>>> last_;
};
