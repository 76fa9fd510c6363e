// DetailPinLunItem: what somebody says about a scene, on its page.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class CommentData;

class DetailPinLunItem final : public Behaviour {
    DESCRIBED(DetailPinLunItem)

    void SetData(const Shared<CommentData>& comment);
    void ZanClick();           // likes it, or no longer
    void CaiClick();           // dislikes it, or no longer
    void ShowMoreHuiFuClick(); // the answers, or none

    void TakeVote(const std::string& id, int vote); // if it is that comment's

private:
    void ShowVotes();
    void Press(int vote);

    // From the template.
    Ref<engine::Picture> icon;
    Ref<engine::Label> pname, contendText, time, zannum, cainum, zhankai;
    Ref<Node> zan, nozan, cai, nocai;
    Ref<Node> huifupar, huifu; // the answers, and their template

    Shared<CommentData> commentData;
};
