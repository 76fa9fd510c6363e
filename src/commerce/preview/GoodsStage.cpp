/*
 * Puts goods on a stage in one of three ways: on the user's avatar, as a thing alone, or as a flat
 * picture when there is no model to show. Show sorts the goods and starts either Dress or
 * ShowThing; Dress goes on to OnDressed and Finish once the avatar stands and its faces have
 * changed. Loading takes time, so asked_ drops the answers to earlier requests, and isBusy_ stays
 * set until the latest one has reported. The camera follows from the goods through ViewOf, and See
 * fits it to the size of the stage.
 */
#include "commerce/preview/GoodsStage.h"

#include "assets/cache/ResourceManager.h"
#include "assets/cache/ResourceUtility.h"
#include "assets/download/DownLoadController.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "avatar/record/SaveData.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/shop/GoodBase.h"
#include "engine/ui/Picture.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>
#include <cmath>

DESCRIBE(GoodsStage, Behaviour, FIELDS(Waits, Flat))

using namespace VantaClient;

using Goods = List<Shared<GoodBase>>;

using GoodsLook::IsFace, GoodsLook::IsWorn, GoodsLook::SlotOf;

void GoodsStage::Created() {
    stage_ = ThisNode().GetOrAdd<AvatarStage>();
    stage_->ShowColour({}); // the page's own
    Watcher::On(GoodsLook::Worn, {this, &GoodsStage::OnOwnLook});
}

// Another page has put something on the user.
void GoodsStage::OnOwnLook() {
    // Without an avatar the stage shows a thing or nothing, and the user's own look plays no part.
    // Show gets a copy because it moves shown_ away while it still reads its parameter; given
    // shown_ itself it would go on with an empty list.
    if (stage_->Avatar())
        Show(List<Shared<GoodBase>>(shown_));
}

static void Tell(const char* event, const Json& about) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(event, about);
}

void GoodsStage::Show(const Goods& goods, const Callback<bool>& heard) {
    // From here on the callbacks of an earlier Show no longer count, so this has to come before
    // anything new is started.
    asked_.Next();
    isBusy_ = true;
    missing_ = {};
    Flat->ThisNode().SetActive(false);
    auto done = [=, this](bool isAll) { // called only for what was asked for last
        isBusy_ = false;
        heard(isAll);
    };
    Goods before = std::exchange(shown_, goods);
    Goods worn;
    for (const auto& one : goods) {
        if (!IsWorn(*one) && !IsFace(*one))
            continue;
        worn.push_back(one);
        // Only newcomers are told: going from {hat} to {hat, glasses} reports the glasses alone.
        if (std::ranges::find(before, one) == before.end())
            Tell("try_on_clothes", Json::Object({{"model_id", std::string(one->goods_id)},
                                                 {"model_type", IsFace(*one) ? 1 : 2},
                                                 {"try_place", 1},
                                                 {"page", "shop"}}));
    }
    // An empty list goes to Dress too, which then shows the user's own look. In a mix, such as
    // {sofa, hat}, the hat is worn and the sofa left out; only when nothing can be worn does the
    // first one stand alone.
    if (worn.empty() && !goods.empty())
        ShowThing(goods.front(), {this, done});
    else
        Dress(worn, {this, done});
}

// The old look stays until the new one is complete, so a sign shows after a moment.
void GoodsStage::PerFrame() {
    constexpr float Patience = 0.3f;
    auto role = stage_->Avatar();
    auto wardrobe = role ? role->Get<CombineSkinMesh>() : nullptr;
    // Two things count as waiting: the request made last, and garments that the avatar is still
    // loading.
    const bool isWaiting = isBusy_ || (wardrobe && wardrobe->IsAwaiting());
    // Counts waiting without a break; one frame without it starts again from 0.
    waited_ = isWaiting ? waited_ + Clock::FrameTime() : 0;
    if (const bool isLong = waited_ > Patience; Waits && isLong != Waits->IsSwitchedOn())
        Waits->SetActive(isLong);
}

// -- On the user ---------------------------------------------------------------------------------------------------

void GoodsStage::Dress(const Goods& goods, const Callback<bool>& done) {
    auto look = GoodsLook::Own();
    // In the order of the list, so a later garment takes the place of an earlier one it leaves no
    // room for. Faces change nothing here; OnDressed sees to them.
    for (const auto& one : goods)
        GoodsLook::PutOn(*look, *one);
    const int gender = GoodsLook::OwnGender();
    auto role = stage_->Avatar();
    // An avatar of the right gender is only dressed anew. With none there, or one of the other
    // gender, a whole new one is built, and that can fail, in which case `done` hears false.
    if (role && role->creater && role->creater->Gender == gender) {
        auto dressed = asked_.IfWanted([=, this] { OnDressed(goods, done); });
        return role->creater->Reload(role, look, dressed, false);
    }
    auto built = asked_.IfWanted(
        [=, this](bool isThere) { isThere ? OnDressed(goods, done) : done(false); });
    stage_->ShowLook(gender, engine::ToJson(look).Write(),
                     {.forceShowNormalModel = true, .pieces = look->pieces}, built);
}

void GoodsStage::OnDressed(const Goods& goods, const Callback<bool>& done) {
    // Not before the avatar stands, as ViewOf takes the height of the head from it.
    See(ViewOf(goods));
    // Counts the faces under way, plus one for this method itself, so that a face that is ready at
    // once can't end it while others are still to be asked for. With two faces it rises to 3, and
    // Finish runs when both have answered and the call at the end has been made.
    auto left = std::make_shared<int>(1);
    auto one = asked_.IfWanted([=, this] {
        if (--*left == 0)
            Finish(goods, done);
    });
    for (const auto& face : goods)
        if (IsFace(*face)) {
            ++*left;
            stage_->Avatar()->ChangeFace(FaceType(engine::ToInt(face->face->face_type_id)),
                                         face->face, one, {});
        }
    one();
}

void GoodsStage::Finish(const Goods& goods, const Callback<bool>& done) {
    auto wardrobe = stage_->Avatar() ? stage_->Avatar()->Get<CombineSkinMesh>() : nullptr;
    if (!wardrobe)
        return done(false);
    const auto wanted = wardrobe->Wanted(); // with garments that are still on their way
    for (const auto& one : goods) {
        // A garment counts as worn only if its slot is to hold this very element. When two in the
        // list share a slot and the later one took it, the earlier one goes to missing_ and `done`
        // hears false. A face counts once OnDressed has heard of it.
        const auto* garment = IsWorn(*one) ? wanted.Get(SlotOf(*one)) : nullptr;
        if (IsFace(*one))
            Tell("try_on_clothes_success",
                 Json::Object({{"id", std::string(one->face->face_id)},
                               {"name", std::string(one->face->face_name)},
                               {"page", "shop"}}));
        else if (garment && garment->element == one->element->element_id)
            Tell("try_on_clothes_success",
                 Json::Object({{"id", garment->element},
                               {"name", std::string(one->element->element_name)},
                               {"page", "shop"}}));
        else
            missing_.push_back(one);
    }
    done(missing_.empty());
}

// -- How one sees them ---------------------------------------------------------------------------------------------

// "pos:0,-0.4,-6|rot:0,20,0": four signs each that nobody reads, and where the camera is to be. It is meant for one with
// perspective, in front of people whose feet are lower.
static void ReadCamera(const std::string& text, AvatarStage::View& view) {
    auto parts = engine::Split(text, "|");
    // A part that is absent, too short or not made of three numbers gives the default vector.
    auto numbers = [&](std::size_t part) {
        auto texts = part < parts.size() && parts[part].size() > 4
                         ? engine::Split(parts[part].substr(4), ",")
                         : std::vector<std::string>();
        Vector3 read;
        if (texts.size() == 3)
            read = {engine::ToFloat(texts[0]), engine::ToFloat(texts[1]),
                    engine::ToFloat(texts[2])};
        return read;
    };
    constexpr float Feet = -1.3f, Usual = 6;
    Vector3 eye = numbers(0);
    // Written as what must hold, so that a NaN, for which every comparison is false, is turned
    // away as well. The view then stays as the caller made it.
    if (!(std::abs(eye.x) < 5 && std::abs(eye.y) < 5 && eye.z <= -0.5f && eye.z > -50))
        return;
    // Heights in the text count from feet at -1.3, here from 0: "pos:0,-0.4,-6" puts the eye at
    // 0.9. Distance becomes the size of the picture: -6 leaves `seen` as it is, -3 halves it.
    view.eye = {eye.x, eye.y - Feet, eye.z};
    view.angles = numbers(1);
    view.seen *= -eye.z / Usual;
}

AvatarStage::View GoodsStage::ViewOf(const Goods& goods) const {
    AvatarStage::View view;
    view.facing = 180;
    view.pull = {-0.4f, 0.5f};
    stage_->AddRoomForHat(view); // the page's buttons would cover a tall hat
    if (goods.empty())
        return view;
    const GoodBase& last = *goods.back();
    const ClothType slot = IsWorn(last) ? SlotOf(last) : ClothType();
    using enum ClothType;
    // Stands before the return for several goods, so it holds for the last of many too. The near
    // views further down are for one alone, since they would cut off the others.
    if (slot == Pijian)
        view.facing = AvatarStage::OverShoulder;
    if (goods.size() > 1)
        return view;
    auto isOneOf = [&](std::initializer_list<ClothType> slots) {
        return std::ranges::find(slots, slot) != slots.end();
    };
    // Null while no avatar is there; goods for the head then keep the general view.
    auto head = stage_->Avatar() ? stage_->Avatar()->GetBonePos("Head") : nullptr;
    if (isOneOf({Changtongwa, Xiezi, PingXiezi})) {
        view.eye.y = 0.18f;
        view.seen = 0.51f;
    } else if (head && (IsFace(last) || isOneOf({Toushi, Yanjing, Kouzhao, Ershi}))) {
        // Measured from the scene's own node, as view.eye is, and not from the origin of the
        // world.
        view.eye.y = head->Position().y - stage_->Scene()->Position().y + 0.1f;
        view.seen = 0.95f;
    } else if (!IsFace(last) && !IsWorn(last)) {
        view.eye.y = stage_->Height() / 2 + 0.1f;
        view.seen = 1.1f;
        view.facing = AvatarStage::ThingsFacing;
    }
    // Comes after the choices above, so a readable camera replaces their eye but scales their
    // `seen`: shoes at 0.51 with an eye at -3 end up at 0.255.
    ReadCamera(last.goods_camera, view);
    if (view.seen < 1) // seen from near, they would leave the picture
        view.pull = {-0.05f, 0.25f};
    return view;
}

// Taller pictures show more around the same.
void GoodsStage::See(AvatarStage::View view) {
    // ViewOf reckons with a stage of the default size. One that is 1.5 times as large turns a
    // `seen` of 0.51 into 0.765.
    view.seen *= stage_->size / AvatarStage::View().seen;
    stage_->GlideTo(view);
}

void GoodsStage::SeeGoods() {
    Flat->ThisNode().SetLocalScale(Vector3::One);
    See(ViewOf(shown_));
}
void GoodsStage::SeeAll() {
    // Before the first avatar is there, goods to be worn count as a thing too, so SeeAll has to be
    // called again once they have come.
    const bool isThing = !shown_.empty() && !stage_->Avatar();
    auto view = ViewOf(isThing ? shown_ : Goods());
    view.seen = isThing ? 1.3f : 1.45f; // on a whole screen, which is narrow
    view.facing = {};
    // SeeGoods sets this back to One.
    Flat->ThisNode().SetLocalScale(Vector3::One * 1.5f);
    See(view);
}

// -- Alone ---------------------------------------------------------------------------------------------------------

void GoodsStage::ShowThing(const Shared<GoodBase>& goods, const Callback<bool>& done) {
    // Here `done` hears false before Show has returned.
    if (!goods->element || !IsAssetName(goods->element->model_prefab)) {
        ShowFlat(*goods);
        return done(false);
    }
    // Each thing that comes is a new node, and ends here if nobody waits for it any more.
    auto show = [=, this, isWanted = asked_.StillWanted()](const Ref<Node>& thing) {
        // Asked by hand and not through IfWanted: a callback that is merely dropped would leave
        // the new node without anyone to destroy it.
        if (!isWanted())
            return Destroy(thing);
        if (thing)
            stage_->ShowThing(thing);
        else
            ShowFlat(*goods);
        // After the thing has been put on the stage, since ViewOf aims at half the stage's height.
        See(ViewOf({goods}));
        done(bool(thing));
    };
    const std::string model = goods->element->model_prefab;
    // Both ways end in `show`. A failed download passes null, which leads to the flat picture.
    if (goods->element->isobjprefab())
        DownLoadController::GetInstance()->DownObjFile(
            model, Callback<bool>([=](bool isThere) {
                show(isThere ? ResourceManager::GetInstance()->GetPrefabByKey(model) : nullptr);
            }));
    else
        ResourceUtility::GetCloth(model,
                                  [=](const std::string&, const Ref<Node>& thing) { show(thing); });
}

// For goods without a model, or whose model doesn't come: clears the stage, which may show other goods.
void GoodsStage::ShowFlat(const GoodBase& goods) {
    stage_->Clear();
    Flat->ThisNode().SetActive(true);
    PictureLoader::Show(Flat, goods.goods_icon, DownType::Texture);
}
