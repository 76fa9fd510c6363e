// The part of ResourceManager that shows pictures of the content server in widgets.
#include "assets/cache/ResourceManager.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CDNConfig.h"
#include "engine/data/Encode.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/web/WebRequest.h"
#include "util/MyMessageTool.h"

using engine::Image;
using engine::Texture;
using engine::WebRequest;

// Empty while there is no account; paths joined to it then lack their host.
static std::string Server() {
    auto account = MainAccountData::Instance();
    return account ? account->cdn_url : "";
}

// One of that name, or else, for a picture that can't be had, the general one.
static Ref<Texture> DefaultPicture(const std::string& path, bool isIcon) {
    const std::string folder = "DefendHeadIcon/";
    if (auto named = engine::FindAsset<Texture>((isIcon ? "DefendIcon0/" : folder) + path))
        return *named;
    // Only names with a dot, as picture files have, fall back to the general picture. Any other
    // name that isn't found gives none.
    if (!path.contains('.'))
        return {};
    return engine::FindAsset<Texture>(folder + (isIcon ? "DefendIcon0" : "DefendHeadIcon0"))
        .value_or(nullptr);
}

void ResourceManager::CreateImgage(const RawImage& rawImage, const std::string& path, bool isIcon,
                                   const Callback<bool>& action,
                                   const Callback<Ref<Texture>>& textureAct, bool isIngoreSize) {
    // The request keeps the bare path, under which the texture is cached, while the address is
    // what gets downloaded: for an icon "7.png" that is the server followed by "/icon/7.png".
    Ask({rawImage, path, isIcon, true, action, textureAct, isIngoreSize},
        path.contains("://") ? path : Server() + (isIcon ? "/icon/" : "/album/") + path);
}

void ResourceManager::CreateImageCDN(const RawImage& rawImage, const std::string& icon,
                                     bool isAvater, bool isIngoreSize) {
    std::string address =
        isAvater || icon.empty() || icon.contains("://") ? icon : Server() + "/icon/" + icon;
    // Path and address are the same here, so the texture is cached under the full address. Without
    // a default, a failed download leaves the widget as Ask left it.
    Ask({.rawImage = rawImage, .path = address, .hasDefault = false, .isIngoreSize = isIngoreSize},
        address);
}

static bool IsFile(const std::string& path) {
    // Looks anywhere in the path, so an address with something after the ending, like "a.png?v=2",
    // counts too.
    return path.contains(".png") || path.contains(".jpg") || path.contains(".webp");
}

void ResourceManager::Ask(CreateImgageST request, const std::string& address) {
    // Numbers grow with each request. Show compares them with lastAsked_ to drop answers that come
    // too late for a widget.
    request.number = ++asked_;
    if (const RawImage& widget = request.rawImage) {
        lastAsked_[widget] = request.number;
        // Lists use their widgets again: what was downloaded for the record before goes now.
        Ref<Texture> old = widget->Texture();
        // Only textures from texture2dDic are taken off. Any other picture stays until the new one
        // arrives.
        if (old && old->Name() != request.path && texture2dDic.contains(old->Name()))
            widget->SetTexture({});
    }
    if (engine::Trim(request.path).empty()) {
        // Forgetting the widget makes Show ignore answers still on their way to it. No callback is
        // called for an empty path.
        lastAsked_.erase(request.rawImage);
        return;
    }
    if (ContainsTexture(request.path))
        return Show(request, LoadTexture2D(request.path));
    // A name without a picture ending is never downloaded when a default is allowed. If nothing is
    // found for a widget, Show looks once more with the request's own isIcon.
    if (request.hasDefault && !IsFile(request.path)) {
        Ref<Texture> named = DefaultPicture(request.path, false);
        if (named || request.rawImage)
            Show(request, named);
        return;
    }
    // Requests for one address share one download: of three list cells with the same picture, the
    // first starts it and the others only join the list. The entry must exist before the stored
    // copy is asked for, since Answer and Fetch look it up.
    auto [waiting, isFirst] = mCreateImgageDic.emplace(address);
    waiting->second.push_back(request);
    if (!isFirst)
        return;
    auto take = [=, this](const Ref<Texture>& stored) {
        stored ? Answer(address, stored) : Fetch(address);
    };
    CDNConfig::ReadTextureBase64(request.path, Server(), {this, take});
}

// Failure and success must both end in Answer. Otherwise the address would stay in
// mCreateImgageDic, and later requests would join a download that is over.
void ResourceManager::Fetch(const std::string& address) {
    auto fail = [=, this](const std::string& error) {
        Log::Error(error + ":" + address);
        Answer(address, {});
    };
    WebRequest::Get(address)->Send(
        {this, [=, this](const Shared<WebRequest>& request) {
             if (!request->Succeeded())
                 return fail(request->Error());
             // Has its own copy of the bytes, so it can run after this callback has returned.
             auto decode = [bytes = request->Body()] { return Image::Decode(bytes); };
             auto take = [=, this](const Result<Ref<Texture>>& texture) {
                 if (!texture)
                     return fail(texture.error());
                 auto file = Create<TextureClass>();
                 file->base64 = engine::ToBase64(request->Body());
                 file->width = (*texture)->Width();
                 file->height = (*texture)->Height();
                 // Stored under the path of the first who asked. This has to happen before Answer,
                 // which removes the entry.
                 CDNConfig::WriteTextureBase64(file, mCreateImgageDic.at(address)[0].path,
                                               Server());
                 Answer(address, *texture);
             };
             engine::MakeTextureLater(std::move(decode), {.mipMaps = true}, {this, take});
         }});
}

void ResourceManager::Answer(const std::string& address, const Ref<Texture>& texture) {
    // Moved out before anyone is called, because a callback may ask for pictures again and change
    // the map during the loop.
    auto waiting = std::move(mCreateImgageDic.at(address));
    mCreateImgageDic.erase(address); // whoever asks again from here on is a new one
    for (const CreateImgageST& request : waiting) {
        // Requests for one address can carry different paths, a bare name and a full address for
        // instance, so each path is entered once.
        if (texture && !ContainsTexture(request.path))
            AddTexture(request.path, texture, DownType::Texture);
        Show(request, texture);
    }
}

void ResourceManager::Show(const CreateImgageST& request, const Ref<Texture>& texture) {
    const RawImage& widget = request.rawImage;
    if (!widget) {
        lastAsked_.erase(widget);
        // Without a widget the caller gets the bare result, null after a failure, and no default
        // picture.
        return request.textureAct(texture);
    }
    // If a widget asks for A as number 5 and then for B as number 6, the answer for A finds 6 here
    // and is dropped, whichever arrives first.
    if (const int* last = lastAsked_.Get(widget); !last || *last != request.number)
        return; // it has been asked to show something else since
    lastAsked_.erase(widget);
    if (!texture && !request.hasDefault)
        return;
    Ref<Texture> shown = texture ? texture : DefaultPicture(request.path, request.isIcon);
    widget->SetTexture(shown);
    if (request.isIngoreSize)
        return;
    MyMessageTool::AdaptSize(widget, shown);
    // Also true when the default picture is shown, so it doesn't tell whether the download worked.
    request.action(bool(shown));
}

void ResourceManager::CreateMoneyImage(const RawImage& jinbiImg, const RawImage& zuanshiImg,
                                       const Ref<engine::Label>& jinbiText,
                                       const Ref<engine::Label>& zuanshiText, int jinbi,
                                       int zuanshi) {
    auto show = [](const RawImage& image, const Ref<engine::Label>& text, int price,
                   const char* picture) {
        // A price of 0 hides picture and number together and leaves their old content in place.
        image->ThisNode().SetActive(price != 0);
        text->ThisNode().SetActive(price != 0);
        if (price == 0)
            return;
        text->SetText(MainAccountData::MoneyNumShow(price));
        image->SetTexture(engine::FindAsset<Texture>(picture).value_or(nullptr));
    };
    show(jinbiImg, jinbiText, jinbi, "goods/coin");
    // Coins take precedence: with 100 coins and 5 diamonds the diamonds are passed as 0 and
    // hidden. They appear only when the coin price is 0.
    show(zuanshiImg, zuanshiText, jinbi ? 0 : zuanshi, "goods/diamond");
}
