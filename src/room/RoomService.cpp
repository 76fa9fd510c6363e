/*
 * Keeps the finders of the room's services and passes calls on to whatever they find. Each round
 * asks the finders anew, so a service that is missing now can be there next time.
 */
#include "room/RoomService.h"

#include <algorithm>

// Made at the first call, so Register also works while other statics are still being set up.
static std::vector<RoomService::Finder>& Finders() {
    static std::vector<RoomService::Finder> finders;
    return finders;
}

void RoomService::Register(Finder finder) {
    if (std::ranges::find(Finders(), finder) == Finders().end())
        Finders().push_back(finder);
}

void RoomService::EachOne(const std::function<void(RoomService&)>& tell) {
    for (Finder find : Finders())
        try {
            if (auto service = find())
                tell(*service);
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
}

bool RoomService::IsAnyPlaying(MSceneType type) {
    bool isPlaying = false;
    EachOne([&](RoomService& service) { isPlaying |= service.IsPlaying(type); });
    return isPlaying;
}

bool RoomService::IsAnyUnderWay() {
    bool isUnderWay = false;
    EachOne([&](RoomService& service) { isUnderWay |= service.IsUnderWay(); });
    return isUnderWay;
}
