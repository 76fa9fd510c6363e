// AssetMgr: assets and scenes of the resource packages that updates bring.
//
//   auto coin = AssetMgr::Load<Sprite>("UISprites/common/coin", LoadAssetPath::Main,
//                                      LoadAssetSuffix::png, false);
//   auto page = AssetMgr::Load<Node>("Assets/HotUpdateResources/UI/Shop/UIShop.prefab");
//
// What can't be found reads as none. Of a template comes a new copy, at the top of the scene.
// Not in use yet: LoadAsync.
#pragma once

namespace engine {
class SceneLoad;
}

// The package, and the kind of asset, which gives the file's ending.
ENUM(LoadAssetPath, Main, ruv_ud_idoda)
ENUM(LoadAssetSuffix, prefab, asset, otf, ttf, mat, spriteatlas, png, jpg, txt, mp3)

class AssetMgr {
public:
    static bool RuntimeMode() { return !*isDeveloping; } // packages are in use
    static inline PerWorld<bool> isDeveloping;           // as the start scene says

    // By a short path. With `iswithoutExtension` an ending that it has gives way to the suffix.
    template <class T>
    static Ref<T> Load(const std::string& path, LoadAssetPath load, LoadAssetSuffix suffix,
                       bool iswithoutExtension) {
        return Load(T::StaticType(), path, load, suffix, iswithoutExtension).template As<T>();
    }
    static Ref<Object> Load(const Type& type, const std::string& path, LoadAssetPath load,
                            LoadAssetSuffix suffix, bool iswithoutExtension);

    // By the full path in a package; an unset one is the main package.
    template <class T>
    static Ref<T> Load(const std::string& path, const Text& package = {}) {
        return Load(T::StaticType(), path, package).template As<T>();
    }
    static Ref<Object> Load(const Type& type, const std::string& path, const Text& package = {});
    static Result<std::string> LoadText(const std::string& path, const Text& package = {});

    // The same in a later frame.
    template <class T>
    static void LoadAsync(const std::string& path, const Text& package,
                          const Callback<Ref<T>>& done) {
        LoadLater(T::StaticType(), path, package,
                  [done](const Ref<Object>& asset) { done(asset.As<T>()); });
    }

    static void Unload(const std::string& path, LoadAssetPath load, LoadAssetSuffix suffix,
                       bool iswithoutExtension);
    static void Unload(const std::string& path, const Text& package = {});
    static void RemoveUnusedAssets();

    static void LoadScene(const std::string& path, bool additive, const Text& package = {});
    // `loadingCallback` hears of the progress up to 1, after which the scene comes.
    static void LoadSceneAsync(const std::string& path, bool additive, const Text& package,
                               const Callback<float>& loadingCallback,
                               const Callback<Shared<engine::SceneLoad>>& finishedCallback);

    static std::string LoadAssetSuffixFunc(LoadAssetSuffix loadAsset); // ".png"
    struct Place {
        std::string root, package;
    };
    static Place LoadAssetPagecke(LoadAssetPath load);
    static std::string FullPath(const std::string& path, LoadAssetPath load, LoadAssetSuffix suffix,
                                bool iswithoutExtension);

private:
    static void LoadLater(const Type& type, const std::string& path, const Text& package,
                          const std::function<void(const Ref<Object>&)>& done);
};
