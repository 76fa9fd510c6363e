/*
 * Keeps values by name and tells the listeners of a name when its value is stored. UpdateData()
 * stores and then calls RefreshData(), which does the telling. BindData() doesn't send what is
 * there already: a late listener has to fetch it with GetData(), or someone calls RefreshData().
 */
#include "ui/mvc/BaseModel.h"

#include "ui/mvc/Emvc.h"

namespace brask::uikit {

DESCRIBE(BaseModel, Object)

void BaseModel::SendMessage(EnumId msgId) { Emvc::Inst()->EventBus()->Broadcast(msgId); }
void BaseModel::SendMessage(EnumId msgId, const Any& msgData) {
    Emvc::Inst()->EventBus()->Broadcast(msgId, msgData);
}

Any BaseModel::GetData(const std::string& name) const {
    // Get() is used because operator[] would add an entry, which a const method can't do.
    const Any* value = mDictDataMap.Get(name);
    return value ? *value : Any();
}

void BaseModel::BindData(const std::string& name, const DataListener& listener) {
    mDictBindDataListener[name].Add(listener);
}

void BaseModel::UnBindData(const std::string& name, const DataListener& listener) {
    auto* listeners = mDictBindDataListener.Get(name);
    if (!listeners)
        return;
    listeners->Remove(listener);
    // A name whose last listener has gone leaves no empty entry behind.
    if (listeners->IsEmpty())
        mDictBindDataListener.erase(name);
}

void BaseModel::UpdateData(const std::string& name, const Any& value) {
    // Stored first, so that a listener that calls GetData() finds the new value. An equal value is
    // not held back: it tells them again.
    mDictDataMap[name] = value;
    RefreshData(name);
}

void BaseModel::RefreshData(const std::string& name) {
    const Any* value = mDictDataMap.Get(name);
    auto* listeners = mDictBindDataListener.Get(name);
    if (!value || !listeners)
        return;
    auto chain = *listeners; // a listener may unbind itself or store anew
    // Listeners get a copy of the value, since one that stores anew would change the map's entry
    // under the others.
    chain(Any(*value));
}

// Listeners are dropped without a last call.
void BaseModel::Release() {
    mDictDataMap.clear();
    mDictBindDataListener.clear();
}

} // namespace brask::uikit
