// SceneBundles: the bundles of single things that clients download when they need them, made of content/ by
// the things' names: "prefab/android/sofa", "baking/android/Square", "caizhi/android/noon".
//
// Below another "prefab/", as scenes ask for them, each has a manifest and leaves the models out that
// have bundles of their own: "prefab/android/prefab/desk", "prefab/android/prefab/desk.manifest".
#pragma once

class SceneBundles {
public:
    static void ServeFrom(const std::string& folder); // instead of content/
    static bool IsOne(const std::string& path);
    static Result<std::string> Read(const std::string& path);
    // Writes all into a folder, for a real content server.
    static Result<void> WriteTo(const std::string& folder);
    // What clients count with before they download: "prefab/sofa" with its bytes, unpacked.
    static Json Sizes();
};
