#include "avatar/CustomManager.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/UserFaceData.h"
#include "avatar/record/WebRequestUtility.h"
#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/base/PerWorld.h"
#include "engine/device/Device.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/Texture.h"
#include "engine/models/LoadModels.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Held.h"
#include "engine/templates/Template.h"
#include "engine/templates/TemplateModels.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "ugc/cloth/PaintObject.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

DESCRIBE(CustomManager, CSingletion<CustomManager>)

using namespace VantaClient;

// -- Making them ----------------------------------------------------------------------------------------------

void CustomManager::CreatePlayer(const Built& createCompleteCb, const RoleBuild& build,
                                 const Callback<Json>& errorcb) {
    auto make = [=, this] {
        const auto& look = *ElementModule::Instance()->CustomData;
        auto built = [=, this, wear = look.mould_wear](const Ref<Node>& avatar) {
            if (!avatar || ElementModule::Instance()->CustomData->mould_wear == wear)
                return CustomRoleCreater::Give(avatar, createCompleteCb);
            Destroy(avatar); // the look has changed while it was built
            CreatePlayer(createCompleteCb, build, errorcb);
        };
        if (CustomRoleCreater::Read(look.mould_wear))
            CreatePlayer(look.mould_gender, Built(built), look.mould_wear, build);
        else
            CreatePlayerModel(look.mould_gender, Built(built), build);
    };
    auto module = ElementModule::Instance();
    if (CustomRoleCreater::Read(module->CustomData->mould_wear))
        return make();
    if (module->CurMouldId.empty())
        return CreatePlayerModel(engine::ToInt(MainAccountData::Instance()->userBase->gender),
                                 createCompleteCb, build);
    auto known = [=, before = module->CustomData](const Shared<UserMouldCustomData>& look) {
        if (module && module->CustomData == before) // nothing was saved meanwhile
            module->CustomData = look;
        make();
    };
    WebRequestUtility::UserMouldData(module->CurMouldId,
                                     Callback<Shared<UserMouldCustomData>>(known), errorcb);
}

void CustomManager::CreatePlayer(int gender, const Built& createCompleteCb,
                                 const std::string& wearData, const RoleBuild& build) {
    if (engine::Trim(wearData).empty())
        return CreatePlayer(createCompleteCb, build);
    Create<CustomRoleCreater>()->CreatePlayer(gender, createCompleteCb, wearData, build);
}

void CustomManager::CreatePlayer(const std::string& sign, int gender, const Built& createCompleteCb,
                                 const std::string& wearData, const RoleBuild& build) {
    ClearLoadingPlayer(sign);
    auto creater = RoleCreateList[sign] = Create<CustomRoleCreater>();
    creater->sign = sign;
    creater->CreatePlayer(
        gender,
        [=](const Ref<Node>& avatar) {
            auto& waiting = Instance()->RoleCreateList;
            if (const auto* last = waiting.Get(sign); last && *last == creater)
                waiting.erase(sign);
            CustomRoleCreater::Give(avatar, createCompleteCb);
        },
        wearData, build);
}

void CustomManager::CreatePlayerModel(int gender, const Built& createCompleteCb,
                                      const RoleBuild& build) {
    Create<CustomRoleCreater>()->CreatePlayer(gender, createCompleteCb, "", build);
}

void CustomManager::ClearLoadingPlayer(const std::string& sign) {
    if (auto* creater = RoleCreateList.Get(sign))
        (*creater)->StopLoading();
    RoleCreateList.erase(sign);
}
void CustomManager::ClearAllLoadingPlayer() {
    for (const auto& [sign, creater] : std::exchange(RoleCreateList, {}))
        creater->StopLoading();
}

void CustomManager::PreloadPlayer(const std::string& mouldid, const Callback<>& preloadcomplete) {
    RoleBuild build;
    build.showOnCreate = false;
    WebRequestUtility::UserMouldData(
        mouldid, Callback<Shared<UserMouldCustomData>>([=, this](const auto& look) {
            CreatePlayer(
                look->mould_gender,
                [=](const Ref<Node>& avatar) {
                    if (avatar)
                        Destroy(avatar);
                    preloadcomplete();
                },
                look->mould_wear, build);
        }));
}

// They outlast the scenes, as there are people of each kind in nearly every room.
static engine::PerWorld<Map<std::string, engine::Held<engine::Model>>> bodies;

// One after the other, or their models would come in the same frame.
static void Preload(const Ref<CustomManager>& manager, std::vector<std::string> templates) {
    if (templates.empty())
        return;
    const std::string next = templates.back();
    templates.pop_back();
    const auto models = engine::ModelsOfTemplate(next);
    engine::LoadModelsLater(models,
                            {manager, [=] {
                                 if (auto loaded = engine::LoadTemplate(next); !loaded)
                                     Log::Error(loaded.error());
                                 if (next.starts_with("Charactor/"))
                                     for (const std::string& name : models)
                                         if (auto model = engine::FindAsset<engine::Model>(name))
                                             (*bodies)[name] = *model;
                                 Preload(manager, templates);
                             }});
}

void CustomManager::PreloadPlayer(const Callback<>& preloadcomplete) {
    Preload(this, {"Preview/CustomRoleScenePrefab", "Charactor/Man", "Charactor/FE_standard"});
    preloadcomplete();
}

void CustomManager::Reload(const CustomRole& customRole, const Callback<>& cb, bool showload) {
    auto look = CustomRoleCreater::Read(ElementModule::Instance()->CustomData->mould_wear);
    if (customRole && customRole->creater && look)
        customRole->creater->Reload(customRole, look, cb, showload);
    else
        cb();
}

void CustomManager::Reload(const Ref<Node>& go, const Callback<bool>& cb) {
    auto role = go ? go->GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
    if (role && role->creater)
        role->creater->Reload(role, cb);
    else
        cb(false);
}

// -- Changing one ----------------------------------------------------------------------------------------------

void CustomManager::ChangeClothTex(const Ref<Node>& garment, const std::string& mapping,
                                   const std::string& painting, const Callback<>& cb) {
    auto paint = [=] {
        if (garment && !painting.empty())
            garment->GetOrAdd<PaintObject>()->Reload(painting);
        cb();
    };
    if (mapping.empty())
        return paint();
    ResourceUtility::GetTextureAsync(mapping, [=](const Ref<engine::Texture>& picture) {
        if (garment && picture)
            for (const auto& renderer :
                 garment->GetAllBelow<engine::SkinnedMeshRenderer>(Inactive::Include))
                if (auto material = renderer->OwnMaterial())
                    for (const char* name : {"_BaseMap", "_EmissionMap"})
                        material->SetTexture(name, picture);
        paint();
    });
}

void CustomManager::ChangeBodyClothing(const CustomRole& customRole, const std::string& clothname,
                                       ClothType id, const std::string& elementid,
                                       const Cloth& piece, const Callback<Ref<Node>>& cb,
                                       bool showload) {
    auto worn = customRole ? customRole->Get<CombineSkinMesh>() : nullptr;
    if (!worn) // it is a whole model, without a wardrobe
        return cb({});
    if (clothname.empty()) {
        worn->ChangeCloth(id, {}, elementid);
        RefreshCustomData(customRole);
        return cb({});
    }
    std::string picture = piece ? std::string(piece->model_mapping) : "";
    std::string mask = piece ? std::string(piece->model_mask) : "";
    std::string painting = piece ? std::string(piece->model_mapping_json) : "";
    const int number = worn->Expect(id, clothname, elementid);
    RefreshCustomData(customRole);
    auto putOn = [=](const Ref<Node>& garment, const Ref<engine::Texture>& covered) {
        if (!worn->IsExpected(id, number)) {
            Destroy(garment);
            return cb({});
        }
        worn->ChangeCloth(id, garment, elementid);
        worn->ChangeBodyMask(id, covered);
        RefreshCustomData(customRole);
        cb(garment);
    };
    auto fetchMask = [=](const Ref<Node>& garment) {
        if (!garment)
            return cb({});
        if (mask.empty())
            return putOn(garment, nullptr);
        ResourceUtility::GetMaskTextureAsync(mask, [=](const Ref<engine::Texture>& covered) {
            if (worn && garment)
                putOn(garment, covered);
            else if (garment)
                Destroy(garment);
        });
    };
    ResourceUtility::GetCloth(
        clothname,
        [=](const std::string&, const Ref<Node>& garment) {
            if (!garment || !worn) {
                if (garment)
                    Destroy(garment);
                if (worn) {
                    worn->GiveUp(id, number);
                    RefreshCustomData(customRole);
                }
                return cb({});
            }
            garment->SetName(clothname);
            garment->SetActive(false);
            garment->SetParent(&worn->ThisNode());
            garment->SetLocalPosition({});
            garment->SetLocalRotation({});
            ChangeClothTex(garment, picture, painting, [=] { fetchMask(garment); });
        },
        id == ClothType::SpecialModel, showload);
}

void CustomManager::RefreshCustomData(const CustomRole& role) {
    if (!role || !role->bodyData)
        return;
    auto worn = role->Get<CombineSkinMesh>();
    role->bodyData->clothList.clear();
    role->bodyData->clothElementIdList.clear();
    for (const auto& [slot, garment] : worn->Wanted()) {
        role->bodyData->clothList[int(slot)] = garment.model;
        if (!garment.element.empty())
            role->bodyData->clothElementIdList[int(slot)] = garment.element;
    }
}

void CustomManager::ChangeFace(const CustomRole& customRole, FaceType type,
                               const Shared<UserFaceData>& data, const Callback<>& cb,
                               const FaceChange& how) {
    customRole->ChangeFace(type, data, cb, how);
}
void CustomManager::ChangeColor(const CustomRole& customRole, int id, Vector4 color) {
    customRole->ChangeColor(id, color);
}

void CustomManager::SelectCustomSuit(const std::string& mould_id, const Callback<>& cb) {
    CustomRole role = testPlayer;
    auto worn = role ? role->Get<CombineSkinMesh>() : nullptr;
    const int number = ++suitAsked_, before = worn ? worn->Asked() : 0;
    isSuitComing_ = true;
    auto refused = [=, this](const Json& reply) {
        if (number == suitAsked_)
            isSuitComing_ = false;
        if (!reply.IsNull()) // without an answer the user was told already
            Toast("网络不太好，请再试一次");
        if (auto editor = UICharacterController::GetInstance())
            editor->SaveDingzhiComplete(); // no suit is marked then
    };
    WebRequestUtility::UserMouldData(
        mould_id, Callback<Shared<UserMouldCustomData>>([=, this](const auto& suit) {
            if (number != suitAsked_) // another one was chosen meanwhile
                return;
            isSuitComing_ = false;
            auto look = CustomRoleCreater::Read(suit->mould_wear);
            if (look && worn) // what was tapped since the suit stays on
                std::erase_if(look->clothSave, [&](const auto& cloth) {
                    return worn->IsTakenSince(ClothType(cloth->id), before);
                });
            if (look) // a whole model last: any other garment would take it off
                std::ranges::partition(look->clothSave, [](const auto& cloth) {
                    return ClothType(cloth->id) != ClothType::SpecialModel;
                });
            for (std::size_t i = 0; look && role && i < look->clothSave.size(); ++i) {
                const auto& cloth = look->clothSave[i];
                std::string element;
                for (const auto& saved : look->clothElementSave)
                    if (saved->id == cloth->id)
                        element = saved->strValue;
                ChangeBodyClothing(role, cloth->strValue, ClothType(cloth->id), element,
                                   ElementModule::Instance()->FindWorn(cloth->strValue, element),
                                   {}, false);
            }
            cb();
        }),
        refused);
}

bool CustomManager::IsDressing() const {
    return testPlayer && (isSuitComing_ || (testPlayer->creater && testPlayer->creater->isLoading));
}

void CustomManager::DeleteCustomSuit(const std::string& mould_id, const Callback<>& cb) {
    WebRequestUtility::UserMouldSuitCustomDelete(mould_id, cb);
}

void CustomManager::NoSpecialModel() {
    if (testPlayer && testPlayer->creater && testPlayer->creater->isComplete)
        testPlayer->Get<CombineSkinMesh>()->ChangeCloth(ClothType::SpecialModel, {}, "");
}

// -- Saving it ---------------------------------------------------------------------------------------------------

static Shared<SaveDataBase> Saved(int id, float value, float second = 0,
                                  const std::string& text = "") {
    auto saved = Create<SaveDataBase>();
    saved->id = id;
    saved->floatValue = value;
    saved->floatValue1 = second;
    saved->strValue = text;
    return saved;
}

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
    elementStr.clear();
    if (!role || !role->bodyData)
        return {};
    for (const auto& [slot, element] : role->bodyData->clothElementIdList)
        elementStr += (elementStr.empty() ? "" : ",") + element;
    return ToSave(*role->bodyData);
}

void CustomManager::CopyToKeyborad(const RoleCustomData& data) {
    std::string text;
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
    for (const auto& [id, c] : data.colorList)
        add(id, {c.x * 255, c.y * 255, c.z * 255, c.w * 255}, 0);
    text += "\nface blend \n"; // as UserFaceData::face_blendshape has them
    for (const auto& [id, part] : data.faceList) {
        const float x = part->blendValue.x, y = part->blendValue.y;
        switch (part->blendName.size()) {
        case 1: add(id, {x}, 2); break;
        case 2: add(id, {std::max(1 - 2 * x, 0.f), std::max(2 * x - 1, 0.f)}, 2); break;
        case 4:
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
    auto left = std::make_shared<int>(2);
    Callback<> saved = [=] {
        if (--*left > 0)
            return;
        if (!isCreate)
            Toast("Save Complete!");
        action();
    };
    Callback<Json> refused = [=, isTold = std::make_shared<bool>()](const Json& reply) {
        if (!std::exchange(*isTold, true))
            errorcb(reply);
    };
    SaveUserModelInfo(saved, refused);
    Save(testPlayer, saved, refused);
}

void CustomManager::Save(const CustomRole& role, const Callback<>& completeCb,
                         const Callback<Json>& errorcb) {
    if (role && role->bodyData) {
        auto save = ToSave(*role->bodyData);
        save->gender = role->creater->Gender;
        auto saved = [=] {
            if (auto player = PlayerController::GetInstance(); player && !role)
                player->PlayerRoload(); // the user is in a room again, perhaps in the old look
            completeCb();
        };
        Save(*save, role->creater->Gender, Callback<>(saved), errorcb);
    } else {
        errorcb(Json::Object({{"code", "-1"}, {"message", "存储数据为null"}}));
    }
}

static WebRequestUtility::Mould ToMould(const SaveData& save, int gender) {
    WebRequestUtility::Mould mould;
    mould.mould_id = ElementModule::Instance()->CurMouldId;
    mould.mould_gender = gender;
    for (const auto& element : save.clothElementSave)
        mould.element_ids +=
            (mould.element_ids.empty() ? "" : ",") + std::string(element->strValue);
    Json look = engine::ToJson(save);
    mould.mould_face = look["bodySave"].Write(); // the two are exchanged wherever looks are kept
    mould.mould_body = look["faceSave"].Write();
    mould.mould_wear = look.Write();
    return mould;
}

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
    auto changed = [=] {
        const auto& worn = *ElementModule::Instance()->CustomData;
        auto look = CustomRoleCreater::Read(worn.mould_wear);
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
    if (!role)
        return completeCb();
    std::vector<std::string> goods; // each may be several pieces
    auto isIn = [](const std::vector<std::string>& goods, const std::string& id) {
        return std::ranges::find(goods, id) != goods.end();
    };
    for (const auto& [slot, garment] : role->Get<CombineSkinMesh>()->Wanted())
        if (const auto* piece = ElementModule::Instance()->ClothDic.Get(garment.element);
            piece && (*piece)->haved == 0 && !(*piece)->goods_id.empty() &&
            !isIn(goods, (*piece)->goods_id))
            goods.push_back((*piece)->goods_id);
    if (goods.empty())
        return Save(completeCb, errorcb);
    auto bought = [=, this] {
        for (const auto& [id, piece] : ElementModule::Instance()->ClothDic) {
            if (!isIn(goods, piece->goods_id))
                continue;
            PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
                "buy_clothes",
                Json::Object({{"model_id", std::string(piece->goods_id)},
                              {"cost_type", std::string(piece->element_jb) == "0" ? 2 : 1},
                              {"buy_place", 2}}));
        }
        Save(
            [=] {
                callback();
                completeCb();
            },
            errorcb);
    };
    auto refused = [=](const Json& reply) {
        Json list = Json::Array();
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
                         if (!testPlayer)
                             return;
                         CostomRoleStateManager::Instance()->RemoveAllState();
                         CostomRoleStateManager::Instance()->AddState(testPlayer->bodyData);
                         if (auto editor = UICharacterController::GetInstance())
                             editor->haveChange = false;
                     }};
    WebRequestUtility::UserMouldUse(mould_id, gender, {this, [=, this] {
                                                           action();
                                                           Reload(testPlayer, begin, true);
                                                       }});
}
