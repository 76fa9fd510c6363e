// ConstantUtils: small operations on nodes, pictures, texts, the screen and the web that nearly
// every feature uses.
//
//   auto sure = ConstantUtils::FindObject<Button>("GB/Sure", dialog);
//   ConstantUtils::SetCanvasGroup(dialog, true, 1, 0.2f); // fades it in
//   StartRoutine(ConstantUtils::ActIEnumerator({this, &ShopView::Close}, 2));
//
// Not in use yet: AddCompnent, InitParentToChild, ChangeLayer, UpdateShader, ChangeMaterial, GetBundleOrResouce,
// PathUrl, PlatformPath, StringIntToBool, BoolToStringInt, DisposePrecision, Md5Encrypt_Key, IsDomain,
// IsPitchOnUIBesides, GetKeyboardHeight, ReadHtml.
#pragma once

#include "assets/download/DownType.h"
#include "assets/update/AssetMgr.h"
#include "core/util/DateTime.h"
#include "core/util/NodeOf.h"
#include "engine/gfx/Texture.h"

namespace engine {
class Animator;
class AnimatorGraph;
class Camera;
struct Clip;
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
    // Children() has them until the next picture.
    static void DestroyAllChildren(const NodeOf& target);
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
    static void UpdateShader(const NodeOf& node);             // looks them up by their names again
    static Ref<Node> CopyMeshGameobject(const NodeOf& model); // a copy of its plain meshes
    static void FindNeedComponent(const NodeOf& node);        // takes away all but those
    // Plays a clip in the state "reserved" of the animator, whose graph stays what it was.
    static void AnimatorOvrrideClip(const Ref<engine::Animator>& animator,
                                    const Shared<engine::Clip>& clip);
    static void AnimatorOvrrideClip(const Ref<engine::Animator>& animator,
                                    const Ref<engine::AnimatorGraph>& baseController,
                                    const Shared<engine::Clip>& clip);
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
                               LoadAssetPath load = LoadAssetPath::Main) {
        Ref<Node> made = LoadTemplate(path, parent, load);
        if constexpr (std::same_as<T, Node>) {
            return made;
        } else {
            auto found = made ? made->Get<T>() : Ref<T>();
            if (!found)
                DestroyNow(made);
            return found;
        }
    }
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
    using TextureCallback = Callback<bool, Ref<engine::Texture>>;
    static std::string PathUrl(const std::string& path); // in the data folder
    static std::string PlatformPath();                   // what makes a path an address here

    // -- Pictures --------------------------------------------------------------------------------
    // A picture of the content server, by its address or by its name there, or a user's head.
    [[nodiscard]] static Routine GetTexture(std::string url, TextureCallback callback,
                                            bool ishead = false,
                                            DownType downType = DownType::Texture);
    // From anywhere on the web; each address is loaded only once.
    [[nodiscard]] static Routine GetNotSelfWebTexture(std::string url, TextureCallback callback);
    [[nodiscard]] static Routine GetVideo(std::string url, Callback<bool> callback); // is it there?

    static Result<std::string> FileGetBytes(const std::string& path);
    // None for no path or no bytes; also, with a line in the log, for what is no picture.
    static Ref<engine::Texture> FileGetTexure(const std::string& path);
    // The bytes of a picture, or their Base64.
    static Ref<engine::Texture> ConvertImage(std::string_view bytes);

    using Wrap = engine::TextureInfo::Wrap;
    // A copy of its own: as large, or of the given size, which shows the lower left part.
    static Ref<engine::Texture> TextureToTexture2D(const Ref<engine::Texture>& texture,
                                                   Vector2 size = {}, Wrap wrap = Wrap::Clamp);
    // What the camera sees at the end of this frame, as large as the rectangle.
    [[nodiscard]] static Routine CameraCapture(Ref<engine::Camera> camera, Rect rectangle,
                                               Callback<Ref<engine::Texture>> callback,
                                               Wrap wrap = Wrap::Clamp);

    // -- Numbers, times and texts ----------------------------------------------------------------
    static std::string SetLargeNumber(long long number); // "999", "1.5K", "2.3M"
    static void SetLargeNumber(const Ref<engine::Label>& label, long long number);
    // What the user has, in full as long as there is room: "12,480", then "125.0K".
    static void SetMoney(const Ref<engine::Label>& label, int amount);
    static std::string ParseTimeSeconds(double seconds); // "01:05", "01:00:00", "1:01:01:01"
    // Of a server's time stamp, in seconds or milliseconds, on the clock of UTC+8.
    static DateTime TransTime(std::uint64_t timestamp);
    static std::string TimeShort(DateTime date); // how long ago, on the same clock

    static std::string ColorToString(Colour colour);      // "1,0.5,0,1"
    static Colour StringToColor(const std::string& text); // white for anything else
    static float StringToFloat(const std::string& text);  // 0 for anything else, as the next
    static int StringToInt(const std::string& text);
    static bool StringToBool(const std::string& text);    // "true" in any letter case
    static bool StringIntToBool(const std::string& text); // 1
    static std::string BoolToStringInt(bool flag) { return flag ? "1" : "0"; }

    static Vector3 DisposePrecision(Vector3 vector, int decimals);
    static std::string Md5Encrypt(const std::string& text); // 32 lower-case digits
    // No digest, but a cipher that the key opens again: DES, in upper-case digits.
    static std::string Md5Encrypt_Key(const std::string& text, const std::string& key);
    static bool IsDomain(const std::string& text); // a plain web address
    // None when the line runs beside the plane.
    static std::optional<Vector3> CalPlaneLineIntersectPoint(Vector3 planeNormal,
                                                             Vector3 planePoint,
                                                             Vector3 lineDirection,
                                                             Vector3 linePoint);
    static std::optional<Vector3> GetIntersectWithLineAndPlane(Vector3 point, Vector3 direct,
                                                               Vector3 planeNormal,
                                                               Vector3 planePoint) {
        return CalPlaneLineIntersectPoint(planeNormal, planePoint, direct, point);
    }

    // Translated; `args` fill {0}, {1} ...
    enum class Letters { AsTheyAre, Capitals };
    static void SetMultipleLanguageText(const Ref<engine::Label>& label, const std::string& key,
                                        const std::vector<std::string>& args = {},
                                        Letters letters = Letters::AsTheyAre);

    // -- The screen and the UI -------------------------------------------------------------------
    // No UI camera is asked for: canvases know their place on the screen.
    // Where a point of the scene is seen, in the space of `rect`; see also CameraController.
    static Vector2 CalWorldPositionToLocalRect(const NodeOf& rect, Vector3 worldPoint,
                                               const Ref<engine::Camera>& renderCamera);
    static Vector2 CalScreenPositionToLocalRect(const NodeOf& rect, Vector2 pixel);
    static bool IsInView(Vector3 worldPoint,
                         const Ref<engine::Camera>& camera = {}); // the main one

    // What lies under the pointer, also behind other things.
    static bool IsUIPitchOn(const NodeOf& node); // this very node
    static bool IsUIPitchOn(const NodeOf& node, int touchIndex);
    static bool IsPitchOnUI();
    static bool IsPitchOnUIBesides(const NodeOf& node); // anything but this node

    // Fades the node with all below it. None is ignored.
    static void SetCanvasGroup(const NodeOf& panel, bool blocksRaycasts, float alpha,
                               float seconds);
    [[nodiscard]] static Routine ActIEnumerator(Callback<> action, float seconds);
    [[nodiscard]] static Routine ActRealTimeIEnumerator(Callback<> action, float seconds);
    // By how much a design of this shape is scaled down to fit the screen; 1 when it has its shape.
    static float AdaptiveScale(float widthBase, float heightBase);
    static int GetKeyboardHeight(); // in pixels

    // -- Analytics -------------------------------------------------------------------------------
    static void ZsPalluPlatformSDKEvent(const std::string& eventName, const Json& properties = {});

    // -- Plain web calls, without the account's token. WebManager is for the API -----------------
    using Fields = Map<std::string, std::string>;
    [[nodiscard]] static Routine GetHttpJson(std::string url, Callback<std::string> callback,
                                             Callback<> error = {});
    [[nodiscard]] static Routine UpdateFrom(std::string url, Fields fields, // as a form
                                            Callback<std::string> callback = {});
    [[nodiscard]] static Routine UpdataInformation(std::string url, std::string method,
                                                   std::string body, // JSON
                                                   Callback<std::string> callback = {});
    [[nodiscard]] static Routine PostAccount(std::string url, std::string account, std::string code,
                                             Callback<std::string> callback = {});
    [[nodiscard]] static Routine DeleteData(std::string url, Callback<bool> callback = {});
    // The frame waits for these, up to a second.
    static std::string ReadHtml(const std::string& url); // {"status":500} when it fails
    static Result<std::string> UpdateFrom(const std::string& url, const std::string& method,
                                          const Fields& fields); // as JSON

private:
    static Ref<Object> LoadAsset(const Type& type, const std::string& path, LoadAssetSuffix suffix,
                                 LoadAssetPath load);
    static Ref<Object> LoadBundled(const Type& type, const std::string& path, Keeping keeping);
    static Ref<Node> LoadTemplate(const std::string& path, const Ref<Node>& parent,
                                  LoadAssetPath load);

    // Assets by bundle path or web address. They stay for the whole run.
    static PerWorld<Map<std::string, Ref<Object>>> AssetLoadDefult;
};

template <class T>
Ref<T> ConstantUtils::FindObject(const std::string& path, const NodeOf& parent) {
    Ref<Node> found = parent ? parent->Find(path) : Node::FindInWorld(path);
    if constexpr (std::same_as<T, Node>)
        return found;
    else
        return found ? found->GetOrAdd<T>() : Ref<T>();
}
