#include "social/messages/ChatProxy.h"

#include "config/account/MainAccountData.h"
#include "net/http/Order.h"

DESCRIBE(ChatProxy, brask::uikit::BaseProxy)

void ChatProxy::GetChat(const std::string& uid, int source, int page, int pageSize,
                        const Callback<Json>& success, const Callback<Json>& fail) {
    SharedCall::Ask(PROTOCOLS::message_messagePrivateList,
                    {{"uid", uid}, {"source", source}, {"page", page}, {"pageSize", pageSize}},
                    success, fail, Asking::Quiet | Asking::Unseen);
}

static SharedCall::Form Message(const std::string& uid, int sub_type, const std::string& content,
                                const std::string& extend, int source) {
    return {{"uid", uid},
            {"sub_type", sub_type},
            {"content", content},
            {"extend", extend},
            {"source", source}};
}

void ChatProxy::MesagePrivateSend(const std::string& uid, int sub_type, const std::string& content,
                                  const std::string& extend, int source,
                                  const Callback<Json>& success, const Callback<Json>& fail,
                                  Asking how) {
    SharedCall::Ask(PROTOCOLS::message_messagePrivateSend,
                    Message(uid, sub_type, content, extend, source), success, fail, how);
}

void ChatProxy::SayPrivately(const std::string& uid, int sub_type, const std::string& content,
                             const std::string& extend, int source, const Callback<Json>& success,
                             const Callback<Json>& fail) {
    constexpr int patience = 600; // seconds: clocks differ
    auto isIt = [content,
                 since = MainAccountData::Instance()->ServerTime() - patience](const Json& row) {
        return row["isfrom"].AsInt() == 0 && row["content"].AsText() == content &&
               row["create_time"].AsLong() >= since; // else it is an older greeting
    };
    const Pages::List chat{
        .path = PROTOCOLS::message_messagePrivateList,
        .form = {{"uid", uid}, {"source", source}, {"page", 1}, {"pageSize", 20}},
        .rows = "message_list.list",
        .isNewestFirst = true};
    Order::Send(PROTOCOLS::message_messagePrivateSend,
                Message(uid, sub_type, content, extend, source),
                Order::In("message " + uid + " " + content, chat, isIt), success, fail);
}

void ChatProxy::MessagePrivateRead(const std::string& useId, int sourece,
                                   const Callback<Json>& success, const Callback<Json>& refused) {
    SharedCall::Ask(PROTOCOLS::message_messagePrivateRead, {{"uid", useId}, {"source", sourece}},
                    success, refused, Asking::Quiet);
}
