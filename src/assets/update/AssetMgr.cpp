/*
 * Loads assets, texts and scenes by the paths they have in the project, although the client finds
 * them by names below its content folder. The overloads with a LoadAssetPath and a suffix first
 * build a full path, then call those that take a path and a package; NameInContent() cuts the
 * common root off again before the lookup. Scenes skip this and go by their bare file name.
 * Unloading isn't done for single assets: it lets go of whatever is unused.
 */
#include "assets/update/AssetMgr.h"

#include "core/world/CommonCoroutine.h"
#include "engine/AssetUse.h"
#include "engine/base/MainThread.h"
#include "engine/files/Content.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"

#include <filesystem>

using engine::SceneLoad;
using Path = std::filesystem::path;

constexpr const char* MainRoot = "Assets/HotUpdateResources/";

// -- Paths -------------------------------------------------------------------------------------------

std::string AssetMgr::LoadAssetSuffixFunc(LoadAssetSuffix loadAsset) {
    // A value without a name adds nothing, not even the dot.
    std::string name = EnumName(loadAsset);
    return name.empty() ? name : "." + name;
}

AssetMgr::Place AssetMgr::LoadAssetPagecke(LoadAssetPath load) {
    std::string package = EnumName(load);
    // Main lies directly in the root, the others in "AddOns/" and their name below it. A value
    // without a name gets an empty root, so the path stays as it was given.
    if (load == LoadAssetPath::Main)
        return {MainRoot, package};
    return {package.empty() ? "" : Format("{0}AddOns/{1}/", MainRoot, package), package};
}

std::string AssetMgr::FullPath(const std::string& path, LoadAssetPath load, LoadAssetSuffix suffix,
                               bool iswithoutExtension) {
    // The old ending goes before the suffix is added. The root is removed and then put in front
    // again, so a path that is already full doesn't get it twice:
    // "Assets/HotUpdateResources/UI/Bag.prefab" in Main, without extension and suffix, gives
    // "Assets/HotUpdateResources/UI/Bag".
    std::string name = iswithoutExtension ? Path(path).replace_extension().string() : path;
    name = engine::Replace(name + LoadAssetSuffixFunc(suffix), MainRoot, "");
    return engine::Replace(LoadAssetPagecke(load).root + name, "\\", "/");
}

// -- Assets ------------------------------------------------------------------------------------------

// The client brings along what the packages hold: their paths are names below content/.
static Result<std::string> NameInContent(const std::string& path, const Text& package) {
    if (!AssetMgr::RuntimeMode())
        return engine::Failure("packages aren't in use: " + path);
    // A package that isn't set at all is allowed; one that is set but empty is an error.
    if (package.IsSet() && package.empty())
        return engine::Failure(package + "分包没有初始化");
    return engine::Replace(path, MainRoot, "");
}

Ref<Object> AssetMgr::Load(const Type& type, const std::string& path, const Text& package) {
    auto file = NameInContent(path, package);
    if (!file) {
        Log::Error(file.error());
        return {};
    }
    // Templates and assets are looked up without their ending, whereas LoadText() keeps it.
    std::string name = Path(*file).replace_extension().string();
    // A node is built from its template at each call; other types give the asset that is found.
    if (type.Is(Node::StaticType())) {
        if (engine::TemplateExists(name))
            return engine::BuildTemplate(name);
        Log::Warning(Format("there is no template \"{0}\"", name));
        return {};
    }
    auto asset = engine::FindAsset(type, name);
    if (asset)
        return *asset;
    Log::Warning(asset.error());
    return {};
}

Ref<Object> AssetMgr::Load(const Type& type, const std::string& path, LoadAssetPath load,
                           LoadAssetSuffix suffix, bool iswithoutExtension) {
    std::string full = FullPath(path, load, suffix, iswithoutExtension);
    Log::Info("加载的新路径" + full);
    return Load(type, full, LoadAssetPagecke(load).package);
}

Result<std::string> AssetMgr::LoadText(const std::string& path, const Text& package) {
    auto file = NameInContent(path, package);
    return file ? engine::Content::Read(*file) : file;
}

void AssetMgr::LoadLater(const Type& type, const std::string& path, const Text& package,
                         const std::function<void(const Ref<Object>&)>& done) {
    // The type is held by reference and must still exist when the main thread gets here; the rest
    // is copied. A failed load calls back too, with null.
    engine::MainThread::Post([=, &type] { done(Load(type, path, package)); });
}

void AssetMgr::Unload(const std::string& path, LoadAssetPath load, LoadAssetSuffix suffix,
                      bool iswithoutExtension) {
    std::string full = FullPath(path, load, suffix, iswithoutExtension);
    Log::Info("加载的新路径" + full);
    // The path serves just the log, as the overload called here ignores both arguments.
    Unload(full, LoadAssetPagecke(load).package);
}

// One that is in use stays; see LetGoOfUnusedAssets().
void AssetMgr::Unload(const std::string&, const Text&) { RemoveUnusedAssets(); }
void AssetMgr::RemoveUnusedAssets() { engine::LetGoOfUnusedAssets(); }

// -- Scenes ------------------------------------------------------------------------------------------

static engine::LoadMode ModeOf(bool additive) {
    return additive ? engine::LoadMode::Add : engine::LoadMode::Replace;
}

void AssetMgr::LoadScene(const std::string& path, bool additive, const Text&) {
    // "Scenes/Garden.unity" loads "Garden", so folders don't tell two scenes of the same name
    // apart.
    engine::LoadScene(Path(path).stem().string(), ModeOf(additive));
    RemoveUnusedAssets();
}

// Reports progress once a frame and holds the scene back until the caller has heard 1. The
// arguments are taken by value, because the routine outlives the call that starts it.
static Routine LoadSceneInSteps(std::string name, engine::LoadMode mode, Callback<float> loading,
                                Callback<Shared<SceneLoad>> finished) {
    auto load = engine::LoadSceneInSteps(name, mode);
    if (!load)
        co_return;
    load->mayActivate = false;
    // The callback belongs to the load, so it holds a plain pointer: a counted one would make the
    // load keep itself alive. A counted one is made again for the caller.
    load->completed.Add([load = load.Get(), finished] {
        AssetMgr::RemoveUnusedAssets();
        finished(Shared<SceneLoad>(load));
    });
    while (load->Progress() < 0.9f) {
        loading(load->Progress());
        co_await NextFrame();
    }
    // From 0.9 on the bar jumps to 1, though the scene becomes active only after the short wait
    // below.
    loading(1);
    co_await RealSeconds(0.03f);
    load->mayActivate = true;
}

void AssetMgr::LoadSceneAsync(const std::string& path, bool additive, const Text&,
                              const Callback<float>& loadingCallback,
                              const Callback<Shared<SceneLoad>>& finishedCallback) {
    brask::utils::CommonCoroutine::StartCoroutine(LoadSceneInSteps(
        Path(path).stem().string(), ModeOf(additive), loadingCallback, finishedCallback));
}
