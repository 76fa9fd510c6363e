/*
 * Sorts the guide videos from the settings by scene and then by category, and answers lookups from
 * that map.
 */
#include "ugc/UGCGuideVideoConfig.h"

#include "net/http/SharedCall.h"
#include "proto/records/UGCGuideVideoData.h"

void UGCGuideVideoConfig::Init(const Json& document) {
    constexpr const char* key = "vantor_manual_scene";
    // Settings without the key leave the earlier videos in place.
    if (!document.Has(key))
        return;
    videodic->clear();
    for (const auto& video : SharedCall::Rows<UGCGuideVideoData>(document[key]))
        (*videodic)[video->scene_id][video->category_id].push_back(video);
}

bool UGCGuideVideoConfig::getconfig(const std::string& sceneid) {
    return videodic->Get(sceneid) != nullptr;
}

UGCGuideVideoConfig::Videos UGCGuideVideoConfig::videos(const std::string& sceneid) {
    Videos all = Videos::Empty();
    if (const auto* categories = videodic->Get(sceneid))
        for (const auto& [id, videos] : *categories)
            all.insert(all.end(), videos.begin(), videos.end());
    return all;
}

UGCGuideVideoConfig::Videos UGCGuideVideoConfig::categoryvideos(const std::string& sceneid) {
    Videos first = Videos::Empty();
    if (const auto* categories = videodic->Get(sceneid))
        for (const auto& [id, videos] : *categories)
            first.push_back(videos.front());
    return first;
}
