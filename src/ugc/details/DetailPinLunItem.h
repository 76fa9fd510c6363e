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
    void ZanClick(); // likes it, or no longer

private:
    void ShowVotes();
    void Vote(int vote); // 0 none, 1 a like

    // From the template.
    Ref<engine::Picture> icon;
    Ref<engine::Label> pname, contendText, time, zannum;
    Ref<Node> zan, nozan;

    Shared<CommentData> commentData;
};
