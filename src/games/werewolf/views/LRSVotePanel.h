// LRSVotePanel: a vote of the whole village, over the page: everybody at the table, and whom the user would choose. The
// choice itself is PlayerChoice's.
#pragma once

class LRSUserItem;
namespace engine {
class Button;
class Label;
class Progress;
} // namespace engine

class LRSVotePanel final : public Behaviour {
    DESCRIBED(LRSVotePanel)

    void ShowTime(const std::string& what, int seconds); // opens it with the first one
    void LetGo(); // the user votes for nobody: only the time stays, at the top
    void Hide();
    void Sure();

protected:
    void Enabled() override;
    void Disabled() override;

private:
    void ShowChoice();
    void OnAvatar(const Ref<class Ai>&) { ShowChoice(); } // heads come later
    void ShowCell(Node& cell, const LRSUserItem& seat);

    bool isLetGo_ = false;
    // From the template.
    Ref<Node> People, Cell;
    Ref<engine::Label> Title, Left, VoteText;
    Ref<engine::Progress> Bar;
    Ref<engine::Button> Vote;

    int whole_ = 0; // seconds
    List<std::pair<Ref<Node>, Ref<LRSUserItem>>> cells_;
};
