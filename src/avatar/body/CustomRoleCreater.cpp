/*
 * Makes an avatar from a saved look and later puts other looks on it. CreatePlayer loads a special
 * model or the plain body of the gender, OnModel hangs it under a fresh root, and Reload then
 * shapes it, loads what the look needs and lets PutOn dress it; CreateComplete does the finishing.
 * Nearly all of this runs in callbacks that may come late or out of order. So run_ numbers the
 * reloads and only the newest may change the body, while waiting_ gathers the callbacks of all of
 * them until that one is dressed. isLoading and loadingGo let StopLoading call off a body that is
 * still being made.
 */
#include "avatar/body/CustomRoleCreater.h"

#include "assets/cache/ResourceUtility.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "avatar/CustomManager.h"
#include "avatar/PreloadRoleModel.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/ClickBodyEvent.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/animation/ContactShadow.h"
#include "engine/animation/SpringBones.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Tween.h"
#include "ui/stack/UILoading.h"

#include <set>

namespace VantaClient {

using engine::DetailLevels, engine::SkinnedMeshRenderer;

DESCRIBE(CustomRoleCreater, Record)

// Each slot once, with a name that can be one.
template <class Slot>
static void Tidy(List<Shared<SaveDataBase>>& parts) {
    std::set<int> filled;
    std::vector<Shared<SaveDataBase>> tidy;
    for (const auto& part : parts) {
        // An id outside the slot's enum has no name, so it goes here, before anything casts it to
        // a slot.
        if (!part || EnumName(Slot(part->id)).empty())
            continue;
        // Copies of a garment's node were saved with a mark on their names.
        part->strValue = engine::Replace(part->strValue, "(Clone)", "");
        // The name is tested first, so a part with a bad one doesn't take up its slot: of three
        // parts with id 3, the first bad and two good, the second stays.
        if (IsAssetName(part->strValue) && filled.insert(part->id).second)
            tidy.push_back(part);
    }
    parts = tidy;
}

// Gives a look whose slots, asset names and colours later steps can use without testing them
// again, or null when the text is too long, isn't JSON or holds no look.
Shared<SaveData> CustomRoleCreater::Read(const std::string& wearData) {
    // 1 << 20 is 1,048,576 bytes; a longer text isn't even parsed.
    constexpr std::size_t longest = 1 << 20; // a real one has some thousand signs
    auto json = wearData.size() <= longest ? Json::Parse(wearData) : engine::Failure("");
    auto look = json ? engine::FromJson<SaveData>(*json) : nullptr;
    if (!look)
        return nullptr;
    look->gender = Gender::BodyFor(look->gender);
    auto isNone = [](const auto& part) { return !part; };
    // Lists from JSON can hold empty entries, and Reload and ElementOf read part->id without a
    // test.
    for (auto* parts : {&look->bodySave, &look->faceSave, &look->clothElementSave})
        std::erase_if(*parts, isNone);
    std::erase_if(look->colorSave, isNone);
    // Each channel is held to 0 to 1: 1.7 becomes 1, and -0.2 becomes 0.
    for (const auto& saved : look->colorSave) // a brighter one would blind everybody
        for (float Vector4::* part : {&Vector4::x, &Vector4::y, &Vector4::z, &Vector4::w})
            saved->color.*part = std::clamp(saved->color.*part, 0.f, 1.f);
    Tidy<ClothType>(look->clothSave);
    Tidy<FaceType>(look->spriteSave);
    // An emptied name isn't an error later on: PutOn takes it as no hair or no head and takes off
    // what is there.
    for (Text* part : {&look->hairSave, &look->headSave})
        if (!IsAssetName(*part))
            *part = "";
    return look;
}

// -- Making one ------------------------------------------------------------------------------------------------

void CustomRoleCreater::CreatePlayer(int gender, const Callback<Ref<Node>>& createCompleteCb,
                                     const std::string& wearData, const RoleBuild& build) {
    Gender = Gender::BodyFor(gender);
    mWearData = wearData;
    build_ = build;
    // OnModel throws away a model that arrives while this is false, so it is set before the first
    // load starts.
    isLoading = true;
    auto look = wearData.empty() ? nullptr : Read(wearData);
    // FindPiece looks through these before it asks ElementModule.
    if (look)
        look->pieces = build.pieces;
    // A special model stands for the whole figure, so it goes to OnModel without a look and isn't
    // dressed. With either build flag the plain body is loaded instead, and PutOn puts the special
    // model on it like a garment.
    if (look && !build.createNormalModel && !build.forceShowNormalModel)
        for (const auto& cloth : look->clothSave)
            if (ClothType(cloth->id) == ClothType::SpecialModel)
                return ABLoaderManager::GetInstance()->LoadLocalResource(
                    "sub2",
                    "Assets/Artist/Charactor/SpecialCloth/" + std::string(cloth->strValue) +
                        ".prefab",
                    {this, [=, this](const Ref<Object>& model) {
                         // When the special model can't be had, the plain body with the whole look
                         // takes its place.
                         isSpecial = bool(model);
                         if (isSpecial)
                             OnModel(model.As<Node>(), createCompleteCb, nullptr);
                         else
                             LoadBody(createCompleteCb, look);
                     }});
    LoadBody(createCompleteCb, look);
}

void CustomRoleCreater::LoadBody(const Callback<Ref<Node>>& createCompleteCb,
                                 const Shared<SaveData>& look) {
    auto spinner = build_.showload ? UILoading::Instance() : nullptr;
    if (spinner)
        spinner->Show();
    ABLoaderManager::GetInstance()->LoadLocalResource(
        "sub1",
        Gender == Gender::Man ? "Assets/Artist/Charactor/Man.prefab"
                              : "Assets/Artist/Charactor/FE_standard.prefab",
        {this, [=, this](const Ref<Object>& model) {
             // Hidden before OnModel goes on, because Reload shows and hides the spinner itself
             // while the clothes load.
             if (spinner)
                 spinner->Hide();
             OnModel(model.As<Node>(), createCompleteCb, look);
         }});
}

void CustomRoleCreater::OnModel(const Ref<Node>& model, const Callback<Ref<Node>>& done,
                                const Shared<SaveData>& look) {
    if (!isLoading) { // stopped meanwhile
        // Nobody else holds this model yet, so it would stay in the scene. The callback isn't
        // called for a stopped load.
        if (model)
            Destroy(model);
        return;
    }
    // A failed load is reported with an empty node, and isLoading is cleared first so that the
    // callback finds this ready for another try.
    if (!model) {
        isLoading = false;
        return done({});
    }
    // The counter goes up with each avatar, so two of the same gender still get different names.
    auto root = Create<Node>(Format("{0}:{1}", Gender, CustomManager::CreateId++));
    model->SetParent(root);
    model->SetLocalPosition({});
    model->SetLocalRotation({});
    model->Add<engine::ContactShadow>()->groundLayers = // not other people
        engine::Physics::RayLayers & ~engine::Layers::Mask({"player", "AIPlayer"});
    auto role = model->Get<CustomRoleController>();
    if (role) {
        // The body holds a shared reference, so this lives at least as long as the body may need
        // another look.
        role->creater = Shared<CustomRoleCreater>(this);
        BodyShaping::InitBodyData(*role);
    }
    // Without a controller nothing can be dressed, and without a look (a special model, or wear
    // data that is empty or unreadable) the body is finished as it was loaded. Both are handed
    // over at once.
    if (!role || !look) {
        isLoading = false;
        if (role)
            CreateComplete(role);
        return Deliver(root, done);
    }
    // From here until the look is on, StopLoading destroys this root.
    loadingGo = root;
    // In a room somebody stands there at once, before the clothes have come.
    auto placeholder = build_.clotheffect ? nullptr : model->Get<PreloadRoleModel>();
    if (placeholder) {
        // The caller gets the root here, still undressed, so the callback below only takes the
        // placeholder away and doesn't deliver a second time.
        placeholder->ShowPreloadRole(true);
        Deliver(root, done);
    } else {
        // Kept out of sight while undressed; Deliver sets it to what showOnCreate says.
        root->SetActive(false);
    }
    Reload(role, look,
           {this,
            [=, this] {
                // Cleared before the handover: from now on the root is the caller's, and a later
                // StopLoading must leave it alone.
                loadingGo = nullptr;
                if (build_.forceShowNormalModel)
                    role->Get<CombineSkinMesh>()->ShowSpecialCloth(false);
                if (placeholder)
                    placeholder->ShowPreloadRole(false);
                else
                    Deliver(root, done);
            }},
           build_.showload);
}

void CustomRoleCreater::Deliver(const Ref<Node>& root, const Callback<Ref<Node>>& done) const {
    root->SetActive(build_.showOnCreate);
    // The root may have been switched off one line above, so inactive nodes are searched too.
    if (auto role = root->GetBelow<CustomRoleController>(Inactive::Include)) {
        // Done once by hand, since the controller no longer does it each frame after it is
        // disabled.
        role->UpdatePos();
        role->SetEnabled(false); // it would pull down the feet in every jump
    }
    Give(root, done);
}

// Hands the avatar over if somebody still listens; otherwise it is destroyed, as nobody would own
// it. An empty one is passed on in either case, because that is how a failure is told.
void CustomRoleCreater::Give(const Ref<Node>& avatar, const Callback<Ref<Node>>& done) {
    if (!avatar || done.IsAlive())
        return done(avatar);
    Destroy(avatar);
}

void CustomRoleCreater::StopLoading() {
    // Makes isLast false for every reload under way, so clothes that still arrive are ignored. The
    // waiting callbacks are dropped without being called.
    ++run_;
    waiting_.Clear();
    isLoading = false;
    if (loadingGo)
        Destroy(loadingGo);
    loadingGo = nullptr;
}

// -- Putting a look on -------------------------------------------------------------------------------------------

void CustomRoleCreater::Reload(const Ref<CustomRoleController>& customRole,
                               const Shared<SaveData>& data, const Callback<>& cb, bool showLoad) {
    // If run 5 is still loading when run 6 starts, run 5 puts nothing on when its clothes come,
    // and its callback is called once run 6 is dressed.
    int run = ++run_;
    isLoading = true;
    waiting_.Add(cb);
    // Shapes change at once, without waiting for the clothes. The reset comes first, or a shape
    // that the new look doesn't mention would stay from the old one.
    customRole->KeepFeet([&] {
        BodyShaping::Reset(*customRole);
        for (const auto& part : data->bodySave)
            BodyShaping::UpdateBody(*customRole, ECustomStyple::Body, part->id, part->floatValue, 0,
                                    true);
        for (const auto& part : data->faceSave)
            BodyShaping::UpdateBody(*customRole, ECustomStyple::NieLian, part->id, part->floatValue,
                                    part->floatValue1, true);
    });
    auto isLast = [=, this] {
        if (!customRole) // a callback that waits may hold this, which would then never end
            waiting_.Clear();
        return run == run_ && customRole;
    };
    auto dressed = [=, this] { // called again for what came late
        if (!isLast())
            return;
        isLoading = false;
        CreateComplete(customRole);
        // The list is emptied before its callbacks run: one that starts another Reload adds to a
        // fresh list, and a second call of this finds nobody to call twice.
        std::exchange(waiting_, {})();
    };
    auto spinner = showLoad ? UILoading::Instance() : nullptr;
    if (spinner)
        spinner->Show();
    // Runs either when everything is loaded or when patience ends, whichever is first, and gives
    // true only that one time. The flag is shared because both callers hold their own copy of this
    // lambda.
    auto begin = [=, this, hasBegun = std::make_shared<bool>()] {
        if (std::exchange(*hasBegun, true))
            return false;
        if (spinner)
            spinner->Hide();
        if (isLast())
            PutOn(customRole, data, {this, dressed});
        return true;
    };
    // Clothes change in one moment, so all of them are loaded first; but nobody waits long for a slow one.
    constexpr float patience = 4;
    // When time runs out, the callers are told right after PutOn has started, though slow parts
    // are still missing; PutOn calls dressed again when they have come. `self` keeps this alive
    // until the timer fires.
    engine::CallLater(DownLoadController::GetInstance(), patience,
                      [=, self = Shared<CustomRoleCreater>(this)] {
                          if (begin())
                              dressed();
                      });
    LoadRes(*data, [=, self = Shared<CustomRoleCreater>(this)] { begin(); });
}

static std::string ElementOf(const SaveData& data, int slot) {
    // Read doesn't tidy these, so a slot may be there twice; the first one counts. An empty text
    // means that the garment has no element.
    for (const auto& element : data.clothElementSave)
        if (element->id == slot)
            return element->strValue;
    return "";
}

static Shared<UserClothElementData> FindPiece(const SaveData& data, const std::string& model,
                                              const std::string& element) {
    // Pieces from the build didn't go through Read, so their names are tested here. An empty one
    // is fine: there is no picture or mask to load.
    auto isFine = [](const std::string& name) { return name.empty() || IsAssetName(name); };
    for (const auto& piece : data.pieces)
        if (piece->element_id == element && piece->model_prefab == model &&
            isFine(piece->model_mapping) && isFine(piece->model_mask))
            return piece;
    return ElementModule::Instance()->FindWorn(model, element);
}

// Loads ahead and tells only when all have answered. The results themselves are ignored, since
// PutOn asks for the same names again.
void CustomRoleCreater::LoadRes(const SaveData& data, const Callback<>& done) {
    std::vector<std::string> models{data.hairSave, data.headSave}, pictures, masks;
    for (const auto& cloth : data.clothSave) {
        if (ClothType(cloth->id) != ClothType::SpecialModel)
            models.push_back(cloth->strValue);
        if (auto piece = FindPiece(data, cloth->strValue, ElementOf(data, cloth->id))) {
            pictures.push_back(piece->model_mapping);
            masks.push_back(piece->model_mask);
        }
    }
    for (const auto& sprite : data.spriteSave)
        pictures.push_back(sprite->strValue);
    // Must come before the counting below, which takes one answer for each name that is left.
    for (auto* names : {&models, &pictures, &masks})
        std::erase(*names, "");

    // The extra one is taken off by the last call in this method, so `done` can't run while loads
    // are still being started, and does run when there is nothing to load. Three models, two
    // pictures and one mask make 7: six answers and that call.
    auto left = std::make_shared<std::size_t>(models.size() + pictures.size() + masks.size() + 1);
    Callback<std::string> one = [=](const std::string&) {
        if (--*left == 0)
            done();
    };
    for (const std::string& model : models)
        ResourceUtility::LoadCloth(model, one);
    for (const std::string& picture : pictures)
        ResourceUtility::LoadTexture(picture, one);
    for (const std::string& mask : masks)
        ResourceUtility::GetMaskTextureAsync(mask, [=](const Ref<engine::Texture>&) { one(mask); });
    one("");
}

void CustomRoleCreater::PutOn(const Ref<CustomRoleController>& customRole,
                              const Shared<SaveData>& data, const Callback<>& done) {
    // Counts as LoadRes does: it starts at 1, each request adds one before it is made, and the
    // last line takes the first one off.
    auto left = std::make_shared<int>(1);
    Callback<> one = {this, [=] {
                          if (--*left == 0)
                              done();
                      }};
    auto manager = CustomManager::Instance();
    std::map<int, std::string> clothes;
    for (const auto& cloth : data->clothSave)
        clothes[cloth->id] = cloth->strValue;
    if (auto worn = customRole->Get<CombineSkinMesh>()) {
        // Collected first and taken off afterwards, so that no loop runs over a map while garments
        // are being removed. Without those still on their way, a garment of the former look could
        // arrive after the new ones.
        std::set<ClothType> slots; // also of what is still on its way
        for (const auto& [slot, garment] : worn->EquipClothDic)
            slots.insert(slot);
        for (const auto& [slot, garment] : worn->Wanted())
            slots.insert(slot);
        for (ClothType slot : slots)
            if (!clothes.contains(int(slot)))
                manager->ChangeBodyClothing(customRole, "", slot, "", {}, {}, false);
    }
    // Before the new clothes, colours and pictures, or it would undo them.
    customRole->ResetColours();
    auto wear = [&](int slot, const std::string& model) {
        ++*left;
        std::string element = ElementOf(*data, slot);
        manager->ChangeBodyClothing(customRole, model, ClothType(slot), element,
                                    FindPiece(*data, model, element),
                                    {this, [=](const Ref<Node>&) { one(); }}, false);
    };
    // Taken out of the map, so the loop below doesn't wear it too; the handle is empty when there
    // is none.
    auto whole = clothes.extract(int(ClothType::SpecialModel)); // last, or others take it off
    for (const auto& [slot, model] : clothes)
        wear(slot, model);
    if (whole)
        wear(whole.key(), whole.mapped());
    // Only all four zeros count as undyed: (0, 0, 0, 0) is skipped, but black with a last part of
    // 1 is put on.
    for (const auto& saved : data->colorSave) // a slot that was never dyed is saved as well
        if (saved->color != Vector4())
            customRole->ChangeColor(saved->id, saved->color);
    auto put = [&](FaceType part, const std::string& model, const std::string& extra) {
        if (model.empty())
            return customRole->TakeOff(part);
        ++*left;
        customRole->ChangePrefab(int(part), model, extra, {this, [=](const Ref<Node>&) { one(); }},
                                 false);
    };
    put(FaceType::Hair, data->hairSave, data->hairExtra);
    put(FaceType::Head, data->headSave, "");
    for (const auto& sprite : data->spriteSave)
        if (!sprite->strValue.empty()) {
            ++*left;
            // Noted at once, whether or not the picture has come.
            customRole->bodyData->spriteList[sprite->id] = sprite->strValue;
            customRole->ChangeSprite(sprite->id, sprite->strValue,
                                     {this, [=](const std::string&, const Ref<Node>&) { one(); }},
                                     false);
        }
    one();
}

// Puts on the look of a mould that is fetched by its id. `cb` is also called when nothing could be
// changed: no id, no body, or a look that can't be read. A failed request goes to `errorcb`
// instead.
void CustomRoleCreater::Reload(const std::string& mould_id, const Ref<Node>& go,
                               const Callback<>& cb, bool showload, const Callback<Json>& errorcb) {
    auto role = go ? go->GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
    if (mould_id.empty() || !role)
        return cb();
    auto wear = [=, this](const Shared<UserMouldCustomData>& mould) {
        auto look = Read(mould->mould_wear);
        // The body is tested again, as it may have gone while the request was under way.
        if (look && role)
            Reload(role, look, cb, showload);
        else
            cb();
    };
    WebRequestUtility::UserMouldData(mould_id, Callback<Shared<UserMouldCustomData>>(this, wear),
                                     errorcb);
}

void CustomRoleCreater::Reload(const Ref<CustomRoleController>& customRole,
                               const Shared<RoleCustomData>& data) {
    Reload(customRole, CustomManager::ToSave(*data), {}, false);
}

// Goes back to the look that CreatePlayer was given, whatever was put on since. `cb` gets false if
// that can't be read, and true once the body is dressed.
void CustomRoleCreater::Reload(const Ref<CustomRoleController>& customRole,
                               const Callback<bool>& cb) {
    auto look = Read(mWearData);
    if (!look) {
        Log::Warning("没用角色穿戴数据");
        return cb(false);
    }
    Reload(customRole, look, {this, [=] { cb(true); }}, true);
}

void CustomRoleCreater::ReloadSelf(const Ref<CustomRoleController>& customRole,
                                   const Callback<bool>& cb) {
    // Takes the body's present data, not mWearData, so changes made since the creation stay.
    Reload(customRole, CustomManager::ToSave(*customRole->bodyData), {this, [=] { cb(true); }},
           true);
}

// -- Finishing ---------------------------------------------------------------------------------------------------

void CustomRoleCreater::CreateComplete(const Ref<CustomRoleController>& customRole) {
    // Can run more than once for one body, such as after patience ended and again when the slow
    // parts came. Each run goes through the whole avatar, because new garments bring springs and
    // colliders of their own.
    Node& avatar = customRole->ThisNode();
    for (const auto& springs : avatar.GetAllBelow<engine::SpringBones>(Inactive::Include))
        springs->SetEnabled(build_.clotheffect);
    for (const auto& collider : avatar.GetAllBelow<engine::Collider>(Inactive::Include))
        if (!collider->Get<ClickBodyEvent>())
            collider->SetEnabled(false); // whoever carries the avatar has one
    if (auto worn = customRole->Get<CombineSkinMesh>())
        worn->ShowHair(build_.combine);
    const auto face = ExpressionManager::Instance();
    customRole->sleeps ? face->CloseEyes(&avatar) : face->Blink(&avatar);
    if (build_.combine)
        ShowFar(customRole);
    else
        for (const auto& levels : avatar.GetAllBelow<DetailLevels>(Inactive::Include))
            levels->Force(0);
}

// In a crowd most are small: then one mesh stands for the whole body.
void CustomRoleCreater::ShowFar(const Ref<CustomRoleController>& customRole) {
    Node& avatar = customRole->ThisNode();
    auto worn = customRole->Get<CombineSkinMesh>();
    // Without a first far body no levels are set up, and the avatar keeps its near look at every
    // distance.
    if (!worn || !worn->FarBody(1))
        return;
    std::vector<Ref<engine::Renderer>> clothes;
    for (const auto& part : worn->Worn())
        for (const auto& renderer : part->GetAllBelow<engine::Renderer>(Inactive::Include))
            clothes.push_back(renderer);

    auto levels = avatar.GetOrAdd<DetailLevels>();
    levels->SetEnabled(false); // switched off, it shows again what it had hidden
    // A body that is dressed again keeps this component, and its old levels still name the former
    // clothes.
    levels->levels.clear();
    auto add = [&](float height) {
        auto level = Create<engine::DetailLevel>();
        level->height = height;
        // Each level has its own copy of the list, so the bare parts added to the near one don't
        // show in the far ones.
        level->renderers = clothes;
        levels->levels.push_back(level);
        return level;
    };
    auto near = add(0.45f);
    for (const auto& renderer : worn->Bare())
        near->renderers.push_back(renderer);
    constexpr float Heights[] = {0.2f, 0}; // people show from as far as their names do
    // Level 1 begins at height 0.2 and level 2 at 0, after 0.45 for the near one. If the second
    // far body is missing, that level is left out.
    for (int level : {1, 2}) {
        auto holder = worn->FarBody(level);
        if (!holder)
            continue;
        holder->SetActive(true);
        for (const auto& renderer : worn->Bare()) // the far body looks like the near one
            if (auto twin = holder->Find(renderer->ThisNode().Name())) {
                // Twins are matched by name and take over both visibility and materials, so a part
                // hidden under clothes stays hidden and a dyed one keeps its colour. This comes
                // before the combining, which makes one renderer out of them.
                twin->SetActive(renderer->ThisNode().IsSwitchedOn()); // who wears it may be hidden
                twin->Get<SkinnedMeshRenderer>()->SetMaterials(renderer->OwnMaterials());
            }
        add(Heights[level - 1])
            ->renderers.push_back(worn->CombineSkinnedMeshRender(holder, Gender, level));
    }
    // 0 holds a sleeper at the near level; -1 holds none, so the height decides.
    levels->Force(customRole->sleeps ? 0 : -1); // only the near body has eyelids
    levels->SetEnabled(true);
}

} // namespace VantaClient
