// UICreateClothProxy: what the API knows of clothes that users make, and of the shows that others have made.
#pragma once

#include "ui/mvc/BaseProxy.h"

class ElementData;
class ElementUgcTypesResponse;
class RecommendVideoData;
class UGCEnterResponse;

class UICreateClothProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(UICreateClothProxy)

    static Ref<UICreateClothProxy> Get();

    void UGCTime(const Callback<int>& callback); // how many more pieces the user may begin today
    void UGCEnter(const std::string& elementId, const std::string& bagId,
                  const Callback<Shared<UGCEnterResponse>>& callback);
    void UserElementUgcTypes(const Callback<Shared<ElementUgcTypesResponse>>& callback);
    void GetShowRecommend(const Callback<List<Shared<RecommendVideoData>>>& callback, int page,
                          int pageSize, const Callback<Json>& failed);
};
