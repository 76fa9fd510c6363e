/*
 * Sends what the user wrote as an order, together with a mark and a test that tells the user's own
 * new row from the others in a list.
 */
#include "server/calls/Words.h"

#include "config/account/MainAccountData.h"
#include "net/http/Order.h"

void Words::Say(const std::string& path, const SharedCall::Form& form, const There& there,
                const Callback<Json>& done, const Callback<Json>& refused, Asking how) {
    std::string mark = path;
    for (const auto& [name, value] : form)
        mark += " " + value;
    constexpr int patience = 600; // seconds: clocks differ
    auto isIt = [there,
                 since = MainAccountData::Instance()->ServerTime() - patience](const Json& row) {
        // A time that is no number falls back to `since` and so passes the last test. With the
        // server at 10000, `since` is 9400: a row of 9399 is too old, one of 9400 counts.
        const long long written = row["create_time"].AsLong(since); // or a date in words
        return row["master"]["user_id"].AsText() == OwnId() &&
               row[there.content].AsText() == there.text &&
               written >= since; // else it is an older greeting
    };
    auto said = [=](const Json& reply) {
        // A reply with "master" is the bare row, so it is wrapped to let `done` read "comment"
        // either way.
        done(reply.Has("master") ? Json::Object({{"comment", reply}}) : reply);
    };
    Order::Send(path, form, Order::In(mark, there.list, isIt), Callback<Json>(said), refused, how);
}
