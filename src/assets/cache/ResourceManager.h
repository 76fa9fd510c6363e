// ResourceManager: everything that was downloaded and is in memory, by its name. What is added under a
// known name changes nothing. Leaving a scene ends the pictures, sounds, materials and bundles.
// Not in use yet: CleraTextureByType, CreateImageCDN, CreateMoneyImage, ContainsSceneBundle,
// HasAssetBundle.
#pragma once

#include "assets/download/DownType.h"
#include "core/Singleton.h"

class AssetBundle;
namespace engine {
struct Clip;
class Label;
class Material;
class Model;
class SoundClip;
class Texture;
class TexturePicture;
} // namespace engine

class ResourceManager final : public BaseManager<ResourceManager> {
    DESCRIBED(ResourceManager)

    // -- Pictures ------------------------------------------------------------------------------------
    // Those who load textures of their own add them here.
    Map<std::string, Ref<engine::Texture>>& texturedic() { return texture2dDic; }
    void AddTexture(const std::string& name, const Ref<engine::Texture>& texture, DownType type);
    bool ContainsTexture(const std::string& name) const;
    Ref<engine::Texture> LoadTexture2D(const std::string& name);
    void ClearTexture2d(const std::string& name);
    void CleraTexture(); // all
    void CleraTextureByType(DownType type);

    // Shows a picture of the content server, or a default one by its name, fitted to its shape. A
    // widget shows what it was asked for last, whatever comes when. Without a widget `textureAct`
    // gets it.
    using RawImage = Ref<engine::TexturePicture>;
    void CreateImgage(const RawImage& rawImage, const std::string& path, bool isIcon,
                      const Callback<bool>& action = {},
                      const Callback<Ref<engine::Texture>>& textureAct = {},
                      bool isIngoreSize = false);
    // The same for an icon of that name, or any picture by its address, without a default.
    void CreateImageCDN(const RawImage& rawImage, const std::string& icon, bool isAvater,
                        bool isIngoreSize = false);
    // A price: in coins or, when it has none, in diamonds.
    void CreateMoneyImage(const RawImage& jinbiImg, const RawImage& zuanshiImg,
                          const Ref<engine::Label>& jinbiText,
                          const Ref<engine::Label>& zuanshiText, int jinbi, int zuanshi);
    // Something else shows in the widget now: what it was asked for comes too late.
    void Forget(const RawImage& widget) { lastAsked_.erase(widget); }

    // -- Materials, sounds and files -----------------------------------------------------------------
    Map<std::string, Ref<engine::Material>>& materialdic() { return materialDic; }
    void AddMaterial(const std::string& name, const Ref<engine::Material>& material);
    void AddAudio(const std::string& name, const Ref<engine::SoundClip>& clip);
    bool ContainsAudio(const std::string& name) const { return clipDic.contains(name); }
    Ref<engine::SoundClip> GetAudioClip(const std::string& name); // "a/b.wav" means "b.mp3"
    void AddJsonFile(const std::string& name, const std::string& text);
    bool ContainsJsonFile(const std::string& name) const { return jsonFileDic.contains(name); }
    Text GetJsonFileText(const std::string& name); // "a/b.txt" means "b.json"; unset: none
    void AddTextAssets(const std::string& name, const std::string& bytes);
    bool ContainsTextAssets(const std::string& name) const { return textAssets.contains(name); }
    const std::string* LoadTextAssets(const std::string& name) { return textAssets.Get(name); }
    void AddObjPath(const std::string& name, const std::string& path);
    bool ContainsObjPath(const std::string& name) const { return objprefabDic.contains(name); }
    // The model in that file. One that is damaged is removed, so that the next who wants it fetches it anew.
    Ref<engine::Model> LoadObj(const std::string& name);
    Ref<Node> GetPrefabByKey(const std::string& prefabName); // a new copy of such a model

    // -- Bundles -------------------------------------------------------------------------------------
    void AddSceneBundle(const std::string& abname, const Ref<AssetBundle>& bundle);
    bool ContainsBundle(const std::string& abname) const;
    bool ContainsSceneBundle(const std::string& abname) const { return ContainsBundle(abname); }
    // Whether it is there without a download: now, or after it was found among what the client brings.
    bool IsAtHand(const std::string& abname);
    bool HasAssetBundle(const std::string& name) const { return ContainsBundle(name); }
    Ref<AssetBundle> GetAssetBundle(const std::string& name) const;
    void UnloadAB(const std::string& name);
    // The bundle's main asset, if that is a T.
    template <class T>
    Ref<T> LoadAssetBundle(const std::string& abname) {
        return LoadMain(T::StaticType(), abname).template As<T>();
    }
    Ref<engine::Material> LoadMaterialByBundle(const std::string& abname);
    Ref<engine::Texture> LoadTextureByBundle(const std::string& abname);
    Shared<engine::Clip> LoadAnimationClip(const std::string& abname);
    // A new copy of the bundle's template, or of one that the client brings.
    Ref<Node> LoadPrefabByBundle(const std::string& abname, const Ref<Node>& parent = {});
    Ref<Node> LoadPrefab(const std::string& name, const Ref<Node>& parent = {});

    void ClearResource(); // when a scene is left

    // A text of the content server at `url`, or at the account's when that is "". It is asked for once.
    void LoadJsonCDN(const std::string& name, const Callback<std::string>& action,
                     const std::string& path, const Callback<>& fail, const std::string& url);

private:
    struct CreateImgageST {
        RawImage rawImage;
        std::string path;
        bool isIcon = false;
        bool hasDefault = true;
        Callback<bool> action = {};
        Callback<Ref<engine::Texture>> textureAct = {};
        bool isIngoreSize = false;
        int number = 0;
    };
    void Ask(CreateImgageST request, const std::string& address);
    void Fetch(const std::string& address);
    void Answer(const std::string& address, const Ref<engine::Texture>& texture);
    void Show(const CreateImgageST& request, const Ref<engine::Texture>& texture);
    bool IsKept(const Ref<AssetBundle>& bundle) const;
    Ref<Object> LoadMain(const Type& type, const std::string& abname);

    Map<std::string, Ref<engine::Texture>> texture2dDic;
    std::map<DownType, std::set<std::string>> textureListType; // the names of each type
    Map<std::string, Ref<engine::Material>> materialDic;
    Map<std::string, Ref<engine::SoundClip>> clipDic;
    Map<std::string, std::string> jsonFileDic, textAssets, objprefabDic;
    Map<std::string, Ref<AssetBundle>> sceneassetbundle;

    Map<std::string, std::vector<CreateImgageST>> mCreateImgageDic; // by their addresses
    Map<RawImage, int> lastAsked_; // the number of the request that a widget still waits for
    int asked_ = 0;

    struct Waiting {
        Listeners<std::string> done;
        Listeners<> failed;
    };
    Map<std::string, std::string> jsonDic; // by their addresses, as the next
    Map<std::string, Waiting> jsonWaiting;
};
