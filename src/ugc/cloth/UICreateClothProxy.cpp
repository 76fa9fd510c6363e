#include "ugc/cloth/UICreateClothProxy.h"

#include "net/http/SharedCall.h"
#include "proto/records/RecommendVideoData.h"
#include "ugc/create/ElementReplies.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"

DESCRIBE(UICreateClothProxy, brask::uikit::BaseProxy)

using SharedCall::Ask, SharedCall::Ignore, SharedCall::Read;

Ref<UICreateClothProxy> UICreateClothProxy::Get() {
    return brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::UICreateClothProxy)
        .As<UICreateClothProxy>();
}

void UICreateClothProxy::UGCTime(const Callback<int>& callback) {
    Callback<Shared<ElementUGCTimeResponse>> tell = [callback](const auto& times) {
        callback(std::max(times->ugc_times_max - times->ugc_times_now, 0));
    };
    Ask(PROTOCOLS::elementUgcTimes, {}, Read("", tell), &Ignore);
}

void UICreateClothProxy::UGCEnter(const std::string& elementId, const std::string& bagId,
                                  const Callback<Shared<UGCEnterResponse>>& callback) {
    Ask(PROTOCOLS::elementUgcEnter, {{"element_id", elementId}, {"bag_id", bagId}},
        Read("", callback), &Ignore, Asking::Once);
}

void UICreateClothProxy::UserElementUgcTypes(
    const Callback<Shared<ElementUgcTypesResponse>>& callback) {
    Ask(PROTOCOLS::elementUgcTypes, {}, Read("", callback), &Ignore);
}

void UICreateClothProxy::GetShowRecommend(
    const Callback<List<Shared<RecommendVideoData>>>& callback, int page, int pageSize,
    const Callback<Json>& failed) {
    Ask(PROTOCOLS::showrecommend, {{"page", page}, {"pageSize", pageSize}},
        Read("show_list.list", callback), failed, Asking::Quiet);
}
