// IModel: a feature's named values as the registry sees them.
// Not in use yet: ClearBinds.
#pragma once

#include "ui/mvc/UEventDispatcher.h"

namespace brask::uikit {

class IModel {
public:
    virtual ~IModel() = default;

    virtual void Init() = 0;
    virtual void SendMessage(EnumId msgId) = 0;
    virtual void SendMessage(EnumId msgId, const Any& msgData) = 0;
    virtual Any GetData(const std::string& name) const = 0;
    virtual void BindData(const std::string& name, const DataListener& listener) = 0;
    virtual void UnBindData(const std::string& name, const DataListener& listener) = 0;
    virtual void ClearBinds() = 0;
    virtual void UpdateData(const std::string& name, const Any& value) = 0;
    virtual void RefreshData(const std::string& name) = 0;
    virtual void Release() = 0;
};

} // namespace brask::uikit
