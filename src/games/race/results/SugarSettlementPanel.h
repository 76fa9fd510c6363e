// SugarSettlementPanel: the end of the race for the user: their place in the last stage they ran, what they get for it, and
// some of the others, whom they can follow. From here one leaves or plays again.
#pragma once

class SugarGame;
class SugarGameData;
class SugarPodium;
namespace engine {
class Button;
class Label;
} // namespace engine

class SugarSettlementPanel final : public Behaviour {
    DESCRIBED(SugarSettlementPanel)

    void Show(const Shared<SugarGameData>& data); // once: the server tells of the end, too
    void Hide();

    void ShowNormal(); // after the page of the winner
    void OnClickHome();
    void OnClickAgain();

protected:
    void Destroyed() override { Hide(); }

private:
    void InitSelfModel();
    void InitPlayer();
    void CheckIsFollow(const Ref<engine::Button>& button, const std::string& userid);
    void FollowOther(const Ref<engine::Button>& button, const std::string& userid);

    Ref<Node> first, normal, reward, otherplayer; // from the template
    Ref<engine::Label> name, place, rewardnum;

    Shared<SugarGameData> race_;
    unsigned rank_ = 0; // 0: not through
    Ref<SugarPodium> podium_;
};
