#include "commerce/adverts/AdController.h"

DESCRIBE(AdController, Singleton<AdController>)

void AdController::InitCont(const std::string&, const Map<std::string, std::string>&) {
    NotYetBuilt();
}

void AdController::ShowAd(MediationAdType type, const std::string& sceneId, const Callback<>& show,
                          const Callback<>& fail, const Callback<bool>& close,
                          const Callback<>& loadFail) {
    Log::Info("ShowAd " + EnumName(type));
    if (const auto* kind = mAdDic.Get(type))
        (*kind)->ShowAd(sceneId, show, fail, close, loadFail);
    else
        loadFail();
}
