/*
 * Turns an edited scene into what the server takes: a cover picture, a form and the request that
 * saves it. TakeCover yields the JPEG that SendCover uploads, About fills the form that Send
 * posts. Nothing is kept between the calls, so the caller carries each result to the next step
 * through its callback.
 */
#include "scene/SceneSaving.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/gfx/TextureImage.h"
#include "proto/records/savescenedata.h"
#include "ui/dialogs/UniversalHnit.h"

// The cover is half as large as the screen allows, which is drawn quickly.
void SceneSaving::TakeCover(const Ref<engine::Camera>& camera, const Callback<std::string>& taken) {
    constexpr float height = 1.0777777f; // for a width of 1
    Vector2 screen = engine::Device::ScreenSize();
    // The tighter side decides: 1080 x 1920 gives min(1080, 1781) / 2 = 540 wide and about 582
    // high.
    float width = std::min(screen.x, screen.y / height) / 2;
    auto picture = Create<engine::RenderTexture>(int(width), int(width * height));
    camera->RenderInto(picture);
    engine::ReadJpegLater(*picture, taken);
    DestroyNow(picture);
}

void SceneSaving::SendCover(const std::string& jpeg, const Callback<std::string>& done) {
    auto there = [done](const Json& reply) { done(reply["upload_info"]["image"].AsText()); };
    auto lost = [done](const Json&) { done(std::string()); };
    WebManager::GetInstance()->UploadFileImage(PROTOCOLS::uploadScene, "cover", jpeg, there, lost,
                                               "image");
}

SharedCall::Form SceneSaving::About(const savescenedata& about) {
    SharedCall::Form form{{"scene_id", about.scene_id},
                          {"scene_name", about.scene_name},
                          {"scene_desc", about.scene_desc}};
    // An empty value leaves its key out of the form altogether, unlike the three above, which go
    // along even when empty.
    auto add = [&](const char* key, const Text& value) {
        if (!value.empty())
            form[key] = value;
    };
    add("type_id", about.type_id);
    add("type_sub_id", about.type_sub_id);
    add("style_id", about.style_id);
    add("is_sell", about.is_sell);
    add("public", about.ispublic);
    add("is_open", about.is_open);
    add("scene_banner", about.scene_banner);
    add("scene_icon", about.scene_icon);
    add("auto_open", about.auto_open);
    add("scene_show", about.scene_show);
    // With `is_sell` "1", `scene_jb` "50" and `scene_zs` "0", only `scene_jb` is sent; with any
    // other `is_sell`, neither is.
    bool isForSale = about.is_sell == "1";
    if (isForSale && about.scene_jb != "0")
        add("scene_jb", about.scene_jb);
    if (isForSale && about.scene_zs != "0")
        add("scene_zs", about.scene_zs);
    return form;
}

void SceneSaving::Send(const SharedCall::Form& form, const Callback<Json>& done, Asked asked) {
    auto failed = [=](const Json& refusal) {
        // The toast is left out if the user has already read a reason; `done` gets null in either
        // case.
        if (asked == Asked::ByUser && !WebManager::HasSaidWhy(refusal))
            Toast("保存失败，请再试一次");
        done(Json());
    };
    SharedCall::Ask(PROTOCOLS::sceneMineSave, form, done, failed);
}
