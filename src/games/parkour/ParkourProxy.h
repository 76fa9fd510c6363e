// ParkourProxy: how far people come in parkour, as the API keeps it. Of every request somebody hears the answer or why
// there is none.
#pragma once

#include "net/http/SharedCall.h"
#include "ui/mvc/BaseProxy.h"

class ParkourUserStagesData;
class RankSyncHttp;
class UntilThere;

class ParkourProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(ParkourProxy)

    static void GetRoomPaokuStage(const Callback<Shared<ParkourUserStagesData>>& done,
                                  const Callback<Json>& refused);

    // `done` hears whether the API keeps it. Times are hundredths of a second.
    static void RoomPaokuStageRecord(const std::string& stageId, int star, int useTime,
                                     const Callback<bool>& done);
    static void RoomPaokuRecord(int level, const Callback<bool>& done); // of an endless run

    // Who was the fastest, who came farthest, and who was the fastest through that level.
    enum class Rank { Time = 1, Position = 2, Stage = 3 };
    static void GetRoomPaokuRank(Rank rank, const Callback<Shared<RankSyncHttp>>& done,
                                 int stage = 0);
    static void GetRoomPaokuRank(UntilThere& best, Rank rank, // for a board, for which nobody waits
                                 const Callback<Shared<RankSyncHttp>>& done, int stage = 0);
};
