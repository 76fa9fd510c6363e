// ChatProxy: what private chats ask the API.
#pragma once

#include "net/http/WebManager.h"
#include "ui/mvc/BaseProxy.h"

class ChatProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(ChatProxy)

    static void GetChat(const std::string& uid, int source, int page, int pageSize,
                        const Callback<Json>& success, const Callback<Json>& fail);
    // Sends it once: after a lost answer nobody knows whether it arrived, and `fail` gets null.
    static void MesagePrivateSend(const std::string& uid, int sub_type, const std::string& content,
                                  const std::string& extend, int source,
                                  const Callback<Json>& success, const Callback<Json>& fail,
                                  Asking how);
    static void MessagePrivateRead(const std::string& useId, int sourece,
                                   const Callback<Json>& success,
                                   const Callback<Json>& refused = {});
};
