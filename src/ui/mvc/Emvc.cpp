/*
 * Builds components from class names, keeps them by id, and hands out the one Emvc that holds the
 * managers and the message bus. RegistAndInit makes the object and passes it to the manager's
 * DoRegisterInternal, which checks its kind and stores it. Models are made on demand by GetModel,
 * while controllers and proxies must be registered before they can be found. Emvc itself comes
 * into being at the first call of Inst.
 */
#include "ui/mvc/Emvc.h"

#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/HotUpdateScripts.h"

namespace brask::uikit {

DESCRIBE(EmvcBaseMgr, Object)
DESCRIBE(EmvcController, EmvcBaseMgr)
DESCRIBE(EmvcModel, EmvcBaseMgr)
DESCRIBE(EmvcProxy, EmvcBaseMgr)
DESCRIBE(Emvc, Object)

Ref<Emvc> Emvc::mInst;

Ref<Emvc> Emvc::Inst() {
    if (!mInst)
        mInst = Create<Emvc>();
    return mInst;
}

// The views and the bus are left untouched, so listeners that a component's Release doesn't remove
// stay bound.
void Emvc::Clear() {
    mProxyList->Release();
    mModelList->Release();
    mControllerList->Release();
}

void EmvcBaseMgr::RegistAndInit(EnumId componentId, const std::string& cname) {
    // "A_B" is looked up as "A.B", so a class whose real name contains an underscore can't be
    // found this way.
    std::string name = engine::Replace(cname, "_", ".");
    Ref<Object> inst;
    if (const Type* type = Type::Find(name))
        inst = type->Make().AsObject();
    else
        inst = HotUpdateScripts::CreateObject(name);
    if (inst && !DoRegisterInternal(componentId, inst))
        DestroyNow(inst); // not only dropped: it may listen already
}

// -- Controllers -------------------------------------------------------------------------------------

Ref<IController> EmvcController::GetController(EnumId ctrlId) const {
    auto* found = mDictController.Get(int(ctrlId));
    return found ? *found : Ref<IController>();
}

void EmvcController::RegistController(EnumId ctrlId, const Ref<IController>& ctrl) {
    mDictController[int(ctrlId)] = ctrl;
}

bool EmvcController::DoRegisterInternal(int componentId, const Ref<Object>& inst) {
    auto controller = inst.As<IController>();
    if (!controller)
        return false;
    // Stored before Init, so that Init and whatever it calls can already find the controller by
    // its id.
    RegistController(componentId, controller);
    controller->Init();
    return true;
}

void EmvcController::Release() {
    for (auto& [id, controller] : mDictController)
        controller->Release();
}

// -- Models ------------------------------------------------------------------------------------------

Ref<IModel> EmvcModel::GetModel(EnumId modelId) {
    if (auto* found = mDictModels.Get(int(modelId)))
        return *found;
    // The enum's value name doubles as the class name. An id outside the enum has no name and
    // gives an empty reference.
    std::string name = EnumName(static_cast<EnumGameModel>(int(modelId)));
    if (name.empty())
        return {};
    RegistAndInit(modelId, name);
    // Looked up again because RegistAndInit reports nothing. After a failure nothing is stored, so
    // the next request tries once more.
    auto* found = mDictModels.Get(int(modelId));
    return found ? *found : Ref<IModel>();
}

void EmvcModel::RegisterModel(EnumId modelId, const Ref<IModel>& model) {
    mDictModels.emplace(int(modelId), model);
}

bool EmvcModel::DoRegisterInternal(int componentId, const Ref<Object>& inst) {
    auto model = inst.As<IModel>();
    if (!model)
        return false;
    // Must come before Init: if Init asks GetModel for this id, it has to find this model and not
    // start making a second one.
    RegisterModel(componentId, model);
    model->Init();
    return true;
}

void EmvcModel::Release() {
    for (auto& [id, model] : mDictModels)
        model->Release();
}

// -- Proxies -----------------------------------------------------------------------------------------

Ref<IProxy> EmvcProxy::GetProxy(EnumId proxyId) const {
    auto* found = mDictProxys.Get(int(proxyId));
    return found ? *found : Ref<IProxy>();
}

void EmvcProxy::RegisterProxy(EnumId proxyId, const Ref<IProxy>& proxy) {
    mDictProxys.emplace(int(proxyId), proxy);
}

void EmvcProxy::RegistProtocol() {
    for (auto& [id, proxy] : mDictProxys)
        proxy->RegistProtocol();
}

// For an id already taken, the new proxy has been built by now; returning false makes
// RegistAndInit destroy it.
bool EmvcProxy::DoRegisterInternal(int componentId, const Ref<Object>& inst) {
    auto proxy = inst.As<IProxy>();
    if (!proxy || GetProxy(componentId)) // the earlier one stays
        return false;
    RegisterProxy(componentId, proxy); // it has initialised itself, and binds its messages there
    return true;
}

void EmvcProxy::Release() {
    for (auto& [id, proxy] : mDictProxys)
        proxy->Release();
}

} // namespace brask::uikit

// These two stand outside the namespace, so callers can send without naming Emvc.
void SendMessage(GameCustomEvent id) { brask::uikit::Emvc::Inst()->EventBus()->Broadcast(id); }
void SendMessage(GameCustomEvent id, const Any& data) {
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(id, data);
}
