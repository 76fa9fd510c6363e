// Emvc: the registry of the whole client's models, proxies, controllers and views, each found by
// its id, and of the shared message bus over which they talk.
//
//   SendMessage(GameCustomEvent::OPEN_SHOP_VIEW); // see GameCustomEvent.h
//
// Not in use yet: UnRegistController, UnRegisterModel.
#pragma once

#include "ui/mvc/EmvcView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/IController.h"
#include "ui/mvc/IModel.h"
#include "ui/mvc/IProxy.h"

namespace brask::uikit {

// Makes components by their class names: a class of the client, else one of the hot-update scripts.
class EmvcBaseMgr : public Object {
    DESCRIBED(EmvcBaseMgr)

    // `cname` may write the dots of a full name as underscores. Nothing happens when no class has
    // the name or it is of another kind.
    void RegistAndInit(EnumId componentId, const std::string& cname);
    virtual void Release() {}

protected:
    virtual void Init() {}
    // False when the object isn't of the kind that this manager keeps.
    virtual bool DoRegisterInternal(int, const Ref<Object>&) { return false; }
    void Constructed() override { Init(); }
};

class EmvcController final : public EmvcBaseMgr {
    DESCRIBED(EmvcController)

    Ref<IController> GetController(EnumId ctrlId) const;
    void RegistController(EnumId ctrlId, const Ref<IController>& ctrl); // replaces an earlier one
    void UnRegistController(EnumId ctrlId) { mDictController.erase(int(ctrlId)); }
    void Release() override;

protected:
    bool DoRegisterInternal(int componentId, const Ref<Object>& inst) override;

private:
    Map<int, Ref<IController>> mDictController;
};

class EmvcModel final : public EmvcBaseMgr {
    DESCRIBED(EmvcModel)

    Ref<IModel> GetModel(EnumId modelId);                         // made on the first request
    void RegisterModel(EnumId modelId, const Ref<IModel>& model); // an earlier one stays
    void UnRegisterModel(EnumId modelId, const Ref<IModel>&) { mDictModels.erase(int(modelId)); }
    void Release() override;

protected:
    bool DoRegisterInternal(int componentId, const Ref<Object>& inst) override;

private:
    Map<int, Ref<IModel>> mDictModels;
};

class EmvcProxy final : public EmvcBaseMgr {
    DESCRIBED(EmvcProxy)

    Ref<IProxy> GetProxy(EnumId proxyId) const;
    void RegisterProxy(EnumId proxyId, const Ref<IProxy>& proxy); // an earlier one stays
    void UnRegisterModel(EnumId proxyId, const Ref<IProxy>&) { mDictProxys.erase(int(proxyId)); }
    void RegistProtocol();
    void Release() override;

protected:
    bool DoRegisterInternal(int componentId, const Ref<Object>& inst) override;

private:
    Map<int, Ref<IProxy>> mDictProxys;
};

class Emvc final : public Object {
    DESCRIBED(Emvc)

    static Ref<Emvc> Inst();

    // For objects that end. When everything ends, the bus may have gone first.
    template <class L>
    static void RemoveListener(EnumId id, const L& listener) {
        if (mInst && mInst->mEventBus)
            mInst->mEventBus->RemoveListener(id, listener);
    }

    const Ref<EmvcModel>& ModelMgr() const { return mModelList; }
    const Ref<UEventDispatcher>& EventBus() const { return mEventBus; }
    const Ref<EmvcProxy>& ProxyMgr() const { return mProxyList; }
    const Ref<EmvcController>& ControllerMgr() const { return mControllerList; }
    const Ref<EmvcView>& ViewMgr() const { return mViewList; }

    // Releases proxies, models and controllers, which stay registered.
    void Clear();

private:
    Ref<EmvcModel> mModelList = Create<EmvcModel>();
    Ref<UEventDispatcher> mEventBus = Create<UEventDispatcher>(UEventDispatcher::Ids::Messages);
    Ref<EmvcProxy> mProxyList = Create<EmvcProxy>();
    Ref<EmvcController> mControllerList = Create<EmvcController>();
    Ref<EmvcView> mViewList = Create<EmvcView>();
    static Ref<Emvc> mInst;
};

} // namespace brask::uikit

namespace brask::events {

// For Hearing.
template <class T, class M>
void Hear(GameCustomEvent message, T* self, M method, bool on) {
    using uikit::Emvc;
    using Call = std::conditional_t<std::invocable<M, T*>, Callback<>, Callback<Any>>;
    if (on)
        Emvc::Inst()->EventBus()->AddListener(message, Call(self, method));
    else
        Emvc::RemoveListener(message, Call(self, method));
}

} // namespace brask::events
