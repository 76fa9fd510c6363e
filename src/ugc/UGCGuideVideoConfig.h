// UGCGuideVideoConfig: the guide videos: which scenes and editors have some, in categories.
#pragma once

class UGCGuideVideoData;

class UGCGuideVideoConfig {
public:
    using Videos = List<Shared<UGCGuideVideoData>>;

    static void Init(const Json& document); // the client's settings; a later one takes its place
    static bool getconfig(const std::string& sceneid);        // whether this one has any
    static Videos videos(const std::string& sceneid);         // all of them, category by category
    static Videos categoryvideos(const std::string& sceneid); // the first one of each category

private:
    static inline PerWorld<Map<std::string, Map<std::string, Videos>>> videodic;
};
