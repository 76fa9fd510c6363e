// UgcCreateProxy: the lists of the create hub, which makers seldom change: each is asked for once, and comes
// at once after that.
#pragma once

#include "net/http/SharedCall.h"
#include "ui/mvc/BaseProxy.h"

class ElementData;
class UgcMimicData;

class UgcCreateProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(UgcCreateProxy)

    static Ref<UgcCreateProxy> Get();

    void GetSceneUgcSystem(const Callback<Json>& callback,
                           const Callback<Json>& refused = &SharedCall::Ignore,
                           Asking how = Asking::Busy);
    // Clothes. A type of 0 means all.
    void GetElementUGCSystem(const Callback<List<Shared<ElementData>>>& completeCb,
                             int element_type_id, int element_sub_type_id,
                             int element_third_type_id, int page, int pageSize,
                             const Callback<Json>& refused = &SharedCall::Ignore,
                             Asking how = Asking::Busy);
    void GetElementModelSystem(const Callback<Json>& completeCb, int page, int pageSize,
                               const Callback<Json>& refused = &SharedCall::Ignore);
    void GetUgcMimic(const Callback<List<Shared<UgcMimicData>>>& completeCb, int page, int pageSize,
                     const Callback<Json>& refused = &SharedCall::Ignore);

protected:
    void Constructed() override;

private:
    void OnLikes(const std::string& scene_id, const int& likes);

    Json sceneUgcSystemCache;
    // By what was asked for.
    Map<std::string, List<Shared<ElementData>>> elementUgcSystemCache;
    Map<std::string, Json> elementModelSystemCache;
    Map<std::string, List<Shared<UgcMimicData>>> ugcMimicCache;
};
