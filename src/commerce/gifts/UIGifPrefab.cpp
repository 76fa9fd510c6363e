/*
 * Lets a camera on a stage of its own draw an effect into a texture, and shows that texture in a
 * picture on the Guide layer. Show starts two things that run side by side: the loading of the
 * effect, which SetData puts before the camera once it arrives, and IEEnd, which keeps the time.
 * IEEnd gives the effect back to the pool, destroys the node and calls ended_ last, so that
 * whoever listens can show the next gift at once.
 */
#include "commerce/gifts/UIGifPrefab.h"

#include "commerce/gifts/GiftCr.h"
#include "config/tables/rows/ThingRows.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/templates/Template.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(UIGifPrefab, Behaviour)

// The same effect may fly through the room, and is kept apart.
static std::string KeyOf(const CFG_Vantor_Gifts& gift) { return gift.gifts_fx + "_on_screen"; }

Ref<UIGifPrefab> UIGifPrefab::Show(const Shared<CFG_Vantor_Gifts>& gift, const Callback<>& ended) {
    auto above = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Guide);
    auto made = ConstantUtils::LoadResouces<UIGifPrefab>("UI/Gift/UIGifPrefab", above);
    made->cFG_Vantor_Gifts = gift;
    made->ended_ = ended;
    made->stage_ = engine::BuildTemplate("Preview/GiftStage");
    made->stage_->Persist();
    // Sixteen pixels will do for a start: LateFrame fits the texture to the picture.
    made->seen_ = Create<engine::RenderTexture>(16, 16);
    made->stage_->GetBelow<engine::Camera>()->target = made->seen_;
    made->Get<engine::Picture>()->SetTexture(made->seen_);
    // A time of 0 in the table becomes 0.1 seconds, and 60 becomes 10.
    made->StartRoutine(made->IEEnd(std::clamp(engine::ToFloat(gift->gift_showtime), 0.1f, 10.0f)));
    GiftCr::GetInstance()->GetPrefab(KeyOf(*gift), gift->gifts_fx,
                                     {made.Get(), &UIGifPrefab::SetData}, DownType::Fx);
    return made;
}

// Where it stands before the camera, how large it is and how it is turned.
void UIGifPrefab::SetData(const Ref<Node>& effect) {
    effect_ = effect;
    effect->SetParent(&stage_->GetBelow<engine::Camera>()->ThisNode(), Keep::LocalPlace);
    GameTool::SetLayer(stage_->Layer(), effect);
    // Up to three vectors, parted by semicolons: place, scale, angles. Each falls back on its own
    // when it is missing or can't be read: with one part only, the scale stays one and the angles
    // zero.
    auto places = engine::Split(cFG_Vantor_Gifts->gift_extra, ";");
    auto place = [&](std::size_t i, Vector3 otherwise) {
        return i < places.size() ? Vector3::Parse(places[i]).value_or(otherwise) : otherwise;
    };
    effect->SetLocalPosition(place(0, {0, 0, 3}));
    effect->SetLocalScale(place(1, Vector3::One));
    effect->SetLocalAngles(place(2, {}));
}

void UIGifPrefab::LateFrame() {
    Vector2 size = ThisNode().Rectangle().Size();
    size *= 0.5f; // half the pixels are enough for soft effects
    // A picture of 1080 by 1921 gives 540 by 960. An empty one still gives 1 by 1, as a texture
    // needs a pixel.
    int width = std::max(1, int(size.x)), height = std::max(1, int(size.y));
    if (seen_->Width() != width || seen_->Height() != height)
        seen_->Resize(width, height);
}

// Its time begins when the effect is there, which may take some seconds: the next gift waits.
Routine UIGifPrefab::IEEnd(float seconds) {
    constexpr double Patience = 8;
    co_await Until([this, latest = Clock::SinceStart() + Patience] {
        return effect_ || Clock::SinceStart() > latest;
    });
    if (effect_)
        co_await RealSeconds(seconds);
    // The key must be the one that Show loaded under. This comes before Destroy, because Destroyed
    // takes down the stage that the effect stands on.
    GiftCr::GetInstance()->EnterToPool(KeyOf(*cFG_Vantor_Gifts), std::exchange(effect_, nullptr));
    Destroy(&ThisNode());
    ended_();
}

// The stage and the texture aren't below this node, so they don't go with it.
void UIGifPrefab::Destroyed() {
    if (seen_)
        Destroy(seen_);
    if (stage_)
        Destroy(stage_);
}
