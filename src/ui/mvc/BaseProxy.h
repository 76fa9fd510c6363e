// BaseProxy: the base of the features' proxies, which send requests through WebManager and the
// socket's command table.
// Not in use yet: UnBindMessage, UnBindAllMsg, SocketRequest, AddNetEventListener, RemoveNetEventListener.
#pragma once

#include "ui/mvc/IProxy.h"

namespace brask::uikit {

class BaseProxy : public Object, public IProxy {
    DESCRIBED(BaseProxy)

    void RegistProtocol() override {}
    void Release() override { mBindMsgList.Forget(); }

    void Init() final { RegistProtocol(); }
    void SendMessage(EnumId msgId) final;
    void SendMessage(EnumId msgId, const Any& msgData) final;
    void BindMessage(EnumId msgId, const Listener& listener) final;
    void BindMessage(EnumId msgId, const DataListener& listener) final;
    void UnBindMessage(EnumId msgId) final; // with the listeners of everybody else
    void UnBindAllMsg() final;

    // Kept for the scripts that call them; they have never sent anything.
    void SocketRequest(const std::string&, const Any&, const DataListener&, bool) final {}
    void HttpRequest(const std::string&, const Any&, const DataListener&, const DataListener&,
                     bool) final {}
    void AddNetEventListener(int, const DataListener&) final {}
    void RemoveNetEventListener(int) final {}

protected:
    void Constructed() override { Init(); }

private:
    BoundMessages mBindMsgList;
};

} // namespace brask::uikit
