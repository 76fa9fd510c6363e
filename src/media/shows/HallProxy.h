// HallProxy: what the hall of shows asks the server for.
#pragma once

#include "avatar/record/UserMouldCustomData.h"

class CircleData;
class RoomData;
class UntilThere;

struct ComentListData final : Record {
    DESCRIBED(ComentListData)
    Text content;
    long long create_time = 0;
};

struct StartListData final : Record {
    DESCRIBED(StartListData)
    Text user_id, nickname, cnickname, avatar;
    long long create_time = 0;
};

// A show in the feed: its avatars, what people say, and who likes it.
struct CirClePostShowData final : Record {
    DESCRIBED(CirClePostShowData)
    List<Shared<VantaClient::UserMouldCustomData>> mould_list;
    List<Shared<ComentListData>> comment_list;
    List<Shared<StartListData>> start_list;
};

class HallProxy {
public:
    static void CirclePostShowRoomCreateFun(const Callback<Shared<RoomData>>& callback, bool isload,
                                            const Callback<Json>& failed);
    static void CircleShowCreateFun(const Callback<List<Shared<CircleData>>>& callback, bool isload,
                                    int page, // 0: all pages
                                    const Callback<Json>& failed);
    static void GetCirclePostShowData(UntilThere& asked, const std::string& post_id,
                                      const Callback<Shared<CirClePostShowData>>& callback);
    // Keeps a post among the favourites, or takes it out; the callback hears 1 if it is kept now.
    static void PostCollect(const std::string& post_id, bool keeps, const Callback<int>& callback);
};
