// BarPanView: bars that stay over things and people of the scene, one each. GamePlayerBarView has two kinds for players:
// what they say, and marks.
//
//   HEventMain::Send(EventType::AddPlayerVoiceBar, player, std::string("Over here!"), 3.f);
//
// Not in use yet: ShowGuidePlayerPoint.
#pragma once

#include "core/module/MoxForm.h"
#include "editor/tools/FollowBar.h"

class Player;
namespace engine {
class Label;
}

class BarPanView : public MoxForm {
    DESCRIBED(BarPanView)

    void HideForm() override;
    // Without a template, one of `barprefab`; none without that.
    virtual Ref<FollowBar> AddBar(const Ref<Node>& followed, const Ref<FollowBar>& prefab = {});
    virtual void RemoveBar(const Ref<Node>& followed);
    void ClearBars();

protected:
    Ref<FollowBar> barprefab; // from the template
    Ref<Node> showpan;

private:
    Map<Node*, Ref<FollowBar>> bardic;
};

namespace DMMGame {

// What a player says; it goes by itself.
class PlayerVoiceBar final : public FollowBar {
    DESCRIBED(PlayerVoiceBar)

    void PlayVoice(const std::string& message, float seconds);

protected:
    void OnInit(const Ref<Node>& follower) override;
    void OnClear() override { StopAllRoutines(); }

private:
    Routine IAutoClose(float seconds);

    Ref<engine::Label> showtext; // from the template
    float itemmaxwidth = 376;    // of the text
    Ref<Player> mplayer;
};

class GamePlayerSign final : public FollowBar {
    DESCRIBED(GamePlayerSign)

protected:
    void OnInit(const Ref<Node>&) override { SetFollow(0, 1.8f, 0); }
};

} // namespace DMMGame

class GamePlayerBarView final : public BarPanView {
    DESCRIBED(GamePlayerBarView)

    void ShowGuidePlayerPoint(const Ref<Node>& thing) { AddBar(thing, signprefab); }

protected:
    void Listen(bool on) override;

private:
    void OnAddPlayerVoiceBar(const Ref<Player>& player, const std::string& message,
                             const float& seconds);
    void OnRemovePlayerVoiceBar(const Ref<Player>& player);
    void OnAddPlayerPoint(const Ref<Player>& player);

    Ref<FollowBar> voiceprefab, signprefab; // from the template
};
