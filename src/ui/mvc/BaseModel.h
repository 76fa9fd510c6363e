// BaseModel: the base of the features' models: named values whose listeners hear of every update.
// Not in use yet: ClearBinds.
#pragma once

#include "ui/mvc/IModel.h"

namespace brask::uikit {

class BaseModel : public Object, public IModel {
    DESCRIBED(BaseModel)

    void Init() override {}

    void SendMessage(EnumId msgId) final;
    void SendMessage(EnumId msgId, const Any& msgData) final;
    Any GetData(const std::string& name) const final; // none when it was never stored
    void BindData(const std::string& name, const DataListener& listener) final;
    void UnBindData(const std::string& name, const DataListener& listener) final;
    void ClearBinds() final { mDictBindDataListener.clear(); }
    void UpdateData(const std::string& name, const Any& value) final;
    void RefreshData(const std::string& name) final; // tells the listeners the stored value again
    void Release() final;

protected:
    void Constructed() override { Init(); }

private:
    Map<std::string, Any> mDictDataMap;
    Map<std::string, Listeners<Any>> mDictBindDataListener;
};

} // namespace brask::uikit
