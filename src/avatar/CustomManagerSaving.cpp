// Keeping looks, and buying what is worn in them.
#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/WebRequestUtility.h"
#include "commerce/payment/Purse.h"
#include "core/events/MessageTypes.h"
#include "engine/device/Device.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "ui/dialogs/UniversalHnit.h"

using namespace VantaClient;

// Turns the avatar's live data into a SaveData, packs that into the record the server keeps, and
// sends it. Saving in the editor goes down through the overloads of Save: backdrop and pose go one
// way, the avatar's look the other, and the caller hears once when both are done.
// CheckGoodsAndSave comes before that and offers unowned clothes for sale, while ChangeLook alters
// the look that is worn without needing an avatar. Choosing another look reloads the avatar and
// begins its list of steps anew.
static Shared<SaveDataBase> Saved(int id, float value, float second = 0,
                                  const std::string& text = "") {
    auto saved = Create<SaveDataBase>();
    saved->id = id;
    saved->floatValue = value;
    saved->floatValue1 = second;
    saved->strValue = text;
    return saved;
}

// A part with useBlend keeps its two blend values in floatValue and floatValue1; another keeps its
// one number, and floatValue1 is 0.
static List<Shared<SaveDataBase>> Shapes(const Map<int, Shared<PartData>>& parts) {
    auto saved = List<Shared<SaveDataBase>>::Empty();
    for (const auto& [id, part] : parts)
        saved.push_back(part->useBlend ? Saved(id, part->blendValue.x, part->blendValue.y)
                                       : Saved(id, part->floatValue));
    return saved;
}

static List<Shared<SaveDataBase>> Texts(const Map<int, std::string>& texts) {
    auto saved = List<Shared<SaveDataBase>>::Empty();
    for (const auto& [id, text] : texts)
        saved.push_back(Saved(id, 0, 0, text));
    return saved;
}

// Colours need a type of their own, as SaveDataBase has no room for a vector. The gender is that
// of the data; Save for an avatar puts the creater's in its place.
Shared<SaveData> CustomManager::ToSave(const RoleCustomData& data) {
    auto save = Create<SaveData>();
    save->bodySave = Shapes(data.bodyList);
    save->faceSave = Shapes(data.faceList);
    save->colorSave = List<Shared<ColorSaveData>>::Empty();
    save->gender = data.gender;
    save->style = data.style;
    save->clothSave = Texts(data.clothList);
    save->clothElementSave = Texts(data.clothElementIdList);
    save->spriteSave = Texts(data.spriteList);
    for (const auto& [id, colour] : data.colorList) {
        auto saved = Create<ColorSaveData>();
        saved->id = id;
        saved->color = colour;
        save->colorSave.push_back(saved);
    }
    save->hairSave = data.hair;
    save->hairExtra = data.hairExtra;
    save->headSave = data.head;
    return save;
}

Shared<SaveData> CustomManager::GetAllSaveData(const CustomRole& role, std::string& elementStr) {
    // Cleared before the test, so that a caller who gets none doesn't find old ids here. Otherwise
    // "12" and "40" become "12,40".
    elementStr.clear();
    if (!role || !role->bodyData)
        return {};
    for (const auto& [slot, element] : role->bodyData->clothElementIdList)
        elementStr += (elementStr.empty() ? "" : ",") + element;
    return ToSave(*role->bodyData);
}

void CustomManager::CopyToKeyborad(const RoleCustomData& data) {
    std::string text;
    // Writes one entry as the id, a colon, the values with commas, and a bar: id 3 with 0.5 and 0
    // at two digits is "3:0.50,0.00|".
    auto add = [&](int id, const std::vector<float>& values, int digits) {
        std::vector<std::string> written;
        for (float value : values)
            written.push_back(engine::ToFixed(value, digits));
        text += Format("{0}:{1}|", id, engine::Join(written, ","));
    };
    auto addTexts = [&](const char* title, const Map<int, std::string>& texts) {
        text += title;
        for (const auto& [id, value] : texts)
            text += Format("{0}:{1}|", id, value);
        text += "\n";
    };
    addTexts("cloth \n", data.clothList);
    addTexts("clothelementid \n", data.clothElementIdList);
    addTexts("sprite \n", data.spriteList);
    text += "color \n";
    // Colours are kept from 0 to 1 and written from 0 to 255 without decimals: 0.2 becomes 51.
    for (const auto& [id, c] : data.colorList)
        add(id, {c.x * 255, c.y * 255, c.z * 255, c.w * 255}, 0);
    text += "\nface blend \n"; // as UserFaceData::face_blendshape has them
    for (const auto& [id, part] : data.faceList) {
        const float x = part->blendValue.x, y = part->blendValue.y;
        // The number of blend names decides how x and y are spread over the shapes. Parts with
        // another number of names are left out.
        switch (part->blendName.size()) {
        case 1: add(id, {x}, 2); break;
        // One slider drives two opposite shapes and rests at 0.5, where both are 0. An x of 0.25
        // gives 0.50,0.00 and an x of 0.8 gives 0.00,0.60.
        case 2: add(id, {std::max(1 - 2 * x, 0.f), std::max(2 * x - 1, 0.f)}, 2); break;
        case 4:
            // Each direction has its shape, in the order y up, y down, x down, x up: x -0.3 with y
            // 0.5 gives 0.50,0.00,0.30,0.00.
            add(id, {std::max(y, 0.f), std::max(-y, 0.f), std::max(-x, 0.f), std::max(x, 0.f)}, 2);
            break;
        default: break;
        }
    }
    text += "\nbody bone \n";
    for (const auto& [id, part] : data.bodyList)
        add(id, {part->floatValue}, 2);
    engine::Device::SetClipboard(text + "\n");
}

void CustomManager::Save(const Callback<>& action, const Callback<Json>& errorcb, bool isCreate) {
    CostomRoleStateManager::Instance()->ForgetSaved();
    // Two saves run side by side, and `action` waits for both. The count is shared because `saved`
    // is copied into each. If one is refused it stays above 0, so `action` isn't called, though
    // the other save may have gone through.
    auto left = std::make_shared<int>(2);
    Callback<> saved = [=] {
        if (--*left > 0)
            return;
        if (!isCreate)
            Toast("Save Complete!");
        action();
    };
    Callback<Json> refused = [=, isTold = std::make_shared<bool>()](const Json& reply) {
        // Both saves may be refused, but the caller is told of the first alone.
        if (!std::exchange(*isTold, true))
            errorcb(reply);
    };
    // May call `saved` before it returns, when no choice is waiting. The count starts at 2, so
    // this can't finish the whole early.
    SaveUserModelInfo(saved, refused);
    Save(testPlayer, saved, refused);
}

void CustomManager::Save(const CustomRole& role, const Callback<>& completeCb,
                         const Callback<Json>& errorcb) {
    if (role && role->bodyData) {
        auto save = ToSave(*role->bodyData);
        save->gender = role->creater->Gender;
        auto saved = [=] {
            // `role` is tested again when the reply comes: if the avatar is gone by then, the
            // editor has been left, and the player in the room is loaded anew.
            if (auto player = PlayerController::GetInstance(); player && !role)
                player->PlayerRoload(); // the user is in a room again, perhaps in the old look
            completeCb();
        };
        Save(*save, role->creater->Gender, Callback<>(saved), errorcb);
    } else {
        // Without an avatar or its data this fails at once, with a reply shaped like one from the
        // server, so callers need one way of handling errors.
        errorcb(Json::Object({{"code", "-1"}, {"message", "存储数据为null"}}));
    }
}

static WebRequestUtility::Mould ToMould(const SaveData& save, int gender) {
    WebRequestUtility::Mould mould;
    // The record goes under the look that is current now, whichever one the data came from.
    mould.mould_id = ElementModule::Instance()->CurMouldId;
    mould.mould_gender = gender;
    for (const auto& element : save.clothElementSave)
        mould.element_ids +=
            (mould.element_ids.empty() ? "" : ",") + std::string(element->strValue);
    Json look = engine::ToJson(save);
    mould.mould_face = look["bodySave"].Write(); // the two are exchanged wherever looks are kept
    mould.mould_body = look["faceSave"].Write();
    // The whole look goes in here under its own names. ChangeLook reads this field back, so the
    // exchange above doesn't reach it.
    mould.mould_wear = look.Write();
    return mould;
}

// Wraps the callback so that a save is reported before the caller hears of it. The id is read when
// the reply comes, not when the request is sent.
static Callback<> Saved(const Callback<>& completeCb) {
    return [=] {
        PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
            "save_model",
            Json::Object({{"mould_id", std::string(ElementModule::Instance()->CurMouldId)}}));
        completeCb();
    };
}

void CustomManager::Save(const SaveData& save, int gender, const Callback<>& completeCb,
                         const Callback<Json>& errorcb) {
    WebRequestUtility::UserMouldSave(ToMould(save, gender), Saved(completeCb), errorcb);
}

void CustomManager::ChangeLook(const std::function<void(SaveData&)>& change,
                               const Callback<>& completeCb, const Callback<Json>& errorcb) {
    // Handed over as a function, not as a finished record: the worn look is read when this is
    // called, and `change` works on that.
    auto changed = [=] {
        const auto& worn = *ElementModule::Instance()->CustomData;
        auto look = CustomRoleCreater::Read(worn.mould_wear);
        // A worn look that can't be read is replaced by an empty one, so `change` is given a
        // SaveData in either case.
        if (!look)
            look = Create<SaveData>();
        change(*look);
        return ToMould(*look, Gender::BodyFor(worn.mould_gender));
    };
    WebRequestUtility::UserMouldChange(changed, Saved(completeCb), errorcb);
}

void CustomManager::CheckGoodsAndSave(const Callback<>& callback, const Callback<>& completeCb,
                                      const Callback<Json>& errorcb) {
    CustomRole role = testPlayer;
    // Without an avatar there is nothing to buy or save, and the caller goes on as if it were
    // done.
    if (!role)
        return completeCb();
    std::vector<std::string> goods; // each may be several pieces
    auto isIn = [](const std::vector<std::string>& goods, const std::string& id) {
        return std::ranges::find(goods, id) != goods.end();
    };
    // Collects what is worn, is in the catalogue, isn't owned and has a goods_id. A jacket and
    // trousers that share goods "7" put "7" in the list once.
    for (const auto& [slot, garment] : role->Get<CombineSkinMesh>()->Wanted())
        if (const auto* piece = ElementModule::Instance()->ClothDic.Get(garment.element);
            piece && (*piece)->haved == 0 && !(*piece)->goods_id.empty() &&
            !isIn(goods, (*piece)->goods_id))
            goods.push_back((*piece)->goods_id);
    // With nothing to buy it saves straight away, and `callback` isn't called.
    if (goods.empty())
        return Save(completeCb, errorcb);
    auto bought = [=, this] {
        // Goes through the whole catalogue and not just what is worn: goods of three pieces are
        // reported three times, once for each piece.
        for (const auto& [id, piece] : ElementModule::Instance()->ClothDic) {
            if (!isIn(goods, piece->goods_id))
                continue;
            PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
                "buy_clothes", Json::Object({{"model_id", std::string(piece->goods_id)},
                                             {"cost_type", piece->element_jb == "0" ? 2 : 1},
                                             {"buy_place", 2}}));
        }
        // Both callbacks wait until the look is saved. If that is refused, errorcb is called
        // instead of them, although the purchase has been made.
        Save(
            [=] {
                callback();
                completeCb();
            },
            errorcb);
    };
    auto refused = [=](const Json& reply) {
        Json list = Json::Array();
        // The goods are passed on as a JSON array together with the code of the refusal. Nothing
        // is saved on this path, and none of the caller's callbacks is called.
        for (const std::string& id : goods)
            list.Append(id);
        PalluSDK::PalluPlatformSDK::GetInstance()->pay_money_notenough(list.Write(), 2,
                                                                       reply["code"].AsText());
    };
    // A friend may have given VIP time. The list then shows the same prices as the question.
    Purse::Refresh();
    Watcher::Dispatch(MessageTypes::Open_CommonBuy_Shop, Any(goods), Callback<>(this, bought),
                      Callback<Json>(this, refused));
}

void CustomManager::SelectUserImage(const std::string& mould_id, int gender,
                                    const Callback<>& action) {
    // Steps back would lead to the last look, and saving would put that in place of this one.
    Callback<> begin{this, [this] {
                         // The editor may have been closed while the look was loading.
                         if (!testPlayer)
                             return;
                         CostomRoleStateManager::Instance()->RemoveAllState();
                         // The new look becomes the first step, so stepping back ends there.
                         CostomRoleStateManager::Instance()->AddState(testPlayer->bodyData);
                         if (auto editor = UICharacterController::GetInstance())
                             editor->haveChange = false;
                     }};
    WebRequestUtility::UserMouldUse(mould_id, gender, {this, [=, this] {
                                                           action();
                                                           // `begin` has to wait for the reload, since before
                                                           // it bodyData may still be that of the last look.
                                                           Reload(testPlayer, begin, true);
                                                       }});
}
