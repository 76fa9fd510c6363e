/*
 * Builds avatars, loads ahead what they need, and changes clothes, face and colours on finished
 * ones. The CreatePlayer overloads differ in where the look comes from: the user's own from
 * ElementModule, fetched if need be, or a wear string; each build ends in a CustomRoleCreater. The
 * overload with a sign also keeps its creater in RoleCreateList, so that it can be stopped.
 * Clothes load asynchronously: CombineSkinMesh gives each wish a number, and a garment is put on
 * only while its number still counts. SelectCustomSuit sends its pieces down the same path.
 */
#include "avatar/CustomManager.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/UserFaceData.h"
#include "avatar/record/WebRequestUtility.h"
#include "config/account/MainAccountData.h"
#include "engine/base/PerWorld.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/Texture.h"
#include "engine/models/LoadModels.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Held.h"
#include "engine/templates/Template.h"
#include "engine/templates/TemplateModels.h"
#include "ugc/cloth/PaintObject.h"
#include "ui/dialogs/SayWhy.h"

#include <algorithm>

DESCRIBE(CustomManager, CSingletion<CustomManager>)

using namespace VantaClient;

// -- Making them ----------------------------------------------------------------------------------------------

void CustomManager::CreatePlayer(const Built& createCompleteCb, const RoleBuild& build,
                                 const Callback<Json>& errorcb) {
    // Reads CustomData when it runs, not when it is made, so after a request it builds from the
    // look that has just been stored.
    auto make = [=, this] {
        const auto& look = *ElementModule::Instance()->CustomData;
        auto built = [=, this, wear = look.mould_wear](const Ref<Node>& avatar) {
            // `wear` is the look this build began with. If another has been set meanwhile, the
            // avatar is dropped and the build starts over, until the look holds still for a whole
            // build. A failed build is handed on at once, or it could repeat for ever.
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
    // Without the id of a saved look there is nothing to request: a plain model of the account's
    // gender has to do.
    if (module->CurMouldId.empty())
        return CreatePlayerModel(engine::ToInt(MainAccountData::Instance()->userBase->gender),
                                 createCompleteCb, build);
    auto known = [=, before = module->CustomData](const Shared<UserMouldCustomData>& look) {
        // Compares the pointers, not the contents: a CustomData that was replaced during the
        // request wins over the reply.
        if (module && module->CustomData == before) // nothing was saved meanwhile
            module->CustomData = look;
        // Runs in either case. A fetched look that can't be read ends in a plain model there, not
        // in a second request.
        make();
    };
    WebRequestUtility::UserMouldData(module->CurMouldId,
                                     Callback<Shared<UserMouldCustomData>>(known), errorcb);
}

void CustomManager::CreatePlayer(int gender, const Built& createCompleteCb,
                                 const std::string& wearData, const RoleBuild& build) {
    // Blank wear means the user's own look here, and `gender` is then ignored. Whoever wants a
    // bare model of a gender calls CreatePlayerModel.
    if (engine::Trim(wearData).empty())
        return CreatePlayer(createCompleteCb, build);
    Create<CustomRoleCreater>()->CreatePlayer(gender, createCompleteCb, wearData, build);
}

void CustomManager::CreatePlayer(const std::string& sign, int gender, const Built& createCompleteCb,
                                 const std::string& wearData, const RoleBuild& build) {
    // One build for each sign: the earlier one is stopped before the new creater takes its place
    // in the list.
    ClearLoadingPlayer(sign);
    auto creater = RoleCreateList[sign] = Create<CustomRoleCreater>();
    creater->sign = sign;
    creater->CreatePlayer(
        gender,
        [=](const Ref<Node>& avatar) {
            auto& waiting = Instance()->RoleCreateList;
            // By now the entry may belong to a later build with the same sign, so it is erased
            // only if it is still this creater. That happens before the callback, which may itself
            // start a build under this sign.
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
    // The list is emptied before the loop, so that nothing StopLoading sets off can change the map
    // while it is walked.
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
                    // The avatar was built hidden and only for what gets loaded on the way, so it
                    // goes at once. A failed build counts as complete too.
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
    // Works from the back: of {A, B, C}, C comes first and A last. The name is copied, as pop_back
    // would leave a reference to it dangling, and the callback below captures the shortened list
    // for the next round.
    const std::string next = templates.back();
    templates.pop_back();
    const auto models = engine::ModelsOfTemplate(next);
    engine::LoadModelsLater(models,
                            {manager, [=] {
                                 if (auto loaded = engine::LoadTemplate(next); !loaded)
                                     Log::Error(loaded.error());
                                 // Only the models of the bodies are held on to. Those of the
                                 // preview template are loaded, but not kept here.
                                 if (next.starts_with("Charactor/"))
                                     for (const std::string& name : models)
                                         if (auto model = engine::FindAsset<engine::Model>(name))
                                             (*bodies)[name] = *model;
                                 Preload(manager, templates);
                             }});
}

void CustomManager::PreloadPlayer(const Callback<>& preloadcomplete) {
    Preload(this, {"Preview/CustomRoleScenePrefab", "Charactor/Man", "Charactor/FE_standard"});
    // Doesn't wait for the models: they go on loading in the background after the caller has been
    // told.
    preloadcomplete();
}

void CustomManager::Reload(const CustomRole& customRole, const Callback<>& cb, bool showload) {
    auto look = CustomRoleCreater::Read(ElementModule::Instance()->CustomData->mould_wear);
    // All three are needed: a role, the creater that made it and a look that can be read.
    // Otherwise there is nothing to reload, and `cb` is called all the same so that the caller
    // goes on.
    if (customRole && customRole->creater && look)
        customRole->creater->Reload(customRole, look, cb, showload);
    else
        cb();
}

void CustomManager::Reload(const Ref<Node>& go, const Callback<bool>& cb) {
    // Inactive nodes are searched too, so an avatar that is hidden at the moment is found.
    auto role = go ? go->GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
    if (role && role->creater)
        role->creater->Reload(role, cb);
    else
        cb(false);
}

// -- Changing one ----------------------------------------------------------------------------------------------

void CustomManager::ChangeClothTex(const Ref<Node>& garment, const std::string& mapping,
                                   const std::string& painting, const Callback<>& cb) {
    // The last step of both ways below: the painting goes on after the mapping texture, and `cb`
    // comes at the end.
    auto paint = [=] {
        if (garment && !painting.empty())
            garment->GetOrAdd<PaintObject>()->Reload(painting);
        cb();
    };
    if (mapping.empty())
        return paint();
    ResourceUtility::GetTextureAsync(mapping, [=](const Ref<engine::Texture>& picture) {
        // The garment may have been destroyed while the picture loaded. That, or a picture that
        // didn't come, skips only the exchange of textures; paint() still runs and with it `cb`.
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
    // An empty name takes off what is in this slot. Nothing has to load, so it is done within the
    // call.
    if (clothname.empty()) {
        worn->ChangeCloth(id, {}, elementid);
        RefreshCustomData(customRole);
        return cb({});
    }
    std::string picture = piece ? std::string(piece->model_mapping) : "";
    std::string mask = piece ? std::string(piece->model_mask) : "";
    std::string painting = piece ? std::string(piece->model_mapping_json) : "";
    // The wish is noted before anything loads, and the refresh after it puts the garment into
    // bodyData at once. Whoever reads that meanwhile sees what was chosen, not what is still worn.
    const int number = worn->Expect(id, clothname, elementid);
    RefreshCustomData(customRole);
    auto putOn = [=](const Ref<Node>& garment, const Ref<engine::Texture>& covered) {
        // Say A is tapped for a slot and gets number 1, then B gets 2. If A arrives last, its
        // number no longer counts: it is destroyed and its callback gets an empty node, while B
        // stays on.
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
        // The texture step before this takes time, and the garment may be gone by the end of it.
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
                    // Withdraws the wish that failed, and the refresh then takes it out of
                    // bodyData, where it was entered before the load.
                    worn->GiveUp(id, number);
                    RefreshCustomData(customRole);
                }
                return cb({});
            }
            garment->SetName(clothname);
            // Stays hidden while its pictures and mask are on their way, but hangs below the
            // avatar already, so that it goes along if the avatar is destroyed.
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
    // Written anew from the wishes of the wardrobe, so garments still on their way are in it and
    // those taken off drop out. A slot without an element id gets an entry in the first list only.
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
    // The role must exist: unlike ChangeBodyClothing, this and ChangeColor don't test it.
    customRole->ChangeFace(type, data, cb, how);
}
void CustomManager::ChangeColor(const CustomRole& customRole, int id, Vector4 color) {
    customRole->ChangeColor(id, color);
}

void CustomManager::SelectCustomSuit(const std::string& mould_id, const Callback<>& cb) {
    CustomRole role = testPlayer;
    auto worn = role ? role->Get<CombineSkinMesh>() : nullptr;
    // The count of wishes so far marks the moment of the tap; the reply uses it to tell older
    // garments from newer ones.
    const int before = worn ? worn->Asked() : 0;
    // Only the address of this int matters. Each choice makes a new one, so a reply whose token is
    // no longer in suit_ belongs to a choice that was overtaken. A non-null suit_ also makes
    // IsDressing true.
    const auto chosen = suit_ = std::make_shared<int>();
    auto refused = [=, this](const Json& reply) {
        // A refusal of an older choice mustn't clear the token of the one that is now waiting.
        if (chosen == suit_)
            suit_ = nullptr;
        SayFailed(reply, "网络不太好，请再试一次");
        if (auto editor = UICharacterController::GetInstance())
            editor->SaveDingzhiComplete(); // no suit is marked then
    };
    WebRequestUtility::UserMouldData(
        mould_id, Callback<Shared<UserMouldCustomData>>([=, this](const auto& suit) {
            if (chosen != suit_) // another one was chosen meanwhile
                return;
            suit_ = nullptr;
            auto look = CustomRoleCreater::Read(suit->mould_wear);
            // If 5 wishes had been made at the tap and a hat came as the 6th while the suit was
            // fetched, the suit's own entry for the hat's slot is erased here.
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
                // Garments and element ids are stored in separate lists and matched by slot id.
                // Without a match the element stays empty; with several the last one counts.
                for (const auto& saved : look->clothElementSave)
                    if (saved->id == cloth->id)
                        element = saved->strValue;
                ChangeBodyClothing(role, cloth->strValue, ClothType(cloth->id), element,
                                   ElementModule::Instance()->FindWorn(cloth->strValue, element),
                                   {}, false);
            }
            // Called once all pieces have been asked for, not once they are on: each loads by
            // itself and has an empty callback.
            cb();
        }),
        refused);
}

bool CustomManager::IsDressing() const {
    // A suit counts from the tap to the reply, a creater while it is loading. Without a testPlayer
    // the answer is false, even if a suit has been asked for.
    return testPlayer && (suit_ || (testPlayer->creater && testPlayer->creater->isLoading));
}

void CustomManager::DeleteCustomSuit(const std::string& mould_id, const Callback<>& cb) {
    WebRequestUtility::UserMouldSuitCustomDelete(mould_id, cb);
}

void CustomManager::NoSpecialModel() {
    // An empty garment clears the slot. This waits for nothing: while the avatar is still being
    // built, the call does nothing.
    if (testPlayer && testPlayer->creater && testPlayer->creater->isComplete())
        testPlayer->Get<CombineSkinMesh>()->ChangeCloth(ClothType::SpecialModel, {}, "");
}
