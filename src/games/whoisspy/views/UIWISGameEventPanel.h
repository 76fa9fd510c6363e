// UIWISGameEventPanel: the story so far, in lines and in votes. It keeps its newest end in sight.
#pragma once

class AutoScroll;
class UIVoteItem;

class UIWISGameEventPanel final : public Behaviour {
    DESCRIBED(UIWISGameEventPanel)
    using Seat = std::uint32_t;

    void Show();
    void Hide() { ThisNode().SetActive(false); }
    void AddEventMsg(bool isTitle, const std::string& text);
    void AddVoteResult(const Map<Seat, std::vector<Seat>>& votes); // the voters of each seat
    void Clear();

private:
    // From the template: the list, and what is copied into it.
    Ref<Node> GameEventList, GameEventTitle, GameEventDesc, GameEventVoteResult, VoteRow;
    Ref<UIVoteItem> SeatCircle;
    Ref<AutoScroll> AutoMove;
};
