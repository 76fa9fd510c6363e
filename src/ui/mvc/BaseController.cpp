/*
 * Gives controllers one place from which to reach Emvc's views, event bus, models and proxies.
 * Nearly all methods hand their arguments straight on; the bindings made with BindMsg() are kept
 * in mBindMsgList. Emvc is asked anew on each call, so no manager is held here.
 */
#include "ui/mvc/BaseController.h"

#include "ui/mvc/Emvc.h"

namespace brask::uikit {

DESCRIBE(BaseController, Object)

static EmvcView& Views() { return *Emvc::Inst()->ViewMgr(); }
// Like Views(), it follows the pointers without a check: Emvc and the part in question must exist
// before a controller makes such a call.
static UEventDispatcher& Bus() { return *Emvc::Inst()->EventBus(); }

void BaseController::BindMsg(EnumId msgId, const Listener& listener) {
    mBindMsgList.Bind(msgId, listener);
}
// For messages that carry data; the type of the listener chooses between the two overloads.
void BaseController::BindMsg(EnumId msgId, const DataListener& listener) {
    mBindMsgList.Bind(msgId, listener);
}
// Needs only the id, as mBindMsgList does the work.
void BaseController::UnBindMsg(EnumId msgId) { mBindMsgList.UnBind(msgId); }
// Here the listener is named, and the call goes to the bus itself instead of mBindMsgList.
void BaseController::UnBindMsg(EnumId msgId, const Listener& listener) {
    Bus().RemoveListener(msgId, listener);
}
void BaseController::UnBindMsg(EnumId msgId, const DataListener& listener) {
    Bus().RemoveListener(msgId, listener);
}
void BaseController::UnBindAllMsg() { mBindMsgList.UnBindAll(); }
// Goes to the shared bus, so a controller can send messages that it has not bound itself.
void BaseController::SendMessage(EnumId msgId) { Bus().Broadcast(msgId); }
void BaseController::SendMessage(EnumId msgId, const Any& msgData) {
    Bus().Broadcast(msgId, msgData);
}
Ref<IModel> BaseController::GetModel(EnumId modelId) {
    return Emvc::Inst()->ModelMgr()->GetModel(modelId);
}
Ref<IProxy> BaseController::GetProxy(EnumId proxyId) {
    return Emvc::Inst()->ProxyMgr()->GetProxy(proxyId);
}
// The header's defaults let both arguments be left out; the empty values are then passed on as
// they are.
void BaseController::PushView(const Ref<IView>& view, const Any& data) {
    Views().PushView(view, data);
}
void BaseController::PopView(const Ref<IView>& view) { Views().PopView(view); }
// Takes the view's id, where PopView() takes the view.
void BaseController::DestroyView(EnumId viewId) { Views().CloseView(viewId); }
bool BaseController::IsShowView(EnumId viewId) { return Views().IsShowView(viewId); }
bool BaseController::CheckViewExist(EnumId viewId) { return Views().CheckViewExist(viewId); }
Ref<IView> BaseController::GetView(EnumId viewId) { return Views().GetView(viewId); }
int BaseController::GetCurrentViewId() { return Views().GetCurrentViewId(); }
void BaseController::PopAllView() { Views().PopAllView(true); }
void BaseController::HideAllView() { Views().HideAllView(); }
void BaseController::ShowAllView() { Views().ShowAllView(); }
void BaseController::HideAllViewExpect(EnumId viewId) { Views().HideAllViewExpect(viewId); }
void BaseController::ShowAllViewExpect(EnumId viewId) { Views().ShowAllViewExpect(viewId); }

} // namespace brask::uikit
