/*
 * Gets templates, assets and pictures from the client, the data folder or the web, and turns bytes
 * and camera views into textures. Loaders ask the nearest source first and give none when nothing
 * is found. Web routines report through callbacks, also on failure. LoadBundled and
 * GetNotSelfWebTexture share one map of results, keyed by path or address. Raw bytes go through
 * ConvertImage, and CameraCapture relies on TextureToTexture2D for its copy.
 */
#include "util/ConstantUtils.h"

#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "engine/data/Encode.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"
#include "engine/ui/SpriteAtlas.h"
#include "engine/web/WebRequest.h"

using engine::Files;
using engine::Image;
using engine::SpriteAtlas;
using engine::Texture;
using engine::WebRequest;

PerWorld<Map<std::string, Ref<Object>>> ConstantUtils::AssetLoadDefult;

// -- Loading -----------------------------------------------------------------------------------------

Ref<Node> ConstantUtils::LoadTemplate(const std::string& path, const Ref<Node>& parent,
                                      LoadAssetPath load) {
    // A template of the client wins over a prefab of the same path in the update's packages.
    if (engine::TemplateExists(path))
        return engine::BuildTemplate(path, parent);
    auto made = AssetMgr::Load<Node>(path, load, LoadAssetSuffix::prefab, true);
    // Keeps the local place, so the position stored in the prefab counts from the new parent.
    if (made)
        made->SetParent(parent, Keep::LocalPlace);
    return made;
}

Ref<Object> ConstantUtils::LoadAsset(const Type& type, const std::string& path,
                                     LoadAssetSuffix suffix, LoadAssetPath load) {
    if (auto found = engine::FindAsset(type, path))
        return *found;
    return AssetMgr::Load(type, path, load, suffix, true);
}

Ref<SpriteAtlas> ConstantUtils::LoadSpriteAtlas(const std::string& path, LoadAssetPath load) {
    return LoadResouces<SpriteAtlas>(path, LoadAssetSuffix::spriteatlas, load);
}

void ConstantUtils::LoadSpriteAtlas(const std::string& path,
                                    const Callback<Ref<SpriteAtlas>>& callback,
                                    LoadAssetPath load) {
    // Runs before this returns, so the caller must have ready whatever the callback uses.
    callback(LoadSpriteAtlas(path, load));
}

static Ref<Object> LoadFromBundle(const Type& type, const std::string& file) {
    auto bundle = AssetBundle::OpenFile(file);
    if (!bundle)
        return {};
    // The asset is named like its file: "ui/coin" gives "coin". Without a slash, npos + 1 wraps to
    // 0 and the whole name is used.
    Ref<Object> found = bundle->Load(type, file.substr(file.rfind('/') + 1));
    bundle->Unload();
    return found;
}

// A kept miss equals an empty Ref and is answered as none. A Ref whose object has ended is false
// but not equal to an empty one, so it falls through to loading.
Ref<Object> ConstantUtils::LoadBundled(const Type& type, const std::string& path, Keeping keeping) {
    // An asset may have ended since, as nobody used it; then it is loaded again.
    if (const Ref<Object>* known = AssetLoadDefult->Get(path);
        known && (*known || *known == Ref<Object>()))
        return *known;
    Ref<Object> found;
    auto file = Files::Below(Files::DataFolder(), path);
    // When the file exists, it alone decides: if the asset isn't in it, the client's own isn't
    // tried.
    if (file && Files::IsFile(*file)) {
        found = LoadFromBundle(type, *file);
    } else if (auto asset = engine::FindAsset(type, path)) {
        found = *asset;
    } else {
        Log::Warning("资源加载错误 " + path + ": " + asset.error());
    }
    if (keeping == Keeping::Result)
        (*AssetLoadDefult)[path] = found;
    return found;
}

std::string ConstantUtils::PathUrl(const std::string& path) {
    return Files::DataFolder() + "/" + path;
}

std::string ConstantUtils::PlatformPath() {
#if defined(__APPLE__) || defined(__ANDROID__)
    return "file://";
#else
    return "";
#endif
}

// -- Pictures from the web ---------------------------------------------------------------------------

Routine ConstantUtils::GetTexture(std::string url, TextureCallback callback, bool ishead,
                                  DownType downType) {
    if (url.empty()) {
        callback(false, {});
        co_return;
    }
    auto hub = DownLoadController::GetInstance();
    if (ishead) {
        hub->HeadIconDown(url,
                          [callback](const Ref<Texture>& head) { callback(bool(head), head); });
    } else {
        std::string server =
            MainAccountData::Instance() ? MainAccountData::Instance()->cdn_url : "";
        // With a server S, "S/icon/a.png" becomes "a.png" and "S/b.png" becomes "/b.png". The
        // longer prefix has to go first, or "/icon/a.png" would be left. Without an account the
        // address stays whole.
        std::string name = std::move(url);
        if (!server.empty())
            name = engine::Replace(engine::Replace(name, server + "/icon/", ""), server, "");
        // The callback keeps its own copy of the name, since the routine may be over when the
        // download ends.
        hub->TextureDown(
            name,
            [callback, name](bool ok) {
                callback(ok, ok ? ResourceManager::GetInstance()->LoadTexture2D(name) : nullptr);
            },
            downType);
    }
    // This doesn't wait for the download. Whoever awaits the routine goes on after a frame, and
    // the picture comes by the callback.
    co_await NextFrame();
}

Routine ConstantUtils::GetNotSelfWebTexture(std::string url, TextureCallback callback) {
    if (url.empty()) {
        callback(false, {});
        co_return;
    }
    // A texture that has ended since is loaded again. Failures aren't kept, so the next call tries
    // anew.
    if (const Ref<Object>* known = AssetLoadDefult->Get(url); known && *known) {
        callback(true, known->As<Texture>());
        co_return;
    }
    auto request = WebRequest::Get(url);
    co_await request->Send();
    // Starts as a failure with the request's error, so the log below has a reason when the
    // transfer fails and nothing is decoded.
    Result<Image> image = engine::Failure(request->Error());
    if (request->Succeeded()) {
        // Shared, since the routine may be stopped meanwhile.
        auto decoded = std::make_shared<std::optional<Result<Image>>>();
        Image::DecodeLater(request->Body(), [decoded](const auto& result) { *decoded = result; });
        // The optional tells that decoding is over, the Result inside it whether it worked.
        co_await Until([decoded] { return decoded->has_value(); });
        image = std::move(**decoded);
    }
    if (!image) {
        Log::Error("图片错误 " + url + ": " + image.error());
        callback(false, {});
        co_return;
    }
    Ref<Texture> texture = engine::MakeTexture(*image);
    texture->SetName(url);
    (*AssetLoadDefult)[url] = texture;
    callback(true, texture);
}

// Ends the transfer with the first data, since a whole video would come.
class VideoProbe final : public engine::WebReceiver {
public:
    bool began = false;
    void OnLength(long long) override {}
    // Returning false stops the transfer.
    bool OnData(std::string_view) override {
        began = true;
        return false;
    }
    void OnComplete() override {}
};

Routine ConstantUtils::GetVideo(std::string url, Callback<bool> callback) {
    if (url.empty()) {
        callback(false);
        co_return;
    }
    auto request = WebRequest::Get(url);
    auto probe = Create<VideoProbe>();
    // Must be set before Send, or the probe would miss the data.
    request->receiver = probe;
    co_await request->Send();
    // A transfer that the probe stopped may not count as succeeded, so data with a 2xx status is
    // enough: 206 / 100 is 2. The status matters because the page of a 404 also brings data.
    bool isThere = request->Succeeded() || (probe->began && request->Status() / 100 == 2);
    if (!isThere)
        Log::Error(Format("图片错误 {0} ({1})", url, request->Status()));
    callback(isThere);
}

// -- Pictures in memory ------------------------------------------------------------------------------

Result<std::string> ConstantUtils::FileGetBytes(const std::string& path) {
    return path.empty() ? engine::Failure("no path was given") : Files::Read(path);
}

Ref<Texture> ConstantUtils::FileGetTexure(const std::string& path) {
    if (path.empty())
        return {};
    auto bytes = FileGetBytes(path);
    if (!bytes)
        Log::Warning(bytes.error());
    // A failed read becomes empty bytes, for which ConvertImage gives none without a second
    // warning.
    return ConvertImage(bytes.value_or(""));
}

Ref<Texture> ConstantUtils::ConvertImage(std::string_view bytes) {
    if (bytes.empty())
        return {};
    // Tried first, as the bytes of a picture aren't Base64 text: a PNG starts with 0x89, which is
    // no Base64 digit. If this fails, the bytes are decoded as they are.
    auto plain = engine::FromBase64(bytes); // as some replies hold them
    auto image = Image::Decode(plain ? *plain : bytes);
    if (!image)
        Log::Warning("no picture: " + image.error());
    return image ? engine::MakeTexture(*image) : Ref<Texture>();
}

Ref<Texture> ConstantUtils::TextureToTexture2D(const Ref<Texture>& texture, Vector2 size,
                                               Wrap wrap) {
    engine::TextureInfo info = texture->Info();
    // A zero size means as large as the source. Fractions are cut off: 99.9 gives 99.
    if (size != Vector2::Zero) {
        info.width = int(size.x);
        info.height = int(size.y);
    }
    info.wrap = wrap;
    info.mipMaps = false;
    auto copy = Create<Texture>(info);
    // Copies just what both have, without scaling. From a source 512 wide, a copy of 256 takes 256
    // columns; one of 1024 gets 512, and the rest isn't written.
    int width = std::min(info.width, texture->Width());
    int height = std::min(info.height, texture->Height());
    copy->Update(0, 0, width, height, texture->Read(0, 0, width, height));
    return copy;
}

Routine ConstantUtils::CameraCapture(Ref<engine::Camera> camera, Rect rectangle,
                                     Callback<Ref<Texture>> callback, Wrap wrap) {
    // Waits until the frame is done, so that the picture shows what moved during it.
    co_await EndOfFrame();
    auto picture = Create<engine::RenderTexture>(int(rectangle.width), int(rectangle.height));
    camera->RenderInto(picture);
    // The copy has to be made before the render texture is destroyed; the callback gets the copy,
    // which stays. Just the width and height of the rectangle are used, not its position.
    auto copy = TextureToTexture2D(picture, {}, wrap);
    DestroyNow(picture);
    callback(copy);
}
