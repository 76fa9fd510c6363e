/*
 * Plays clips by name on a model and calls OnClipEnd when one is over. PlayPlantAnimation loads a
 * clip, fits it to this model and hands it to playclip, or falls back to another name. curclip
 * names what is playing and is empty otherwise, while rest_ holds the poses to which parts return
 * before the next clip. Init has to run first, as it sets the player, the model and the callback.
 */
#include "inventory/garden/AnimatorControlMain.h"

#include "assets/download/Fetch.h"
#include "engine/scene/ClipPlayer.h"

DESCRIBE(AnimatorControlMain, Behaviour, METHODS(OnMoment))

void AnimatorControlMain::Init(const Ref<Node>& model, const Callback<>& clipEnd) {
    mcaller = model;
    OnClipEnd = clipEnd;
    player_ = Get<engine::ClipPlayer>();
    player_->finished.Add({this, &AnimatorControlMain::OnFinished});
    if (model)
        Remember(model->Parent());
}

void AnimatorControlMain::PlayPlantAnimation(const std::string& animationab,
                                             const std::string& otherwise,
                                             const AnimationTimeEvent& timeEvent) {
    if (animationab.empty())
        return playclip(otherwise);
    clip_.Next();
    auto came = [=, this](const Shared<engine::Clip>& loaded) {
        if (!loaded || !mcaller)
            return playclip(otherwise);
        auto clip = Clone(loaded); // others play it in models of theirs
        clip->name = animationab;
        for (const auto& curve : clip->curves) {
            // Looked up before the path is rewritten, because Find starts at the model. Under a
            // parent "Pot", a model "Tree" turns "" into "Pot/Tree" and "Leaf" into
            // "Pot/Tree/Leaf".
            Remember(mcaller->Find(curve->node));
            std::string path = mcaller->Parent()->Name() + "/" + mcaller->Name();
            curve->node = curve->node.empty() ? path : path + "/" + curve->node;
        }
        for (float moment : timeEvent.actiontime) {
            auto event = Create<engine::ClipEvent>();
            // Moments are fractions of the clip: 0.5 in a clip of 4 seconds fires at 2.
            event->at = moment * clip->Length();
            event->call = "OnMoment";
            clip->events.push_back(event);
        }
        player_->AddClip(clip);
        playclip(animationab);
        timeEvent_ = timeEvent;
        // Set after playclip, which resets it to false.
        isloop = clip->loop != engine::ClipLoop::Once;
    };
    FetchClip(animationab, clip_.IfWanted(came));
}

void AnimatorControlMain::playclip(const std::string& clip) {
    // Voids a load still under way, so a late clip can't replace this one.
    clip_.Next();
    isloop = false;
    if (clip.empty())
        return End();
    for (const Pose& pose : rest_)
        if (pose.node) {
            pose.node->SetLocalPosition(pose.position);
            pose.node->SetLocalRotation(pose.rotation);
            pose.node->SetLocalScale(pose.scale);
        }
    curclip = clip;
    if (IsRunning())
        player_->Play(clip);
    else
        Disabled();
}

void AnimatorControlMain::Remember(const Ref<Node>& part) {
    // Keeps the first pose seen for each part; a later call must not take a pose left by a clip
    // for the resting one.
    if (part && std::ranges::find(rest_, part, &Pose::node) == rest_.end())
        rest_.push_back({part, part->LocalPosition(), part->LocalRotation(), part->LocalScale()});
}

void AnimatorControlMain::OnFinished(const std::string&) { End(); }
void AnimatorControlMain::End() {
    // Cleared before the callback, which may start the next clip and set the name anew.
    curclip.clear();
    OnClipEnd();
}

// Broken off, a plant would stay half grown.
void AnimatorControlMain::Disabled() {
    // A looping clip keeps its name, by which Enabled starts it again.
    if (curclip.empty() || isloop)
        return;
    // A time past the end stands for the last pose, so a clip that plays once is finished at once
    // and its end reported.
    player_->Show(curclip, std::numeric_limits<float>::max());
    End();
}
void AnimatorControlMain::Enabled() {
    if (!curclip.empty())
        player_->Play(curclip);
}
