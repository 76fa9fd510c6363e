// IProxy: a feature's side towards the servers as the registry sees it.
// Not in use yet: SocketRequest, AddNetEventListener, RemoveNetEventListener, UnBindMessage, UnBindAllMsg.
#pragma once

#include "ui/mvc/UEventDispatcher.h"

namespace brask::uikit {

// The contract by which a feature reaches the servers and passes on what it learns: requests go
// out with listeners for the answer, and messages go to the rest of the client. It keeps no state,
// so an implementation must hold its own bindings until Release.
class IProxy {
public:
    virtual ~IProxy() = default;

    virtual void Init() = 0;
    virtual void SendMessage(EnumId msgId) = 0;
    virtual void SendMessage(EnumId msgId, const Any& msgData) = 0;
    virtual void SocketRequest(const std::string& cmdId, const Any& tdata,
                               const DataListener& callBack, bool showWaitting) = 0;
    // Success and failure have separate listeners, and both take data, so neither can be a plain
    // Listener.
    virtual void HttpRequest(const std::string& url, const Any& tdata,
                             const DataListener& successCB, const DataListener& failCB,
                             bool showWaitting) = 0;
    virtual void AddNetEventListener(int cmdId, const DataListener& callBack) = 0;
    virtual void RemoveNetEventListener(int cmdId) = 0;
    virtual void BindMessage(EnumId msgId, const Listener& listener) = 0;
    virtual void BindMessage(EnumId msgId, const DataListener& listener) = 0;
    virtual void UnBindMessage(EnumId msgId) = 0;
    virtual void UnBindAllMsg() = 0;
    virtual void RegistProtocol() = 0;
    virtual void Release() = 0;
};

} // namespace brask::uikit
