// BaseController: the base of the features' controllers. It binds the messages that open and close
// the feature's pages and drives its views.
// Not in use yet: UnBindAllMsg.
#pragma once

#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/IController.h"

namespace brask::uikit {

class BaseController : public Object, public IController {
    DESCRIBED(BaseController)

    void Init() override {}
    void OnViewDestroyHandler() override {}
    void Release() override {}

    void BindMsg(EnumId msgId, const Listener& listener) final;
    void BindMsg(EnumId msgId, const DataListener& listener) final;
    void UnBindMsg(EnumId msgId) final; // also those of others
    void UnBindMsg(EnumId msgId, const Listener& listener) final;
    void UnBindMsg(EnumId msgId, const DataListener& listener) final;
    void UnBindAllMsg() final;
    void SendMessage(EnumId msgId) final;
    void SendMessage(EnumId msgId, const Any& msgData) final;
    Ref<IModel> GetModel(EnumId modelId) final;
    Ref<IProxy> GetProxy(EnumId proxyId) final;
    void PushView(const Ref<IView>& view = {}, const Any& data = {}) final;
    void PopView(const Ref<IView>& view = {}) final;
    void DestroyView(EnumId viewId) final;
    bool IsShowView(EnumId viewId) final;
    bool CheckViewExist(EnumId viewId) final;
    Ref<IView> GetView(EnumId viewId) final;
    int GetCurrentViewId() final;
    void PopAllView() final; // closes every view
    void HideAllView() final;
    void ShowAllView() final;
    void HideAllViewExpect(EnumId viewId) final;
    void ShowAllViewExpect(EnumId viewId) final;

private:
    BoundMessages mBindMsgList;
};

} // namespace brask::uikit
