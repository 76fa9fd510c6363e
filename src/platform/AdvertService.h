// AdvertService: the phone's service for advertisements, which has a clip for each of its units now and then. AdController
// is what features ask.
#pragma once

#include "core/Singleton.h"

// Rewarded comes before Closed, to who has seen enough of it.
ENUM(AdvertNews, Started, Loaded, LoadFailed, Shown, ShowFailed, Clicked, Rewarded, Closed)

class AdvertService final : public Singleton<AdvertService> {
    DESCRIBED(AdvertService)

    void Start(const std::string& appId, const Map<std::string, std::string>& customMap);
    void Load(const std::string& unit);
    bool Has(const std::string& unit) const;
    void Show(const std::string& unit, const std::string& sceneId);

    Listeners<AdvertNews, std::string> news; // with the unit that they are about

    void OnNews(const std::string& json); // the phone's
};
