// ConstantUtils: small operations on nodes, pictures, texts, the screen and the web that nearly
// every feature uses.
//
//   auto sure = ConstantUtils::FindObject<Button>("GB/Sure", dialog);
//   ConstantUtils::SetCanvasGroup(dialog, true, 1, 0.2f); // fades it in
//   StartRoutine(ConstantUtils::ActIEnumerator({this, &ShopView::Close}, 2));
#pragma once

#include "assets/AssetMgr.h"
#include "assets/download/DownType.h"
#include "engine/gfx/Texture.h"
#include "util/DateTime.h"
#include "util/NodeOf.h"

namespace engine {
class AnimationClip;
class Animator;
class Camera;
class Label;
class Material;
class SpriteAtlas;
} // namespace engine

class ConstantUtils {
public:
    // -- Nodes and behaviours --------------------------------------------------------------------
    template <class T>
    static Ref<T> AddCompnent(const NodeOf& node) { // the one that is there, if any
        return node->GetOrAdd<T>();
    }
    // Below the parent by path, inactive ones too; without a parent, among all active nodes. What is
    // found always has a T: one is added when there was none. FindObject<Node> gives the node itself.
    template <class T>
    static Ref<T> FindObject(const std::string& path, const NodeOf& parent = {});

    // The child of that name. A new one fills the parent and is on the UI layer.
    static Ref<Node> SetUIparentValue(const NodeOf& parent, const std::string& name);
    // Hangs a UI node under another parent, unturned and in its own size.
    static void SetUIparentValue(const NodeOf& item, const NodeOf& parent);
    // The child of that name, or a new and empty one. No parent: at the top.
    static Ref<Node> InitParentToChild(const NodeOf& parent, const std::string& name);
    static void DestroyAllChildren(const NodeOf& target); // they are counted until the frame ends
    static void ChangeLayer(const NodeOf& node, const std::string& layerName); // all below it too

    // Puts a class of the hot-update scripts on a node. The second form gives what it is a kind of.
    static void ADDClassBinder(const NodeOf& node, const std::string& className,
                               const std::string& namespaceName);
    template <class T>
    static Ref<T> ADDClassBinder(const NodeOf& node, const std::string& className,
                                 const std::string& namespaceName) {
        ADDClassBinder(node, className, namespaceName);
        return node->Get<T>();
    }

    // -- Models ----------------------------------------------------------------------------------
    enum class RenderingMode { Opaque, Cutout, Fade, Transparent };
    static void SetMaterialRenderingMode(const Ref<engine::Material>& material, RenderingMode mode);
    static void UpdateShader(const NodeOf& node);
    static Ref<Node> CopyMeshGameobject(const NodeOf& model); // a copy of what is seen of it
    static void FindNeedComponent(const NodeOf& node);        // takes away all but that
    // Plays a clip in the state "reserved" of the animator, whose controller stays what it was.
    static void AnimatorOvrrideClip(const Ref<engine::Animator>& animator,
                                    const Ref<engine::AnimationClip>& clip);
    static void AnimatorOvrrideClip(const Ref<engine::Animator>& animator,
                                    const Ref<Object>& baseController,
                                    const Ref<engine::AnimationClip>& clip);
    // Downloads materials and puts them on the meshes of the node: "wood,glass" for two of them.
    static void ChangeMaterial(const NodeOf& node, const std::string& names);

    // -- Assets: those the client brings along, else those of the update's packages --------------
    // A new copy of a template, as its node or as the behaviour that its top node has:
    //   auto toast = ConstantUtils::LoadResouces<UniversalHnit>("UI/Common/universalHnit", root);
    // None when there is no such template or it has no T.
    template <class T>
        requires(!std::derived_from<T, Object> || std::derived_from<T, Node> ||
                 std::derived_from<T, Behaviour>)
    static Ref<T> LoadResouces(const std::string& path, const NodeOf& parent,
                               LoadAssetPath load = LoadAssetPath::Main);
    // Anything else: LoadResouces<Sprite>("UISprites/common/coin", LoadAssetSuffix::png)
    template <class T>
        requires(std::derived_from<T, Object> && !std::derived_from<T, Node> &&
                 !std::derived_from<T, Behaviour>)
    static Ref<T> LoadResouces(const std::string& path, LoadAssetSuffix suffix,
                               LoadAssetPath load = LoadAssetPath::Main) {
        return LoadAsset(T::StaticType(), path, suffix, load).template As<T>();
    }
    static Ref<engine::SpriteAtlas> LoadSpriteAtlas(const std::string& path,
                                                    LoadAssetPath load = LoadAssetPath::Main);
    // Calls back at once, with none when there is no such atlas.
    static void LoadSpriteAtlas(const std::string& path,
                                const Callback<Ref<engine::SpriteAtlas>>& callback,
                                LoadAssetPath load = LoadAssetPath::Main);

    enum class Keeping { Nothing, Result };
    // From a bundle file of the data folder, else one that the client brings along. Kept results
    // answer later calls, also when there was none.
    template <class T>
    static Ref<T> GetBundleOrResouce(const std::string& path, Keeping keeping = Keeping::Nothing) {
        return LoadBundled(T::StaticType(), path, keeping).template As<T>();
    }
    static std::string PathUrl(const std::string& path); // in the data folder
    static std::string PlatformPath();                   // what makes a path an address here

    // -- Pictures --------------------------------------------------------------------------------
    using TextureCallback = Callback<bool, Ref<engine::Texture>>;
    enum class From { ContentServer, HeadPictures };
    // A picture of the content server, by its address or by its name there. Users' heads are
    // elsewhere.
    [[nodiscard]] static Routine GetTexture(std::string url, TextureCallback callback,
                                            bool ishead = false,
                                            DownType downType = DownType::Texture);
    // From anywhere on the web; each address is loaded only once.
    [[nodiscard]] static Routine GetNotSelfWebTexture(std::string url, TextureCallback callback);
    [[nodiscard]] static Routine GetVideo(std::string url, Callback<bool> callback); // is it there?

    static Result<std::string> FileGetBytes(const std::string& path);
    // None, with a line in the log, for what is no picture.
    static Ref<engine::Texture> FileGetTexure(const std::string& path);
    static Ref<engine::Texture> ConvertImage(std::string_view bytes);
};
