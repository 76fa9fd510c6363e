// AssetMgr: assets of the packages that updates brought.
#pragma once

// The package, and the kind of asset, which gives the file's ending.
ENUM(LoadAssetPath, Main, ruv_ud_idoda)
ENUM(LoadAssetSuffix, prefab, asset, otf, ttf, mat, spriteatlas, png, jpg, txt, mp3)

class AssetMgr {
public:
    // By a short path such as "UISprites/common/coin". None when it is missing; of a template, a new
    // copy at the top of the scene.
    template <class T>
    static Ref<T> Load(const std::string& path, LoadAssetPath load, LoadAssetSuffix suffix,
                       bool iswithoutExtension) {
        return Load(T::StaticType(), path, load, suffix, iswithoutExtension).template As<T>();
    }
    static Ref<Object> Load(const Type& type, const std::string& path, LoadAssetPath load,
                            LoadAssetSuffix suffix, bool iswithoutExtension);

    // The bytes of a text asset.
    static Result<std::string> LoadText(const std::string& path);
};
