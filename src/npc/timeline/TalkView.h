// TalkView: a conversation with somebody of the world, a line at a time, in front of a camera that turns to whoever
// speaks. Some lines are questions.
//
//   if (auto view = TalkView::Show(talks, line, false))
//       view->onClose = {this, &TalkActionNode::OnEnd};
#pragma once

#include "core/util/Latest.h"
#include "core/world/Visit.h"
#include "engine/scene/Tween.h"
#include "npc/timeline/Taken.h"
#include "npc/timeline/TalksData.h"

class TimeLine;
namespace engine {
class Animator;
class Button;
struct Clip;
class Label;
class Renderer;
class SoundSource;
} // namespace engine

class TalkView final : public Behaviour {
    DESCRIBED(TalkView)

    // None for a conversation without lines, or while another one is going on. `line` may be none; with
    // `hasNextTalkNode` another one follows in this view, so that it stays a little when this one is over.
    static Ref<TalkView> Show(const Shared<TalksData>& talks, const Ref<TimeLine>& line,
                              bool hasNextTalkNode);
    static bool IsFree(const Ref<TimeLine>& line); // for the next conversation of that line
    void Destroy(); // closes it, also while another one was to follow

    Callback<std::string> onClose; // the id of the last line, and after a comma the answer's number
    static inline PerVisit<Callback<int>> onOptionClick; // the number of each answer that is given

    Ref<engine::Label> contentText;
    Ref<engine::Button> nextBtn;
    Ref<Node> options; // a button for each answer that a line can have
    void OnNext();
    void OnOption(int answer);
    void OnBack(); // the phone's key

protected:
    void Created() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    void ShowTalk(const TalkData& talk);
    void UpdateBtns(const TalkData& talk);
    Routine WakeButtons();
    Routine AutoSkip(float seconds, std::optional<int> answer); // none: to the next line
    void Finish(const std::string& end);
    Routine WaitForNext();

    Ref<Node> FindSpeaker(const std::string& tid) const;
    void MoveCamera(const TalkData& talk);
    bool IsBetween(Vector3 eye, Vector3 neck) const; // it and who speaks
    void HideWhoStandsBetween(Vector3 eye);
    void ShowThem();
    void Act(const std::string& action);
    void OnClip(const Shared<engine::Clip>& clip);
    void Rest(); // the speaker does what they did before
    void PlayVoice(const std::string& voice, const std::string& volume);

    Shared<TalksData> talksData;
    int curTalkIndex = 0;
    Latest line_{this};
    Ref<TimeLine> curTimeLine;
    bool hasNextNode = false;
    bool isOver_ = false;                       // it waits for the next one
    Taken taken;                                // until it closes
    Ref<Node> target;                           // who speaks
    Vector3 focus_;                             // their middle
    std::vector<Ref<engine::Renderer>> hidden_; // of people in between
    Ref<engine::Animator> targetAnim;           // while they act
    std::string oldState_;
    engine::Tween moveTweener, rotateTweener;
    Ref<engine::SoundSource> talkSource;
};
