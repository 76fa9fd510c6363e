/*
 * Shows a talk line by line, in one view at a time. Show opens the view or takes over one whose
 * talk is over, and ShowTalk sets up text, buttons, camera and voice for a line. A tap, the back
 * key or AutoSkip leads to the next line or to Finish, which hands the end to onClose and closes
 * the view or leaves it for a talk that follows. line_ changes with each line, so that a voice or
 * clip that arrives late is dropped. Rest, ShowThem and Destroyed put back what was changed in the
 * scene.
 */
#include "npc/timeline/TalkView.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "avatar/body/CustomRoleController.h"
#include "chat/heads/VoiceUISet.h"
#include "components/CLoadComponent.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Label.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "npc/timeline/TimeLineUtil.h"
#include "player/CameraController.h"
#include "player/FreeView.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/ShownFrom.h"
#include "player/actions/AniController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(TalkView, Behaviour, FIELDS(contentText, nextBtn, options),
         METHODS(OnNext, OnOption, OnBack))

static PerWorld<Ref<TalkView>> open;

// -- Opening and closing ---------------------------------------------------------------------------------------------

Ref<TalkView> TalkView::Show(const Shared<TalksData>& talks, const Ref<TimeLine>& line,
                             bool hasNextTalkNode) {
    // Refused while another talk is open. The caller gets an empty Ref and has to check it.
    if (!talks || talks->talkDatas.empty() || !IsFree(line))
        return {};
    // A view that is still there is used again, with all that Created took, so the room's screen
    // doesn't flash up between two talks.
    if (!*open) {
        auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
        *open = ConstantUtils::LoadResouces<TalkView>("UI/Talk/TalkView", layer);
    }
    Ref<TalkView> view = *open;
    if (!view)
        return {};
    view->ThisNode().SetLastSibling();
    view->talksData = talks;
    view->curTalkIndex = 0;
    view->curTimeLine = line;
    view->hasNextNode = hasNextTalkNode;
    view->isOver_ = false;
    view->ShowTalk(*talks->talkDatas[0]);
    return view;
}

// Free without a view, or when its talk is over and the new one is of the same line. Two talks
// without any line count as the same, which lets a seller's offer follow the introduction.
bool TalkView::IsFree(const Ref<TimeLine>& line) {
    return !*open || ((*open)->isOver_ && (*open)->curTimeLine == line);
}

template <class Shows>
static void ShowUsers(Shows shows) {
    auto show = [&](RoleBase& user) {
        user.HideFrom(shows(user) ? FarCamera : user.ThisNode().Position());
    };
    if (auto player = OwnPlayer())
        show(*player);
    for (const auto& [id, other] : AiController::GetInstance()->All())
        if (other)
            show(*other);
}

void TalkView::Created() {
    AskedNow::ToAct(); // closes open pages, as it covers half of the screen
    talkSource = Get<engine::SoundSource>();
    // Before Screen, so that the way out isn't kept when the screen goes.
    taken.Take(Taken::WayOut);
    taken.Take(Taken::Screen);
    VoiceUISet::HintNameText(false);
    if (OwnPlayer())
        OwnPlayer()->StopMove();
}

void TalkView::Destroyed() {
    Rest();
    ShowThem();
    // Shows everybody again, as a camera flight may follow.
    ShowUsers([](const RoleBase&) { return true; });
    // The glides end before the camera is given back, or they would go on moving it.
    moveTweener.Kill();
    rotateTweener.Kill();
    if (auto camera = CameraController::GetInstance()->GetCamera())
        camera->watched.reset();
    taken.GiveBack();
    VoiceUISet::HintNameText(true);
}

// At once rather than later, so that `open` is empty when the next talk asks for it.
void TalkView::Destroy() { engine::DestroyNow(Ref<Node>(&ThisNode())); }

void TalkView::Finish(const std::string& end) {
    // onClose may destroy this view; the Ref shows whether it is still there afterwards.
    Ref<TalkView> view = this;
    // Copied, as onClose may show the next talk in this same view and overwrite hasNextNode. After
    // a seller's introduction it is true here, but false once the offer is up; reading the member
    // below would then close the offer.
    const bool stays = hasNextNode;
    StopAllRoutines();
    Rest();
    // Set before onClose, as IsFree refuses the next talk otherwise.
    isOver_ = true;
    // Also before onClose: a talk shown there stops all routines and so this wait. Started later,
    // it would close that new talk.
    if (stays)
        StartRoutine(WaitForNext());
    // Before the view gives the camera back: a flight that follows begins from here.
    std::exchange(onClose, {})(end);
    if (!stays && view)
        view->Destroy();
}

Routine TalkView::WaitForNext() {
    co_await Seconds(5); // seconds; the next talk may be refused, or need something else first
    Destroy();
}

// -- A line ----------------------------------------------------------------------------------------------------------

void TalkView::ShowTalk(const TalkData& talk) {
    // From here on, answers for the line before are unwanted. Stopping the routines also ends its
    // AutoSkip, which would skip this line.
    line_.Next();
    StopAllRoutines();
    ShowTranslated(contentText, talk.dialog_content);
    UpdateBtns(talk);
    MoveCamera(talk);
    PlayVoice(talk.dialog_voice, talk.dialog_voice_volume);
}

void TalkView::UpdateBtns(const TalkData& talk) {
    auto answers = talk.GetAnswers();
    std::optional<int> first;
    // Counts down, so that `first` ends as the lowest answer with a text: with answers 0 and 2 it
    // is 2, then 0. The options need a child for each possible answer.
    for (int i = TalkData::Answers - 1; i >= 0; --i) {
        auto button = options->Child(i);
        bool isAnswer = !answers[std::size_t(i)].empty();
        button->SetActive(isAnswer);
        if (!isAnswer)
            continue;
        first = i;
        ShowTranslated(button->GetBelow<engine::Label>(), answers[std::size_t(i)]);
    }
    // Either the answers or the next button show, not both.
    nextBtn->ThisNode().SetActive(!first);
    StartRoutine(WakeButtons());
    // The duration is in milliseconds: "3000" waits 3 seconds and then takes the first answer, or
    // goes on if there is none. Without a number the line stays until the user acts.
    if (auto wait = engine::ParseNumber(talk.dialog_duration))
        StartRoutine(AutoSkip(float(*wait / 1000), first));
}

// Buttons sleep for a moment, so that a tap meant for the last line doesn't count.
Routine TalkView::WakeButtons() {
    auto buttons = options->GetAllBelow<engine::Button>(Inactive::Include);
    // The next button isn't below the options, so it is added by hand.
    buttons.push_back(nextBtn);
    for (const auto& button : buttons)
        button->SetInteractable(false);
    co_await Seconds(0.5f);
    for (const auto& button : buttons)
        button->SetInteractable(true);
}

Routine TalkView::AutoSkip(float seconds, std::optional<int> answer) {
    co_await Seconds(seconds);
    answer ? OnOption(*answer) : OnNext();
}

void TalkView::OnNext() {
    const TalkData& talk = *talksData->talkDatas[std::size_t(curTalkIndex)];
    // In a talk of three lines, index 2 is the last, as 2 + 1 reaches 3. The end is then the bare
    // id, without an answer.
    if (curTalkIndex + 1 >= int(talksData->talkDatas.size()))
        return Finish(talk.dialog_id);
    // The speaker goes back to the old state before the next line may choose another one.
    Rest();
    ShowTalk(*talksData->talkDatas[std::size_t(++curTalkIndex)]);
}

void TalkView::OnOption(int answer) {
    (*onOptionClick)(answer);
    talkSource->Stop();
    // The id, a comma and the answer's index from 0, as in "12,1". NpcSellComponent::OnOffer
    // splits it again.
    Finish(talksData->talkDatas[std::size_t(curTalkIndex)]->dialog_id + "," + ToText(answer));
}

// The back key goes on to the next line, but chooses no answer.
void TalkView::OnBack() {
    // While the buttons sleep, the back key does nothing either.
    if (!nextBtn->IsInteractable())
        return;
    // Where answers show, a talk of a timeline stays open, as the line waits for one. A talk
    // without a line closes with the bare id, which the seller takes as no purchase.
    if (nextBtn->ThisNode().IsActive())
        OnNext();
    else if (!curTimeLine)
        Finish(talksData->talkDatas[std::size_t(curTalkIndex)]->dialog_id);
}

void TalkView::PlayVoice(const std::string& voice, const std::string& volume) {
    // Stops the last line's voice even if this line has none.
    talkSource->Stop();
    if (voice.empty() || voice == "0")
        return;
    Log::Info("TalkView LoadVoice name:" + voice);
    auto play = [=, this](bool isThere) {
        auto clip = isThere ? ResourceManager::GetInstance()->GetAudioClip(voice) : nullptr;
        if (!clip)
            return;
        talkSource->SetClip(clip);
        // A volume that isn't a number leaves the one from before.
        talkSource->volume = float(engine::ParseNumber(volume).value_or(talkSource->volume));
        talkSource->Play();
    };
    // The download may end after the user has gone on; IfWanted then drops it.
    DownLoadController::GetInstance()->AlAudioDown(voice, line_.IfWanted(play), true,
                                                   DownType::voice);
}

// -- Who speaks ------------------------------------------------------------------------------------------------------

Ref<Node> TalkView::FindSpeaker(const std::string& tid) const {
    // Both "0" and an empty id mean the user. A timeline knows them as "player", and elsewhere it
    // is the own avatar.
    bool isUser = tid == "0" || tid.empty();
    if (curTimeLine)
        return curTimeLine->FindPlotCharacter(isUser ? "player" : tid);
    if (isUser)
        return OwnPlayer() ? Ref<Node>(&OwnPlayer()->ThisNode()) : Ref<Node>();
    return TimeLineManager::GetInstance()->GetObjectByTid(tid);
}

void TalkView::MoveCamera(const TalkData& talk) {
    ShowThem(); // first, as a copy of a hidden person would be hidden, too
    Ref<Node> speaker = FindSpeaker(talk.dialog_camera);
    // A speaker who isn't found or has no animator leaves the camera with the last one.
    if (speaker && speaker->GetBelow<engine::Animator>())
        target = speaker;
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!target || !camera)
        return;
    // Said again for each line, but counted once, and given back in Destroyed.
    taken.Take(Taken::Camera);

    const engine::Box bounds = TimeLineUtil::GetBounds(target);
    const Vector3 forward = target->Forward(), left = -target->Right();
    // On a wide screen there is room for answers beside them. On a tall one they are below.
    const float room = camera->Aspect() > 1 ? camera->Aspect() / 2.2222223f : 0;
    Vector3 from, to;
    if (auto body = target->GetBelow<VantaClient::CustomRoleController>()) {
        const Vector3 above = Vector3::Up * 0.3f;
        focus_ = body->GetNeckPos();
        // The eye is 2 in front of the neck. It and the point it looks at are raised by the same
        // 0.3, so the view doesn't tilt.
        from = focus_ + forward * 2 + above;
        // At 16:9 room is 1.78 / 2.22 = 0.8, so the look goes 0.96 towards the speaker's left, and
        // they appear left of the middle. On a tall screen room is 0, and they stand in the
        // middle.
        to = focus_ + left * (1.2f * room) + above;
    } else {
        // A thing has no neck, so the middle of its box serves, and the raise goes with its
        // height: 0.6 for one that is 2 high.
        const Vector3 size = bounds.Size(), above = Vector3::Up * (0.3f * size.y);
        focus_ = bounds.Centre();
        from = focus_ + forward * 1.8f + above;
        to = focus_ + left * (room > 0 ? size.x / 2 : 0) + above;
    }
    // Taken before a wall may draw the eye nearer, so that the direction of the view stays the
    // same.
    const Vector3 way = to - from;
    // With a wall in the way, the eye moves along the same ray to the wall's distance from the
    // focus.
    if (auto wall = DistanceToWall(focus_, from))
        from = focus_ + (from - focus_).Normalised() * *wall;

    // Needs the final place of the eye: after a wall has drawn it nearer, fewer people stand
    // between.
    HideWhoStandsBetween(from);
    constexpr float Glide = 0.5f;
    // The last line's glides may still run and would pull the eye elsewhere.
    moveTweener.Kill();
    rotateTweener.Kill();
    Ref<Node> eye = &camera->ThisNode();
    moveTweener = engine::MoveTo(eye, from, Glide);
    // The action begins once the camera has turned. Its name is copied, as the callback runs after
    // this call has returned.
    rotateTweener =
        engine::TurnTo(eye, Quaternion::LookAlong(way), Glide)
            .OnComplete({this, [this, action = std::string(talk.dialog_action)] { Act(action); }});
}

bool TalkView::IsBetween(Vector3 eye, Vector3 neck) const {
    constexpr float Reach = 0.8f;
    const Vector3 way = focus_ - eye;
    float part = std::clamp(Vector3::Dot(neck - eye, way) / Vector3::Dot(way, way), 0.f, 1.f);
    return (eye + way * part - neck).Length() < Reach;
}

// Hides people of the scene who stand in the way. Users and things are looked at in each frame by LateFrame.
void TalkView::HideWhoStandsBetween(Vector3 eye) {
    for (const auto& body : Node::FindBehaviours<VantaClient::CustomRoleController>()) {
        const Node& who = body->ThisNode();
        // Leaves out the speaker, and users, whom LateFrame handles.
        if (who.IsUnder(*target) || who.GetAbove<RoleBase>())
            continue;
        if (!IsBetween(eye, body->GetNeckPos()))
            continue;
        // Only renderers that are on are noted, so ShowThem doesn't switch on what was off before.
        for (const auto& renderer : who.GetAllBelow<engine::Renderer>())
            if (renderer->IsEnabled()) {
                renderer->SetEnabled(false);
                hidden_.push_back(renderer);
            }
    }
}

void TalkView::ShowThem() {
    // The list is emptied first, so a second call does nothing. A renderer may have gone in the
    // meantime.
    for (const auto& renderer : std::exchange(hidden_, {}))
        if (renderer)
            renderer->SetEnabled(true);
}

// Things in between dissolve as in front of the room's camera. Users are hidden wholly: this near, the face would be
// seen through their hair.
void TalkView::LateFrame() {
    auto camera = target ? CameraController::GetInstance()->GetCamera() : Ref<engine::Camera>();
    if (!camera)
        return;
    // The eye's present place, not its goal, as it may still be gliding.
    Vector3 eye = camera->ThisNode().Position();
    camera->watched = focus_;
    ShowUsers([&](const RoleBase& user) {
        constexpr float Neck = 1.1f;
        // A user who is the speaker stays visible. For others, a fixed height above their place
        // stands for the neck.
        return target->IsUnder(user.ThisNode()) ||
               !IsBetween(eye, user.ThisNode().Position() + Vector3::Up * Neck);
    });
}

void TalkView::Act(const std::string& action) {
    if (action.empty() || action == "0" || !target)
        return;
    auto act = [this](const Shared<engine::Clip>& clip) {
        // Looks at target again, as the clip may come after they have left the scene.
        if (clip && target)
            OnClip(clip);
    };
    AniController::GetInstance()->GetAinRes(action, line_.IfWanted(act));
}

void TalkView::OnClip(const Shared<engine::Clip>& clip) {
    // The own avatar is played by the controller. targetAnim stays unset, so Rest leaves it alone.
    if (OwnPlayer() && target == Ref<Node>(&OwnPlayer()->ThisNode())) {
        if (!CLoadComponent::GetInstance()->HasAvatar()) // not while riding, as they would stand up
            PlayerController::GetInstance()->PlayerReserved(clip, ClipEnd::Stays);
        return;
    }
    targetAnim = target->GetBelow<engine::Animator>();
    if (!targetAnim)
        return;
    // Noted before the clip is put in, so that Rest can fade back to it.
    oldState_ = targetAnim->Now().state;
    ConstantUtils::AnimatorOvrrideClip(targetAnim, clip);
}

void TalkView::Rest() {
    // Fades back only if the animator still has that state. OnNext, Finish and Destroyed all come
    // here, and clearing targetAnim below makes a repeated call do nothing.
    if (targetAnim && targetAnim->HasState(oldState_))
        targetAnim->CrossFade(oldState_, 0.2f);
    targetAnim = nullptr;
}
