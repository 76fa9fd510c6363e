// MacroDefine: switches that the boot object sets once and the resource layers read.
#pragma once

namespace brask {

struct MacroDefine {
    static inline bool mIsUseAssetBundleMode = false;
    static inline bool mIsLoadABFromPackMode = false;
    static inline bool mIsDebugCodeMode = false;
    static inline bool mIsUseInternalResourcesLoad = false;
};

} // namespace brask
