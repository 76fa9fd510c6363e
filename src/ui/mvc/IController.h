// IController: a feature's controller as the registry sees it.
// Not in use yet: UnBindAllMsg.
#pragma once

#include "ui/mvc/IView.h"

namespace brask::uikit {

// The contract by which a controller is held without its feature being known: it binds and sends
// messages, fetches models and proxies by id, and pushes, pops, hides or destroys views. It keeps
// no state itself. PageController shows the usual course: its Init binds the messages, and its
// handlers then open and close the page.
class IController {
public:
    virtual ~IController() = default;

    virtual void Init() = 0;
    // The type of the listener settles whether data comes along; the shared bus throws if one
    // message gets both kinds.
    virtual void BindMsg(EnumId msgId, const Listener& listener) = 0;
    virtual void BindMsg(EnumId msgId, const DataListener& listener) = 0;
    virtual void UnBindMsg(EnumId msgId) = 0;
    virtual void UnBindMsg(EnumId msgId, const Listener& listener) = 0;
    virtual void UnBindMsg(EnumId msgId, const DataListener& listener) = 0;
    virtual void UnBindAllMsg() = 0;
    virtual void SendMessage(EnumId msgId) = 0;
    virtual void SendMessage(EnumId msgId, const Any& msgData) = 0;
    virtual Ref<IModel> GetModel(EnumId modelId) = 0;
    virtual Ref<IProxy> GetProxy(EnumId proxyId) = 0;
    virtual void PushView(const Ref<IView>& view = {}, const Any& data = {}) = 0;
    virtual void PopView(const Ref<IView>& view = {}) = 0;
    virtual void DestroyView(EnumId viewId) = 0;
    virtual bool IsShowView(EnumId viewId) = 0;
    virtual bool CheckViewExist(EnumId viewId) = 0;
    virtual Ref<IView> GetView(EnumId viewId) = 0;
    virtual int GetCurrentViewId() = 0;
    virtual void PopAllView() = 0;
    virtual void HideAllView() = 0;
    virtual void ShowAllView() = 0;
    virtual void HideAllViewExpect(EnumId viewId) = 0;
    virtual void ShowAllViewExpect(EnumId viewId) = 0;
    virtual void OnViewDestroyHandler() = 0;
    virtual void Release() = 0;
};

} // namespace brask::uikit
