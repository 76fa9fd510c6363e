/*
 * Puts what the inbox wants into requests and hands the answers back through callbacks; it neither
 * keeps rows nor changes them. Requests through SharedCall come with a callback for failure, while
 * those through UntilThere take none.
 */
#include "social/inbox/MyMessageProxy.h"

#include "net/http/UntilThere.h"

DESCRIBE(MyMessageProxy, brask::uikit::BaseProxy)

using SharedCall::Ask;

void MyMessageProxy::GetMyMessageMine(int page, int pageSize, MessagePageType source,
                                      const Callback<Shared<JsonMessageMineData>>& done,
                                      const Done& failed, bool isShowLoading) {
    Ask(PROTOCOLS::message_messageMine,
        {{"page", page}, {"source", int(source)}, {"pageSize", pageSize}},
        SharedCall::Read("message_list", done), failed, SharedCall::BusyIf(isShowLoading));
}

void MyMessageProxy::GetMyMessageMine(UntilThere& rows, int count, MessagePageType source,
                                      const Callback<Shared<JsonMessageMineData>>& done) {
    // It is always page 1, with the count as its size: 24 brings in one answer what two pages of
    // 12 would.
    rows.Ask(PROTOCOLS::message_messageMine,
             {{"page", 1}, {"source", int(source)}, {"pageSize", count}},
             SharedCall::Read("message_list", done));
}

void MyMessageProxy::MessageNoread(UntilThere& count, const Done& done) {
    count.Ask(PROTOCOLS::message_messageNoread, {}, done);
}

// No is 2 and not 0, so a bool can't be sent as it is: isOnTop = false goes out as sub_type 2.
constexpr int Yes = 1, No = 2;

void MyMessageProxy::MessageTop(const JsonMessageMineList& row, bool isOnTop, const Done& done,
                                const Done& failed) {
    Ask(PROTOCOLS::message_messageTop,
        {{"uid", row.user_id}, {"type", row.type}, {"sub_type", isOnTop ? Yes : No}}, done, failed);
}
void MyMessageProxy::MessageNodisturb(const JsonMessageMineList& row, bool isMuted,
                                      const Done& done, const Done& failed) {
    // Here type carries the wish, 1 or 2, and not the row's kind as in the other two requests; the
    // user's id alone names the row.
    Ask(PROTOCOLS::message_messageNodisturb, {{"uid", row.user_id}, {"type", isMuted ? Yes : No}},
        done, failed);
}
void MyMessageProxy::MessageHomeDelete(const JsonMessageMineList& row, const Done& done,
                                       const Done& failed) {
    Ask(PROTOCOLS::message_messageHomeDelete, {{"uid", row.user_id}, {"type", row.type}}, done,
        failed);
}
