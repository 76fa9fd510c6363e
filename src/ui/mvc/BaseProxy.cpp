/*
 * Lets proxies send messages over Emvc's event bus and bind listeners to them. Sending needs Emvc
 * and its bus to exist, as the pointers aren't checked. Bindings go through mBindMsgList, which
 * undoes them by id or all together.
 */
#include "ui/mvc/BaseProxy.h"

#include "ui/mvc/Emvc.h"

namespace brask::uikit {

DESCRIBE(BaseProxy, Object)

void BaseProxy::SendMessage(EnumId msgId) { Emvc::Inst()->EventBus()->Broadcast(msgId); }
void BaseProxy::SendMessage(EnumId msgId, const Any& msgData) {
    Emvc::Inst()->EventBus()->Broadcast(msgId, msgData);
}
void BaseProxy::BindMessage(EnumId msgId, const Listener& listener) {
    mBindMsgList.Bind(msgId, listener);
}
void BaseProxy::BindMessage(EnumId msgId, const DataListener& listener) {
    mBindMsgList.Bind(msgId, listener);
}
void BaseProxy::UnBindMessage(EnumId msgId) { mBindMsgList.UnBind(msgId); }
void BaseProxy::UnBindAllMsg() { mBindMsgList.UnBindAll(); }

} // namespace brask::uikit
