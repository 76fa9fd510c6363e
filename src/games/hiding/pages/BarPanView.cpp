/*
 * Puts bars over nodes of the scene and takes them away again, with at most one for each node.
 * AddBar copies a template under showpan and notes the copy by its node; RemoveBar and ClearBars
 * drop the note and clear the bar. GamePlayerBarView drives this by events for players. A voice
 * bar asks for its own removal through the same events when its time is up.
 */
#include "games/hiding/pages/BarPanView.h"

#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "engine/layout/LayoutSize.h"
#include "engine/scene/Resting.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "player/Player.h"

DESCRIBE(BarPanView, MoxForm, FIELDS(barprefab, showpan))
DESCRIBE(GamePlayerBarView, BarPanView, FIELDS(voiceprefab, signprefab))

using Mox_HL::EventType, Mox_HL::HEventMain;

void BarPanView::HideForm() {
    MoxForm::HideForm();
    ClearBars();
}

Ref<FollowBar> BarPanView::AddBar(const Ref<Node>& followed, const Ref<FollowBar>& prefab) {
    const auto& sample = prefab ? prefab : barprefab;
    // Callers have to expect none, as when the player is gone.
    if (!sample || !followed)
        return {};
    // Without this the older bar would stay on screen with no entry left to remove it by.
    RemoveBar(followed); // the newest one stays
    auto bar = sample->ThisNode().Copy(showpan)->Get<FollowBar>();
    bar->Init(followed);
    bardic[followed.Get()] = bar;
    return bar;
}

void BarPanView::RemoveBar(const Ref<Node>& followed) {
    const auto* found = bardic.Get(followed.Get());
    // Copied out first, since erasing makes the found pointer invalid. The entry is gone before
    // Clear runs, so a removal from within finds nothing. A null node was never added and ends
    // here without effect.
    auto bar = found ? *found : nullptr;
    bardic.erase(followed.Get());
    if (bar)
        bar->Clear();
}

void BarPanView::ClearBars() {
    // The map is emptied before the loop, so a bar that is removed while another is cleared can't
    // disturb the iteration.
    for (const auto& [followed, bar] : std::exchange(bardic, {}))
        if (bar)
            bar->Clear();
}

// -- Of players --------------------------------------------------------------------------------------------------------

static Ref<Node> NodeOfPlayer(const Ref<Player>& player) {
    return player ? Ref<Node>(&player->ThisNode()) : nullptr;
}

void GamePlayerBarView::Listen(bool on) {
    Hearing change(this, on);
    change(EventType::AddPlayerVoiceBar, &GamePlayerBarView::OnAddPlayerVoiceBar);
    change(EventType::RemovePlayerVoiceBar, &GamePlayerBarView::OnRemovePlayerVoiceBar);
    change(EventType::AddPlayerPoint, &GamePlayerBarView::OnAddPlayerPoint);
    // Both kinds of bar share the one place over a player, so one handler serves both. Speech
    // replaces a mark, and the mark doesn't return when the speech ends.
    change(EventType::RemovePlayerPoint, &GamePlayerBarView::OnRemovePlayerVoiceBar);
}

void GamePlayerBarView::OnAddPlayerVoiceBar(const Ref<Player>& player, const std::string& message,
                                            const float& seconds) {
    // Only a PlayerVoiceBar can speak; a template of another kind is still shown, but without the
    // message.
    if (auto bar = AddBar(NodeOfPlayer(player), voiceprefab).As<DMMGame::PlayerVoiceBar>())
        bar->PlayVoice(message, seconds);
}
void GamePlayerBarView::OnRemovePlayerVoiceBar(const Ref<Player>& player) {
    RemoveBar(NodeOfPlayer(player));
}
void GamePlayerBarView::OnAddPlayerPoint(const Ref<Player>& player) {
    AddBar(NodeOfPlayer(player), signprefab);
}

namespace DMMGame {

DESCRIBE(PlayerVoiceBar, FollowBar, FIELDS(showtext, itemmaxwidth))
DESCRIBE(GamePlayerSign, FollowBar)

void PlayerVoiceBar::OnInit(const Ref<Node>& follower) {
    mplayer = follower->Get<Player>();
    SetFollow(0, 1.8f, 0);
}

void PlayerVoiceBar::PlayVoice(const std::string& message, float seconds) {
    // For 3 seconds of speech the bar grows from 0.15 to full size over 1.95 seconds, then stays
    // full for the last 1.05.
    constexpr float Small = 0.15f, Grows = 0.65f; // of the time
    showtext->SetText(message);
    // Short text gets a bar to fit and long text stops at the limit: with 376, a width of 200
    // gives 201 and one of 400 gives 376.
    showtext->ThisNode().GetOrAdd<engine::LayoutSize>()->SetPreferred(
        {std::min(showtext->PreferredWidth() + 1, itemmaxwidth), -1});
    engine::StartTween(this, Grows * seconds, [this](float part) {
        ThisNode().SetLocalScale(Vector3::One * engine::Mix(Small, 1.f, part));
    });
    StartRoutine(engine::Resting(IAutoClose(seconds)));
}
Routine PlayerVoiceBar::IAutoClose(float seconds) {
    co_await Seconds(seconds);
    // Goes through the view, so that its entry goes together with the bar. A bar that was replaced
    // earlier has its routines stopped by OnClear, so its timer can't remove the newer one.
    HEventMain::Send(EventType::RemovePlayerVoiceBar, mplayer);
}

} // namespace DMMGame
