/*
 * Turns what private chats need into requests through SharedCall, each with its own endpoint and
 * named parameters. Nothing is kept here: answers go to the callbacks that the caller passes in.
 */
#include "social/messages/ChatProxy.h"

#include "net/http/SharedCall.h"

DESCRIBE(ChatProxy, brask::uikit::BaseProxy)

void ChatProxy::GetChat(const std::string& uid, int source, int page, int pageSize,
                        const Callback<Json>& success, const Callback<Json>& fail) {
    SharedCall::Ask(PROTOCOLS::message_messagePrivateList,
                    {{"uid", uid}, {"source", source}, {"page", page}, {"pageSize", pageSize}},
                    success, fail, Asking::Quiet | Asking::Regular);
}

void ChatProxy::MesagePrivateSend(const std::string& uid, int sub_type, const std::string& content,
                                  const std::string& extend, int source,
                                  const Callback<Json>& success, const Callback<Json>& fail,
                                  Asking how) {
    // The caller chooses the flags here, while the other two requests fix theirs.
    SharedCall::Ask(PROTOCOLS::message_messagePrivateSend,
                    {{"uid", uid},
                     {"sub_type", sub_type},
                     {"content", content},
                     {"extend", extend},
                     {"source", source}},
                    success, fail, how);
}

void ChatProxy::MessagePrivateRead(const std::string& useId, int sourece,
                                   const Callback<Json>& success, const Callback<Json>& refused) {
    // MyMessHaoYouController::MarkRead passes no `refused`, so it does nothing of its own when
    // this fails; its `success` is what sends Home_XiaoXi_TiShi.
    SharedCall::Ask(PROTOCOLS::message_messagePrivateRead, {{"uid", useId}, {"source", sourece}},
                    success, refused, Asking::Quiet);
}
