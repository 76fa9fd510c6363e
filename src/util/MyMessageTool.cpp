#include "util/MyMessageTool.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/account/ServerNow.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "util/ConstantUtils.h"

using engine::Label;
using engine::Texture;
using engine::TexturePicture;

// -- Pictures ------------------------------------------------------------------------------------------

// The rows of lists are used again: each widget shows what it was asked for last, whatever arrives.
static PerWorld<Map<Ref<TexturePicture>, int>> awaited; // by the numbers of their wishes

static void Download(const Ref<TexturePicture>& widget, const std::string& name, DownType type,
                     const Callback<Ref<Texture>>& show) {
    ResourceManager::GetInstance()->Forget(widget);
    static int wishes = 0;
    const int wish = (*awaited)[widget] = ++wishes;
    DownLoadController::GetInstance()->TextureDown(
        name,
        [=](bool ok) {
            const int* last = awaited->Get(widget);
            if (!last || *last != wish)
                return;
            awaited->erase(widget);
            if (widget)
                show(ok ? ResourceManager::GetInstance()->LoadTexture2D(name) : nullptr);
        },
        type);
}

void MyMessageTool::GetLoaclIcon(const RawImage& rawImage, const std::string& url,
                                 bool isIngoreSize) {
    awaited->erase(rawImage);
    ResourceManager::GetInstance()->CreateImgage(rawImage, url, true, {}, {}, isIngoreSize);
}

void MyMessageTool::AlbunTextureDown(const RawImage& rawImage, const std::string& url) {
    awaited->erase(rawImage);
    ResourceManager::GetInstance()->CreateImgage(rawImage, url, false);
}

void MyMessageTool::AlbunTextureDown1(const RawImage& rawImage, const std::string& url,
                                      const Callback<bool>& action) {
    constexpr const char* nothing = "DefendIcon0";
    if (engine::Trim(url).empty()) {
        awaited->erase(rawImage);
        ResourceManager::GetInstance()->Forget(rawImage);
        return LoadDefendIcon(rawImage, nothing);
    }
    Download(rawImage, url, DownType::Album, [=](const Ref<Texture>& texture) {
        if (!texture)
            return LoadDefendIcon(rawImage, nothing);
        rawImage->SetTexture(texture);
        Vector2 size = texture->Size();
        if (auto parent = rawImage->ThisNode().Parent(); parent && parent->HasRectangle()) {
            Vector2 most = parent->Rectangle().Size();
            size *= std::min({1.0f, most.x / size.x, most.y / size.y});
        }
        rawImage->ThisNode().Rectangle().SetSize(size);
        action(true);
    });
}

void MyMessageTool::LoadDefendIcon(const RawImage& rawImage, const std::string& icon,
                                   const Callback<bool>& action) {
    auto texture =
        ConstantUtils::LoadResouces<Texture>("DefendHeadIcon/" + icon, LoadAssetSuffix::png);
    if (texture)
        ImageAdaptation(rawImage, texture);
    action(bool(texture));
}

void MyMessageTool::SetVipKuang(const RawImage& img, int lv) {
    for (const auto& [id, row] : CfgManager::Instance().dic_CFG_vantor_VIPLevel)
        if (row->vip_level == ToText(lv))
            return Download(img, row->vip_avatar_frame, DownType::Texture,
                            [img](const Ref<Texture>& frame) {
                                if (!frame)
                                    return;
                                img->SetTexture(frame);
                                img->SetEnabled(true);
                            });
}

void MyMessageTool::ImageAdaptation(const RawImage& rawImage, const Ref<Texture>& gettexturedata) {
    if (!rawImage)
        return;
    rawImage->SetTexture(gettexturedata);
    AdaptSize(rawImage, gettexturedata);
}

void MyMessageTool::AdaptSize(const Ref<engine::Picture>& image, const Ref<Texture>& texture) {
    if (!image || !texture)
        return;
    auto& rectangle = image->ThisNode().Rectangle();
    float shape = texture->Size().y / texture->Size().x;
    if (shape > 1)
        rectangle.SetWidth(rectangle.Height() / shape);
    else if (shape > 0.2f) // a narrower strip would hardly be seen
        rectangle.SetHeight(rectangle.Width() * shape);
}

// -- Texts and times -----------------------------------------------------------------------------------

void MyMessageTool::TextLayoutElement(const Ref<Label>& text, float wight,
                                      const std::string& data) {
    if (!text)
        return;
    std::string whole = Translated(data);
    text->SetText(whole);
    float width = text->PreferredWidth();
    if (wight >= width)
        return;
    auto length = std::size_t(float(engine::LengthInUtf16(whole)) * wight / width);
    std::vector<std::string> lines;
    for (std::string_view rest = whole; !rest.empty();) {
        auto line = engine::SubstringInUtf16(rest, 0, std::max<std::size_t>(length, 1));
        if (line.empty())
            line = engine::SubstringInUtf16(rest, 0, 2); // an emoji
        rest.remove_prefix(line.size());
        if (!rest.empty() || !engine::Trim(line).empty())
            lines.emplace_back(line);
    }
    text->SetText(engine::Join(lines, "\n"));
}

std::string MyMessageTool::TimeShow(long long time) {
    const long long ago = ServerNow() - time;
    constexpr long long hour = 3600, day = 24 * hour;
    if (ago >= 30 * day)
        return Translated("一个月前");
    if (ago >= 7 * day)
        return Translated("一周前");
    if (ago >= day)
        return ToText(ago / day) + " " + Translated("天前");
    if (ago >= hour)
        return ToText(ago / hour) + " " + Translated("小时前");
    return Translated("一小时内");
}
