// The part of ABLoaderManager that gets things from the store's asset packs and from the client itself.
#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "config/GameDefine.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/LoadWatcher.h"
#include "engine/Classes.h"
#include "engine/animation/AnimatorGraph.h"
#include "engine/device/AssetPacks.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"
#include "platform/Funnel.h"
#include "ui/stack/UILoading.h"

using engine::AssetPackError;
using engine::AssetPacks;
using engine::AssetPackStatus;
using engine::Files;

// -- Fetching ----------------------------------------------------------------------------------------

void ABLoaderManager::DownLoadPack(const std::string& packName, const Callback<bool>& complete) {
    // A pack that has come is kept, so the callback runs before this returns.
    if (PackRequestByName.contains(packName))
        return complete(true);
    // The entry exists as long as the routine for this pack runs: the first caller starts it,
    // later ones just join the list. It has to be there before the routine starts, which reads it
    // with at().
    auto [waiting, isFirst] = GooglePackLoadDic.emplace(packName);
    waiting->second.Add(complete);
    if (isFirst)
        StartRoutine(LoadPackCoroutine(packName));
}

// Errors outside these three aren't tried again.
static bool MayWorkLater(AssetPackError error) {
    using enum AssetPackError;
    return error == NetworkError || error == AssetBundleLoadingError || error == InternalError;
}

// Looks at the pack once a frame until it is done, then tells all who wait. The name is taken by
// value, because the routine lives on after the caller's string may be gone.
Routine ABLoaderManager::LoadPackCoroutine(std::string packName) {
    double start = Clock::SinceStart();
    Funnel("LoadPack_Start", {{"packName", packName}});
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressDes,
                          Translated("Downloading AssetPack. Please Wait..."));
    auto spinner = UILoading::Instance();
    auto pack = AssetPacks::Retrieve(packName);
    for (int attempt = 1;; co_await NextFrame()) {
        constexpr int most = 5;
        // The count runs over the whole routine and not anew for each frame: starting at 1, it
        // allows four more requests after the first, each a second after the failure.
        while (MayWorkLater(pack->Error()) && attempt++ < most) {
            Log::Warning(packName + " is tried again after " + EnumName(pack->Error()));
            co_await RealSeconds(1);
            pack = AssetPacks::Retrieve(packName);
        }
        if (pack->IsDone())
            break;
        if (pack->Status() == AssetPackStatus::WaitingForWifi) {
            if (spinner) // what others wait for has nothing to do with it
                spinner->HideProgress();
            // The number of listeners shows whether somebody has joined since the question was
            // answered. The entry is there until the routine erases it at its end.
            auto waiting = [=, this] { return GooglePackLoadDic.at(packName).Count(); };
            // Shared, because the answer is written by one callback and read by another. It stays
            // empty until the user has answered.
            auto answered = std::make_shared<std::optional<std::size_t>>();
            AssetPacks::ShowMobileDataConfirmation({this, [=] { *answered = waiting(); }});
            // If one listener waits when the user declines, 1 is stored; a second DownLoadPack()
            // makes it 2, the wait ends, and the loop asks again if the pack still waits for
            // Wi-Fi. Those who join while the question is open are counted in the answer and don't
            // cause another.
            co_await Until([=] { // whoever joins after a "not now" is asked anew
                return *answered && (pack->Status() != AssetPackStatus::WaitingForWifi ||
                                     waiting() > **answered);
            });
        }
        LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, pack->Progress() * 0.5f);
        if (spinner)
            spinner->ShowProgress(pack->Progress());
    }
    if (spinner)
        spinner->HideProgress();

    bool isThere = pack->Error() == AssetPackError::NoError;
    if (isThere) {
        // Stored before the listeners are called, since they look up their files with
        // GetLocalPath().
        PackRequestByName[packName] = pack;
        Funnel("LoadPack_Complete",
               {{"packName", packName}, {"time", ToText(float(Clock::SinceStart() - start))}});
    } else {
        Log::Error("Couldn't load asset pack: " + EnumName(pack->Error()));
    }
    // A copy, because erase() destroys the entry. A listener may call DownLoadPack() again after a
    // failure and must then find no old entry, or it would join a list that nobody calls any more.
    auto waiting = GooglePackLoadDic.at(packName);
    GooglePackLoadDic.erase(packName); // whoever asks again from here on is a new one
    waiting(isThere);
}

// -- What is in a pack -------------------------------------------------------------------------------

std::string ABLoaderManager::GetLocalPath(const std::string& packName,
                                          const std::string& name) const {
    if (const auto* pack = PackRequestByName.Get(packName))
        return (*pack)->FilePath(name);
    Log::Error(packName.empty()
                   ? "Google Pack packname is null"
                   : "Not Exit Google Pack packname:" + packName + " Please Download Pack");
    return "";
}

// Fetches the pack if need be, opens the file in it and hands the bundle to ResourceManager, which
// is also where the result is read.
void ABLoaderManager::LoadAssetBundleFromPack(const std::string& packName,
                                              const std::string& assetName,
                                              const Callback<bool>& complete) {
    auto cache = ResourceManager::GetInstance();
    if (cache->ContainsBundle(assetName))
        return complete(true);
    DownLoadPack(packName, {this, [=, this](bool isThere) {
                                std::string path = isThere ? GetLocalPath(packName, assetName) : "";
                                // Asked again, because the bundle may have been added while the
                                // pack was on its way, for example by another listener of the same
                                // pack.
                                if (!path.empty() && !cache->ContainsBundle(assetName))
                                    if (auto bundle = AssetBundle::OpenFile(path))
                                        cache->AddSceneBundle(assetName, bundle);
                                // True also when somebody else has added the bundle meanwhile.
                                complete(cache->ContainsBundle(assetName));
                            }});
}

void ABLoaderManager::LoadTextureFromPack(const std::string& packName, const std::string& assetName,
                                          DownType type, const Callback<bool>& complete) {
    auto cache = ResourceManager::GetInstance();
    if (cache->ContainsTexture(assetName))
        return complete(true);
    using Made = Result<Ref<engine::Texture>>;
    // Runs when the texture is made, which may be long after the first look into the cache. If one
    // of that name has been added since, the new one is destroyed, and the caller still hears true
    // because the cache has what was asked for.
    Callback<Made> made(this, [=](const Made& texture) {
        if (!texture)
            Log::Error(assetName + ": " + texture.error());
        else if (!cache->ContainsTexture(assetName))
            cache->AddTexture(assetName, *texture, type);
        else
            Destroy(*texture);
        complete(bool(texture));
    });
    DownLoadPack(packName,
                 {this, [=, this](bool isThere) {
                      std::string path = isThere ? GetLocalPath(packName, assetName) : "";
                      auto bytes = Files::Read(path);
                      // Without a path or readable contents no texture is begun, so the caller has
                      // to be told here.
                      if (path.empty() || !bytes)
                          return complete(false);
                      // The bytes move into the function that decodes them, as this callback may
                      // have ended by the time it runs.
                      engine::MakeTextureLater(
                          [bytes = std::move(*bytes)] { return engine::Image::Decode(bytes); },
                          {.mipMaps = true}, made);
                  }});
}

// -- What the client brings along --------------------------------------------------------------------

// Of "Assets/Artist/Resources_local/Charactor/Player/cap.prefab" the part after the folders that all
// such assets are in, without the ending.
static std::string PlainPath(const std::string& assetName) {
    // The folders are taken off one after the other, each only at the front: the path above
    // becomes "Charactor/Player/cap", and "Assets/Other/hat.prefab" becomes "Other/hat".
    std::string path = assetName.substr(0, assetName.rfind('.'));
    for (const char* folder : {"Assets/", "Artist/", "Resources_local/"})
        if (path.starts_with(folder))
            path.erase(0, std::string_view(folder).size());
    return path;
}

// "cap" for the path above. Without a "/" rfind() gives npos, and adding 1 makes it 0, so the
// whole path is the name.
static std::string PlainName(const std::string& assetName) {
    std::string path = PlainPath(assetName);
    return path.substr(path.rfind('/') + 1);
}

// The ending decides first: a controller is looked up by its plain name. Anything else is built
// from the template at its path or, failing that, from the avatar model of its name. Null when
// there is neither.
static Ref<Object> FindInstalled(const std::string& assetName) {
    std::string path = PlainPath(assetName), name = PlainName(assetName);
    if (assetName.ends_with(".controller"))
        return engine::FindAsset<engine::AnimatorGraph>(name).value_or(nullptr);
    if (engine::TemplateExists(path))
        return engine::BuildTemplate(path);
    auto model = engine::FindAsset<engine::Model>("models/avatar/" + name);
    return model ? (*model)->Build() : nullptr;
}

void ABLoaderManager::LoadLocalResource(const std::string& packName, const std::string& assetName,
                                        const Callback<Ref<Object>>& callback) {
    engine::RegisterClasses();
    // What the client has itself goes before the pack, so nothing is downloaded for it.
    if (auto asset = FindInstalled(assetName))
        return callback(asset);
    // The pack is an option just for this one package, with both switches on and on Android. In
    // other cases a missing asset is logged and the callback gets null.
    bool isPack = packName == "sub2" && GameDefine::PlayerLoadFromGoogle &&
                  GameDefine::LoadFromGoogleSubpackage && engine::Device::System() == "android";
    if (isPack)
        return AddSubpackageABLoadTask(packName, assetName, callback);
    Log::Error("the client brings no " + assetName);
    callback({});
}

// Such a pack is one bundle of its name.
void ABLoaderManager::AddSubpackageABLoadTask(const std::string& packName,
                                              const std::string& assetName,
                                              const Callback<Ref<Object>>& callback) {
    LoadAssetBundleFromPack(
        packName, packName,
        {this, [=](bool isThere) {
             // Looked up when the pack has come, not before, since loading is what puts the bundle
             // into the cache.
             auto bundle = ResourceManager::GetInstance()->GetAssetBundle(packName);
             if (!isThere || !bundle)
                 return callback({});
             // Controllers are loaded as assets, anything else is built; both go by the plain
             // name, without folders and ending.
             if (assetName.ends_with(".controller"))
                 return callback(bundle->Load<engine::AnimatorGraph>(PlainName(assetName)));
             callback(bundle->Build(PlainName(assetName), {}));
         }});
}
