/*
 * Sends the hall's requests to the server and turns the replies into records or plain values for
 * the callbacks. The class holds no state: each call goes through SharedCall, FeedCall or the
 * caller's own UntilThere, which also decide how a failure is handled.
 */
#include "media/shows/HallProxy.h"

#include "net/http/UntilThere.h"
#include "proto/records/RoomData.h"
#include "social/feed/CircleData.h"
#include "social/feed/FeedCall.h"

DESCRIBE(ComentListData, Record, FIELDS(content, create_time))
DESCRIBE(StartListData, Record, FIELDS(user_id, nickname, cnickname, avatar, create_time))
DESCRIBE(CirClePostShowData, Record, FIELDS(mould_list, comment_list, start_list))

using SharedCall::Ask;
using SharedCall::BusyIf;
using SharedCall::Form;
using SharedCall::Read;
using SharedCall::Rows;

void HallProxy::CirclePostShowRoomCreateFun(const Callback<Shared<RoomData>>& callback, bool isload,
                                            const Callback<Json>& failed) {
    Ask(PROTOCOLS::circlePostShowRoom, {}, Read("room_data", callback), failed, BusyIf(isload));
}

void HallProxy::CircleShowCreateFun(const Callback<List<Shared<CircleData>>>& callback, bool isload,
                                    int page, const Callback<Json>& failed) {
    Form form;
    // Page 0 sends no page field at all, while page 2 sends "2".
    if (page != 0)
        form["page"] = ToText(page);
    Ask(PROTOCOLS::circleShow, form, Read("post_list.list", callback), failed, BusyIf(isload));
}

void HallProxy::GetCirclePostShowData(UntilThere& asked, const std::string& post_id,
                                      const Callback<Shared<CirClePostShowData>>& callback) {
    auto read = [=](const Json& reply) {
        auto show = Create<CirClePostShowData>();
        show->mould_list = Rows<VantaClient::UserMouldCustomData>(reply["mould_list"]);
        show->comment_list = Rows<ComentListData>(reply["comment_list"]);
        // The reply's key is star_list though the record's field is start_list; the keys read here
        // must match the reply, not the record.
        show->start_list = Rows<StartListData>(reply["star_list"]);
        callback(show);
    };
    // The asking belongs to the caller, who can end it, as DongTaiPTK does with people_ when the
    // hall empties.
    asked.Ask(PROTOCOLS::circlePostShowData, {{"post_id", post_id}}, Callback<Json>(read));
}

void HallProxy::PostCollect(const std::string& post_id, bool keeps, const Callback<int>& callback) {
    auto refused = [=](const Json& refusal) {
        if (refusal.IsNull()) // no answer: it was probably done, and the next tap would undo it
            callback(keeps);
        else
            SharedCall::SayRefused(refusal);
    };
    // On success the callback hears the server's value, not the wish in `keeps`; on a refusal with
    // a reason it isn't called.
    FeedCall::Switch(
        PROTOCOLS::circlePostCollect, post_id, "collected", keeps,
        [callback](const Json& reply) { callback(reply["collected"].AsInt()); }, refused);
}
