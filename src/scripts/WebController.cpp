/*
 * Sends the client's requests to the server and turns the replies into records for the callers. A
 * method names a path and its form fields, picks the part of the reply it needs and hands that to
 * the callback. Most requests drop refusals through Ignore, so their callback then hears nothing;
 * AskWhether and the special purchase report them. Uploading a picture goes through WebManager
 * instead of Ask and brings its own token. The methods keep no state here, but two of them use the
 * account data: its token is read and its age updated.
 */
#include "scripts/WebController.h"

#include "animaker/MusicList.h"
#include "assets/download/DownLoadController.h"
#include "avatar/record/ClothElementData.h"
#include "avatar/show/TShowList.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/rows/ThingRows.h"
#include "editor/modelbuilder/RTCElementSegment.h"
#include "editor/records/BuildElementItemData.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/web/WebForm.h"
#include "games/runner/RunBallGameList.h"
#include "games/singing/GetMusicConfigData.h"
#include "inventory/BagList.h"
#include "net/http/SharedCall.h"
#include "proto/records/SceneListData.h"
#include "scene/RefreshListData.h"
#include "social/feed/CommentData.h"
#include "social/friends/UserInfoData.h"
#include "util/ConstantUtils.h"

DESCRIBE(WebController, CSingletion<WebController>)

using engine::Texture;
using SharedCall::Ask;
using SharedCall::BusyIf;
using SharedCall::Form;
using SharedCall::Ignore;
using SharedCall::Read;
using SharedCall::Rows;

void WebController::GetFriendList(Many<FriendList> callback, int page) {
    Ask(
        PROTOCOLS::friendInitList, {{"page", page}},
        [callback](const Json& reply) { callback(Rows<FriendList>(reply["friend"]["list"])); },
        &Ignore);
}

void WebController::DianZan(const std::string& post_id, const Callback<int>& callback,
                            EPathFrom ePathFrom) {
    // Only musicGame has its own path; every other origin goes to the one for circle posts. The
    // lambda holds a copy of `callback`, so it doesn't depend on the caller's reference when the
    // reply comes.
    Ask(
        ePathFrom == EPathFrom::musicGame ? PROTOCOLS::musicGameStar
                                          : PROTOCOLS::circlecirclePostStar,
        {{"post_id", post_id}},
        [callback](const Json& reply) { callback(reply["stared"].AsInt()); }, &Ignore);
}

void WebController::GetSceneCommentList(const std::string& post_id, One<CircleCommentList> callback,
                                        int page, int pageSize) {
    // The id is sent as "scene_id" here, while the replies of a music game send theirs as
    // "game_id".
    Ask(PROTOCOLS::sceneCommentList,
        {{"scene_id", post_id}, {"page", page}, {"pageSize", pageSize}}, Read("comment", callback),
        &Ignore);
}

void WebController::GetMusicGameReplyList(const std::string& post_id, const std::string& comment_id,
                                          One<CircleReplyList> callback, int page, int pageSize) {
    Ask(PROTOCOLS::musicGameCommentReply,
        {{"game_id", post_id}, {"comment_id", comment_id}, {"page", page}, {"pageSize", pageSize}},
        Read("comment", callback), &Ignore);
}

void WebController::GetRunBallListData(Many<RunBallListData> callback, int page) {
    Ask(PROTOCOLS::gameRunBallList, {{"page", page}}, Read("game_list.list", callback), &Ignore);
}

void WebController::GetGameData(const std::string& game_id, const std::string& room_id,
                                const Callback<Json>& callback) {
    // Hands on "game_data" unread, so the caller has to know its fields.
    Ask(
        PROTOCOLS::roomGame, {{"game_id", game_id}, {"room_id", room_id}},
        [callback](const Json& reply) { callback(reply["game_data"]); }, &Ignore);
}

void WebController::GetActionList(const std::string& type, const Callback<Json>& callback,
                                  bool isload) {
    // The callback itself is the handler, so it gets the whole reply and not one field of it.
    Ask(PROTOCOLS::useractionlist, {{"action_type_id", type}}, callback, &Ignore, BusyIf(isload));
}

void WebController::GetTShowList(One<TShowList> callback) {
    Ask(PROTOCOLS::roomroomRunwayEnter, {}, Read("", callback), &Ignore);
}

void WebController::GetShowFileList(const Callback<List<Text>>& callback) {
    Ask(
        PROTOCOLS::showFileList, {},
        [callback](const Json& reply) {
            // Collects the entries as texts in the order of the reply and calls back once, with
            // the complete list.
            List<Text> files = List<Text>::Empty();
            for (const Json& file : reply["file_list"].Items())
                files.push_back(file.AsText());
            callback(files);
        },
        &Ignore);
}

void WebController::GetShowMusicList(Many<MusicList> callback) {
    Ask(PROTOCOLS::showMusicList, {{"music_type", "1"}}, Read("music_list", callback), &Ignore);
}

void WebController::GetShowSceneListData(int page, One<RefreshListData> callback, bool isload) {
    Form form;
    // Page 0 means that no page is sent; page 2 sends "page" as "2".
    if (page != 0)
        form["page"] = ToText(page);
    Ask(PROTOCOLS::showSceneList, form, Read("data", callback), &Ignore, BusyIf(isload));
}

static Shared<BuildElementItemData> SceneItem(const Json& scene) {
    auto item = Create<BuildElementItemData>();
    // Must come before the assignments below: they set fields that the reply may also have filled,
    // and the later value stays.
    engine::FromJson(*item, scene); // the scene_... fields
    item->element_type = "build";
    item->isnullscene = false;
    item->sceneid = scene["scene_id"].AsText();
    // The scene's name serves as its description too.
    item->name = item->desc = scene["scene_name"].AsText();
    std::string icon = scene["scene_icon"].AsText();
    // A scene without an icon of its own gets the picture "savebuild_1".
    item->icon = icon.empty() ? "savebuild_1" : icon;
    item->buildtype = scene["scene_type_id"].AsInt();
    // Set only when the reply has it, so that a missing field doesn't overwrite what the item
    // already holds.
    if (scene.Has("scenedata"))
        item->scenedata = scene["scenedata"].AsText();
    return item;
}

void WebController::GetSceneMineData(int page, Many<BuildElementItemData> callback, bool isload,
                                     int scene_status) {
    // Zero leaves a field out, for the page as for the status: page 3 with status 0 sends only
    // "page".
    Form form;
    if (page != 0)
        form["page"] = ToText(page);
    if (scene_status != 0)
        form["scene_status"] = ToText(scene_status);
    Ask(
        PROTOCOLS::sceneMine, form,
        [callback](const Json& reply) {
            List<Shared<BuildElementItemData>> items = List<Shared<BuildElementItemData>>::Empty();
            // Entries that are no objects are skipped, so the list can be shorter than the one in
            // the reply.
            for (const Json& scene : reply["scene_list"]["list"].Items())
                if (scene.IsObject()) // servers also send none
                    items.push_back(SceneItem(scene));
            callback(items);
        },
        &Ignore, BusyIf(isload));
}

void WebController::GetKTVMusicList(Many<GetMusicConfigData> callback, bool isload) {
    // Stands between the reply and the caller: an empty list isn't passed on, so the caller must
    // not wait for an answer when there are no songs.
    Callback<List<Shared<GetMusicConfigData>>> some = [callback](const auto& songs) {
        if (!songs.empty())
            callback(songs);
    };
    Ask("room/roomKtvMusic", {{"type", "2"}}, Read("music_list", some), &Ignore, BusyIf(isload));
}

void WebController::GetBagTabList(Many<BagTab> callback) {
    Ask(PROTOCOLS::bagTab, {}, Read("tab_list", callback), &Ignore);
}

static void AskWhether(const char* path, const Form& form, Asking how,
                       const Callback<bool>& callback) {
    // Turns the outcome into a bool: true for a reply, false for a refusal. What either of them
    // contains is dropped, so this suits only requests whose success is all that matters.
    Ask(
        path, form, [callback](const Json&) { callback(true); },
        [callback](const Json&) { callback(false); }, how);
}

void WebController::BagUseFun(const std::string& bag_id, int use_num, Worked callback) {
    // Unlike most requests here, this one also calls back when it is refused, with false.
    AskWhether(PROTOCOLS::bagUse, {{"bag_id", bag_id}, {"use_num", ToText(use_num)}}, Asking::Busy,
               callback);
}

void WebController::BagClicFun(const std::string& bag_id) {
    // Nobody hears of the outcome: both the reply and the refusal are ignored.
    Ask(PROTOCOLS::bagClick, {{"bag_id", bag_id}}, &Ignore, &Ignore, Asking::Quiet);
}

void WebController::ShopGoodsBuySpecoal(const std::string& js, Made callback) {
    // `js` goes out unchanged as "goods_list", so the caller has to have it in the server's form
    // already.
    Ask(
        PROTOCOLS::shopGoodsBuySpecial, {{"goods_list", js}},
        [callback](const Json& reply) {
            callback(true, reply["bag_id"].AsText(), reply["item_id"].AsText());
        },
        [callback](const Json& refusal) {
            // The refusal is shown first, then the callback hears false with two empty ids. It is
            // thus called in both cases, and must look at the bool before it uses the ids.
            SharedCall::SayRefused(refusal);
            callback(false, "", "");
        });
}

void WebController::GetGiftList(Many<CFG_Vantor_Gifts> callback) {
    Ask(PROTOCOLS::giftsList, {}, Read("gifts_list.list", callback), &Ignore);
}

void WebController::GiftSend(const std::string& uid, const std::string& gifts_id, int gift_num,
                             One<MasterData> callback) {
    // The callback gets the "accepter" of the reply, not the gift.
    Ask(PROTOCOLS::giftsSend, {{"uid", uid}, {"gifts_id", gifts_id}, {"gifts_num", gift_num}},
        Read("accepter", callback), &Ignore);
}

void WebController::PetsFollowSimple(const std::string& pets_id, const std::string& type,
                                     const Callback<>& act) {
    // `act` runs after a reply and gets nothing from it; after a refusal it doesn't run.
    Ask(
        PROTOCOLS::petsFollowSimple, {{"pets_id", pets_id}, {"type", type}},
        [act](const Json&) { act(); }, &Ignore, Asking::Quiet);
}

void WebController::GetSceneList(const std::string& uid, int page, Many<SceneListData> callback) {
    Ask(PROTOCOLS::userScene, {{"uid", uid}, {"page", page}}, Read("scene_list.list", callback),
        &Ignore, Asking::Quiet);
}

void WebController::ElementMineTop(const std::string& element_id, const std::string& type,
                                   Worked callback) {
    // Goes through AskWhether, so a refusal arrives as false instead of being dropped.
    AskWhether(PROTOCOLS::elementMineTop, {{"element_id", element_id}, {"type", type}},
               Asking::Quiet, callback);
}

void WebController::GetMouldDataByElementId(const std::string& id,
                                            One<RTCElementSegment> callback) {
    Ask(PROTOCOLS::elementModelData, {{"element_id", id}}, Read("element_data", callback), &Ignore,
        Asking::Quiet);
}

void WebController::GetClothMine(const std::string&, Many<ClothElementData> callback) {
    Ask(PROTOCOLS::clothMine, {}, Read("cloth_list", callback), &Ignore, Asking::Quiet);
}

void WebController::GetUserMould(const std::string&, Many<ClothElementData> callback) {
    Ask(PROTOCOLS::userModel, {}, Read("model_list", callback), &Ignore, Asking::Quiet);
}

void WebController::UserInfoSet(const std::string& pro, const std::string& proData) {
    // `pro` is the name of the form field and `proData` its value: "age" and "20" send age=20.
    Ask(
        PROTOCOLS::userInfoSet, {{pro, proData}},
        [](const Json& reply) {
            // The age is taken from the reply and not from what was sent, and only when the reply
            // has one. Other fields aren't updated here.
            if (reply["user_info"].Has("age"))
                MainAccountData::Instance()->userBase->age = reply["user_info"]["age"].AsText();
        },
        &Ignore, Asking::Quiet);
}

void WebController::UpLoadImage(const Ref<Texture>& defTexture, const Sent& callback,
                                bool isDownLoad) {
    // Without a texture nothing is sent and `callback` isn't called; the same goes for a picture
    // that can't be encoded, which is only logged.
    if (!defTexture)
        return;
    auto bytes = engine::ReadImage(*defTexture).ToPng();
    if (!bytes)
        return Log::Error(bytes.error());
    engine::WebForm form;
    // The form is built by hand for WebManager, so the account's token has to be added here.
    form.Add("token", MainAccountData::Instance()->token)
        .AddFile("image", std::move(*bytes), "pic.jpg", "image/jpg");
    WebManager::GetInstance()->HttpPostRequest_SendByte(
        PROTOCOLS::uploadScene, form,
        [=](const Json& reply) {
            std::string url = reply["upload_info"]["image"].AsText();
            // With `isDownLoad` the caller hears of the address only once TextureDown has reported
            // back, whatever its bool says. Otherwise it hears at once. Either way it gets the
            // texture that it passed in, not a downloaded one.
            if (isDownLoad)
                DownLoadController::GetInstance()->TextureDown(
                    url, [=](bool) { callback(url, defTexture); }, DownType::Texture);
            else
                callback(url, defTexture);
        },
        &Ignore);
}

void WebController::GetImageFromGallery(const Sent& callback) {
    // The lambda holds only the callback and no `this`, which works because UpLoadImage can be
    // called without an object. An empty path ends the matter without calling back.
    engine::Device::PickPicture(Translated("选择图片"), [callback](const std::string& path) {
        if (!path.empty())
            UpLoadImage(ConstantUtils::FileGetTexure(path), callback, false);
    });
}
