// IView: a page of UI as the registry and the view stack see it.
// Not in use yet: UnBindAllMsg, UnListenerViewEvent, RemoveChild.
#pragma once

#include "ui/mvc/UEventDispatcher.h"

namespace brask::uikit {

// Lets pages of any kind be driven through one interface: calls that show, hide and close a page,
// On... hooks for the steps of its life, questions about its state, and the messaging that it
// shares with controllers. Models and proxies are only named here, which keeps their headers out
// of this one.
class IModel;
class IProxy;
struct ViewCfgTemplate;

class IView {
public:
    virtual ~IView() = default;

    virtual void Init() = 0;
    // Default arguments go by the static type: a call through IView uses this one, whatever an
    // override declares.
    virtual void Show(const Any& data = {}) = 0;
    virtual void Hide() = 0;
    virtual void Close() = 0;
    virtual void Release() = 0;
    virtual void OnInit() = 0;
    virtual void OnCreate() = 0;
    virtual void OnActive() = 0;
    virtual void OnDeactive() = 0;
    virtual void OnDestroy() = 0;
    virtual void OnFocus() = 0;
    virtual void OnLostFocus() = 0;

    virtual Ref<Node> ParentHolder() const = 0;
    virtual Ref<Node> Frame() const = 0;
    // A reference that isn't const: whoever changes the template through it changes the view's
    // own. Using its members needs the full type, which is only declared above.
    virtual ViewCfgTemplate& ViewCfgData() = 0;
    virtual bool IsShow() const = 0;
    virtual std::string ViewName() const = 0;
    virtual int IntViewId() const = 0;
    virtual bool IsUICreated() const = 0;

    virtual Ref<IModel> GetModel(EnumId modelId) = 0;
    virtual Ref<IProxy> GetProxy(EnumId proxyId) = 0;
    virtual void SendMessage(EnumId msgId) = 0;
    virtual void SendMessage(EnumId msgId, const Any& msgData) = 0;
    // Without data; the overload below is for messages that carry some.
    virtual void BindMsg(EnumId msgId, const Listener& listener) = 0;
    virtual void BindMsg(EnumId msgId, const DataListener& listener) = 0;
    virtual void UnBindMsg(EnumId msgId) = 0;
    virtual void UnBindMsg(EnumId msgId, const Listener& listener) = 0;
    virtual void UnBindMsg(EnumId msgId, const DataListener& listener) = 0;
    virtual void UnBindAllMsg() = 0;
    virtual void ListenerViewEvent(EnumId msgId, const Listener& listener) = 0;
    virtual void ListenerViewEvent(EnumId msgId, const DataListener& listener) = 0;
    virtual void UnListenerViewEvent(EnumId msgId, const Listener& listener) = 0;
    virtual void UnListenerViewEvent(EnumId msgId, const DataListener& listener) = 0;
    virtual void AddChildView(const Ref<IView>& view) = 0;
    virtual void RemoveChild(const Ref<IView>& view) = 0;
    virtual void PopView(const Ref<IView>& view) = 0;
};

} // namespace brask::uikit
