// What one sees when somebody throws a firework.
#include "assets/download/Fetch.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "components/fireworks/FireworkComponent.h"
#include "components/fireworks/FireworkModel.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Clock.h"
#include "player/RoleBase.h"

using engine::Ease;

constexpr float Leaves = 0.95f; // the hand, seconds after a throw has begun

static void PlayParticles(const Ref<Node>& node) {
    if (auto particles = node->GetBelow<engine::Particles>())
        particles->Play();
}

// An avatar without a body or a creater counts as no man, so SetRolePos picks fireworks_nv for it.
static bool IsMan(const RoleBase& avatar) {
    auto body = avatar.ThisNode().GetBelow<VantaClient::CustomRoleController>();
    return body && body->creater && body->creater->Gender == Gender::Man;
}

void FireworkComponent::SetRolePos(const std::string& effect) {
    // thrownAt_ starts at -1, so the first throw passes even at time 0: -1 + 0.95 is below 0. One
    // begun at 10 blocks others until 10.95.
    if (engine::Clock::Now() < thrownAt_ + Leaves)
        return; // a throw is still under way
    // Set before the clip is fetched, so that the wait also covers a second press while the clip
    // still loads.
    thrownAt_ = engine::Clock::Now();
    const std::string clip = IsMan(*compontMt) ? "fireworks_nan" : "fireworks_nv";
    auto came = [=, this](const Shared<engine::Clip>& loaded) {
        if (loaded)
            Throw(loaded, effect);
    };
    FetchClip(clip, {this, came});
}

// Plays the throw without changing curClipname, which is what the owner's client tells of the avatar.
void FireworkComponent::Throw(const Shared<engine::Clip>& clip, const std::string& effect) {
    constexpr float Blend = 0.2f;
    constexpr const char* State = "reserved";
    auto animator = compontMt->animator;
    if (!animator)
        return;
    animator->SetClip(State, clip);
    animator->Play(State, 0, 0);
    // Counted from the start of the clip, not from thrownAt_, so a slow fetch doesn't part the
    // spark from the move of the arm.
    engine::CallLater(this, Leaves, {this, [=, this] { OnActFinished(effect); }});
    auto end = [=, this] {
        const std::string& before = compontMt->curClipname;
        // Not if the avatar does something else by now.
        if (animator && animator->Now().clip == clip)
            animator->CrossFadeFor(Blend, animator->HasState(before) ? before : "idle");
    };
    // The fade takes the last 0.2 seconds, so that it ends together with the clip: one of 2
    // seconds starts to fade at 1.8.
    engine::CallLater(this, clip->Length() - Blend, {this, end});
}

void FireworkComponent::OnActFinished(const std::string& effect) {
    constexpr Vector3 Hand{-0.2f, 1.477f, 0.585f};
    constexpr float Flies = 0.8f, Far = 2.2f, Deep = 1.2f;
    auto fly = [=, this](const Ref<Node>& spark) {
        if (!spark)
            return;
        spark_ = spark;
        spark->SetLocalPosition(Hand);
        spark->SetLocalScale(Vector3::One * 0.25f);
        PlayParticles(spark);
        // Height and distance each have their own ease, so the tween itself has to run linear. At
        // part 1 the spark is at y 1.477 - 1.2 = 0.277 and z 0.585 + 2.2 = 2.785, seen from the
        // avatar.
        auto move = [=](float part) {
            spark->SetLocalPosition(Hand + Vector3(0, -Deep * Eased(Ease::OutBounce, part),
                                                   Far * Eased(Ease::OutQuad, part)));
        };
        engine::StartTween(spark, Flies, move).SetEase(Ease::Linear).OnComplete({this, [=, this] {
                                                                                     ShowFirework(
                                                                                         spark,
                                                                                         effect);
                                                                                 }});
    };
    FetchCopy(data->speft, DownType::Fx, {this, fly}, &ThisNode());
}

void FireworkComponent::ShowFirework(const Ref<Node>& spark, const std::string& effect) {
    constexpr float Lasts = 6;
    auto goUp = [=](const Ref<Node>& show) {
        if (show && spark) {
            // Spark and show were both fetched with the avatar as parent, so the local place fits
            // as it is. This has to come before SetParent, after which it would be measured from
            // Sky.
            show->SetLocalPosition(spark->LocalPosition());
            // It stays there when the avatar walks on.
            show->SetParent(FireworkModel::GetInstance()->Sky());
            if (show->ChildCount() > 0)
                PlayParticles(show->Child(0));
            // The timer belongs to the show, which no longer hangs on the avatar and may outlast
            // this component.
            engine::CallLater(show, Lasts, [=] { Destroy(show); });
        }
        // Outside the condition, so that the spark also goes when there is no show.
        Destroy(spark);
    };
    FetchCopy(effect, DownType::Fx, Callback<Ref<Node>>(goUp), &ThisNode());
}
