// PlatformDefine: folders, version files and version addresses of the platform that the client runs on.
// Not in use yet: requestVersionURL, requestResURL, platformCachePath.
#pragma once

#include "core/util/Version.h"

#include <optional>

namespace brask {

class PlatformDefine {
public:
    static constexpr const char* mPlatformName = "wd"; // names us to the version server
    static constexpr const char* mGVersionFileName = "gversion.version";
    static constexpr const char* appVersionName = "appVersion.version";
    static constexpr const char* resVersionName = "resVersion.version";
    static constexpr const char* abListVersionName = "assetbundleinfo.version";
    static constexpr const char* abListVersionName2 = "assetbundleinfo2.version";
    static constexpr const char* versionFileEx = ".version";
    static constexpr const char* buildIdFileName = "buildId";
    static constexpr const char* appVerFileName = "appVersion.txt";
    static constexpr const char* buildAppFileName = "buildVersion.txt";

    // For scripts to set.
    static inline PerWorld<std::string> mPlatformBaseURL, mFeedBackURL, mRequestPayURL;
    static inline PerWorld<std::string> requestBaseResURL;
    static inline PerWorld<std::optional<Version>> curAppVersion;

    static std::string platformDevice(); // "android", "ios" or "standalonewindows64"
    static std::string requestVersionURL();
    static std::string requestResURL();

    // Folders, with "/" at their end.
    static std::string platformCachePath() { return downloadSavePath(); }
    static std::string downloadSavePath();
    static std::string defaultInnerResPath(); // what the client brings along
};

} // namespace brask
