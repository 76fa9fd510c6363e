// UGCGuideVideoConfig: the scenes that have guide videos.
#pragma once

class UGCGuideVideoConfig {
public:
    static bool getconfig(const std::string& scene_id); // whether this one has
};
