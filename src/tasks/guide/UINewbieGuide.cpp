/*
 * Shows one step of a guide at a time: a mask and a hand over the control to tap, with talk,
 * trigger, guide line and voice as the step's row asks. ShowGuild sets the parts up, and PerFrame
 * then looks for a missing target and watches for presses. Taps go through HandButtonFun, which
 * waits for the delay, the trigger and the guide line, and HandButtonCall ends the step.
 * mguideConfig is the step on show; it is emptied when the step is done or left.
 */
#include "tasks/guide/UINewbieGuide.h"

#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "npc/timeline/TalkView.h"
#include "platform/PalluPlatformSDK.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/guide/GuideCommand.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftTrigger.h"
#include "tasks/guide/steps/UINewbieGuide_Dialogue.h"
#include "tasks/guide/steps/UINewbieGuide_GuideLine.h"
#include "tasks/guide/steps/UINewbieGuide_Trigger.h"
#include "tasks/guide/steps/UINewbieGuide_Voice.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UINewbieGuide, Behaviour,
         FIELDS(mOccludeImg, mTriggerOccludeImg, mMaskDelay, mMaskOccludeImg, mMaskImg, mHandImg,
                SkipButton, mDialogue2D, mDialogue3D, mTrigger, mTriggerNPC, mGuideLine, mVoice),
         METHODS(Skip))

static bool IsSet(const std::string& field) { return !field.empty() && field != "0"; }
// The state is 0 when a step is shown and 1 when it is done; a step that is left reports nothing
// more.
static void Tell(GuideType type, const std::string& step, int state) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent_NewbieGuide(EnumName(type), step, state);
}

// The closing talk asks whether to stay.
static void OnLastAnswer(const int& answer) {
    *TalkView::onOptionClick = {};
    // Only answer 0 leaves the scene; with any other the handler is just taken off.
    if (answer == 0)
        Watcher::Dispatch(MessageTypes::RefreshScene_Back, Callback<>([] {
                              SendMessage(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, true);
                          }));
}

// -- A step ----------------------------------------------------------------------------------------------------------

void UINewbieGuide::Created() {
    for (const auto& part :
         {mOccludeImg, mTriggerOccludeImg, mMaskDelay, mMaskOccludeImg, mMaskImg, mHandImg})
        part->SetActive(false);
}

void UINewbieGuide::ShowGuild(const Shared<NewbieGuideConfig>& config) {
    // Must come first: the last step's button would otherwise keep its handler and count as a tap
    // for the new step.
    Unhook();
    mguideConfig = config;
    const auto& row = *config->mguide;
    const auto type = config->mGuideType;
    const bool isNewbie = type == GuideType::NewbieGuide;
    if (isNewbie && row.guide_line.empty() && row.guide_finger_pos != "jumpBtn")
        Watcher::Dispatch(MessageTypes::movehandleholdup);
    // Seconds before a tap counts. PerFrame counts them down and keeps mMaskDelay on meanwhile.
    mGuideDelay = isNewbie ? 0.1f : 1;
    searched_ = away_ = 0;
    // Noted now because mView turns empty when the page is destroyed. PerFrame can then tell a
    // step that lost its page from one that never had any.
    hasPage_ = bool(config->mView);
    isClicked_ = false;
    mMaskDelay->SetActive(true);
    mOccludeImg->SetActive(false);
    mTriggerOccludeImg->SetActive(false);
    mMaskOccludeImg->SetActive(false);
    SkipButton->SetActive(isNewbie);

    // The target comes before the talk, since SetOcclude looks at whether mMaskImg is on to choose
    // its blocker.
    FindTarget();
    SetFinger();
    SetConversationType();
    mTrigger->ThisNode().SetActive(IsSet(row.guide_trigge_id));
    if (IsSet(row.guide_trigge_id))
        mTrigger->InitTrigger(row.guide_trigge_id, row.guide_jump,
                              {this, [this](bool on) { mTriggerOccludeImg->SetActive(on); }},
                              {this, &UINewbieGuide::OnWidgetEnd});
    mGuideLine->ThisNode().SetActive(IsSet(row.guide_line));
    if (IsSet(row.guide_line))
        mGuideLine->InitGuideLine(row.guide_line, row.guide_camera,
                                  {this, &UINewbieGuide::OnWidgetEnd});
    mVoice->ThisNode().SetActive(IsSet(row.guide_voice));
    if (IsSet(row.guide_voice))
        mVoice->InitVoice(row.guide_voice, row.guide_voice_volume);
    if (isNewbie)
        Watcher::Dispatch(MessageTypes::NewbieGuide_Title, std::string(row.guide_desc));
    Tell(type, row.guide_id, 0);
    GuideCommand::WhenShown(row);
    mTriggerNPC->InitTrigger(row.guide_trigge_id_npc);
    if (row.guide_record == "1")
        SendMessage(GameCustomEvent::NewbieGuide_UpdateUserGuideStageCenter, type);
    // World guides have a fixed alpha; the others take it from their row.
    constexpr float World = 0.9f;
    SetMaskIngA(type == GuideType::WorldGuide ? World : row.guide_transparent);
    if (type == GuideType::end_talk)
        *TalkView::onOptionClick = &OnLastAnswer;
    if (isNewbie)
        SendMessage(GameCustomEvent::PhotoHideOther, true);
}

void UINewbieGuide::SetConversationType() {
    const auto& row = *mguideConfig->mguide;
    const bool talks = IsSet(row.guide_dialog_id);
    const bool isBubble = row.guide_dialog_type == "2";
    mDialogue2D->ThisNode().SetActive(talks && !isBubble);
    mDialogue3D->ThisNode().SetActive(talks && isBubble);
    if (!talks)
        return;
    // A bubble hangs on the step's own role, or on the one kept by the gift trigger if the step
    // names none.
    if (isBubble)
        mDialogue3D->Follow(mguideConfig->mRole ? mguideConfig->mRole
                                                : *NPCGuideSendGiftTrigger::mNpcguiderole);
    Ref<UINewbieGuide_Dialogue> widget = mDialogue2D;
    if (isBubble)
        widget = mDialogue3D;
    widget->InitDialogue({this, &UINewbieGuide::SetOcclude}, row.guide_dialog_id, row.guide_camera);
}

// Chooses between two blockers for the time of a talk. With a mask it is the one that Follow lays
// over the target, without a mask the general one. When `on` is false, both go off.
void UINewbieGuide::SetOcclude(bool on) {
    const bool hasMask = mMaskImg->IsSwitchedOn();
    mMaskOccludeImg->SetActive(on && hasMask);
    mOccludeImg->SetActive(on && !hasMask);
}

// -- What is to be tapped --------------------------------------------------------------------------------------------

bool UINewbieGuide::WantsTarget() const {
    return mguideConfig && mguideConfig->mType == 0 && mguideConfig->mView &&
           IsSet(mguideConfig->mguide->guide_finger_pos);
}

void UINewbieGuide::FindTarget() {
    mHandButtonRect = sizedBy_ = nullptr;
    if (WantsTarget()) {
        const auto& view = mguideConfig->mView;
        const std::string name = mguideConfig->mguide->guide_finger_pos;
        // The page itself may be the target. Hidden nodes are skipped, so a target that isn't
        // visible yet counts as missing and PerFrame searches again.
        mHandButtonRect = view->Name() == name ? view : view->FindDeep(name, Inactive::Skip);
        // Without a rectangle there is no area to lay the mask and the hand over.
        if (mHandButtonRect && !mHandButtonRect->HasRectangle())
            mHandButtonRect = nullptr;
        // Stays on the stick itself, which gives the place and size, while presses are tested
        // against the ring.
        sizedBy_ = mHandButtonRect;
        if (name == "sensing" &&
            mHandButtonRect) // a stick also answers on the ring around it, its parent
            mHandButtonRect = mHandButtonRect->Parent();
    }
    if (mHandButtonRect)
        Hook();
    mHandImg->SetActive(bool(mHandButtonRect));
    // The mask needs a target to leave open, so it stays off while none is found.
    mMaskImg->SetActive(mHandButtonRect && mguideConfig->mguide->guide_type == "1");
    Follow();
}

// A pedal has to be held: a short tap moves nobody.
static bool IsPedal(const NewbieGuideConfig& step) {
    return step.mguide->guide_finger_pos == "FrowardBtn";
}

// Other guides only show a place, and any tap leads on.
static bool WantsTap(const NewbieGuideConfig& step) {
    return step.mGuideType == GuideType::NewbieGuide || step.mGuideType == GuideType::WorldGuide;
}

void UINewbieGuide::Hook() {
    // A click would end a pedal's step too early, so it gets no handler and WatchTarget measures
    // the hold.
    if (!WantsTap(*mguideConfig) || IsPedal(*mguideConfig))
        return;
    // A target without a button leaves this empty, which hands it over to WatchTarget.
    mHandButton = mHandButtonRect->Get<engine::Button>();
    if (mHandButton)
        mHandButton->clicked.Add({this, &UINewbieGuide::OnClicked});
}
void UINewbieGuide::Unhook() {
    // Takes off just what Hook added, and does nothing if no button is hooked.
    if (auto button = std::exchange(mHandButton, nullptr))
        button->clicked.Remove({this, &UINewbieGuide::OnClicked});
    // A finger held on the old target must not count for the next one.
    held_.reset();
}
// Only noted here: the button's own action comes first, and may need this step.
void UINewbieGuide::OnClicked() { isClicked_ = mGuideDelay <= 0; }

// The designers' sizes for what has none yet.
static Vector2 HoleFor(Vector2 size, const std::string& place) {
    const bool isHome = place == "newhomeitem1";
    // Each side is judged by itself: 0 x 80 becomes 500 x 80, and 0 x 0 at newhomeitem1 becomes
    // 484 x 240.
    return {size.x < 1 ? isHome ? 484.f : 500.f : size.x,
            size.y < 1 ? isHome ? 240.f : 200.f : size.y};
}

void UINewbieGuide::Follow() {
    if (!mHandButtonRect || !sizedBy_)
        return;
    // The target lies on another page, so its area is converted to this node's space before the
    // parts are placed.
    const auto area = sizedBy_->Rectangle().AreaIn(ThisNode());
    const Vector2 hole = HoleFor({area.width, area.height}, mguideConfig->mguide->guide_trigge_pos);
    for (const auto& part : {mMaskImg, mMaskOccludeImg, mHandImg}) {
        part->SetLocalPosition(Vector3(area.Centre()));
        // The hand takes only the place and keeps its own size.
        if (part != mHandImg)
            part->Rectangle().SetSize(hole);
    }
    // The opening takes the corner radius of the target's picture, so it fits a rounded button.
    if (auto shape = sizedBy_->GetBelow<engine::Picture>())
        for (const auto& picture : mMaskImg->GetAllBelow<engine::Picture>())
            if (picture->ThisNode().Name() == "Image")
                picture->SetRadius(shape->Radius());
}

void UINewbieGuide::SetMaskIngA(float alpha) {
    // Inactive pictures are included, since the mask may still be off until its target is found.
    for (const auto& picture : mMaskImg->GetAllBelow<engine::Picture>(Inactive::Include))
        if (picture->ThisNode().Name().contains("Image")) {
            Colour colour = picture->Colour();
            colour.a = alpha;
            picture->SetColour(colour);
        }
}

// -- The hand --------------------------------------------------------------------------------------------------------

void UINewbieGuide::SetFinger() {
    const auto& row = *mguideConfig->mguide;
    if (auto degrees = engine::ParseNumber(row.guide_finger_direction))
        mHandImg->SetLocalAngles({0, 0, float(*degrees)});
    auto hand = mHandImg->Child(0);
    // The tween loops without end, so the last step's has to be stopped before another one moves
    // the same hand.
    engine::KillTweens(hand);
    enum { Click = 1, Move, Drag };
    const int kind = engine::ToInt(row.guide_finger_type);
    // Move and Drag sweep 120 to the side in 1.2 seconds, anything else makes a short tap in 0.5.
    // Halfway through a sweep, at part 0.5, the hand stands at 60.
    const Vector3 way = kind == Drag || kind == Move ? Vector3(120, 0, 0) : Vector3(14, -26, 0);
    engine::StartTween(hand, kind == Drag || kind == Move ? 1.2f : 0.5f,
                       [hand = hand, way](float part) { hand->SetLocalPosition(way * part); })
        .SetEase(engine::Ease::InOutSine)
        .SetLoops(-1, engine::TweenLoop::BackAndForth);
}

// -- In each frame ---------------------------------------------------------------------------------------------------

static bool CanBeSeen(const Node& node) {
    // A control faded to almost nothing counts as hidden, although its node is active.
    return node.IsActive() && engine::CanvasGroup::At(node).alpha > 0.01f;
}

void UINewbieGuide::PerFrame() {
    if (!mguideConfig)
        return;
    // The button's own action has run since the click was noted, so the step can end now.
    if (std::exchange(isClicked_, false))
        return HandButtonFun();
    const float time = Clock::FrameTime();
    const auto& page = mguideConfig->mView;
    // The page was destroyed, so the step is left without counting as done.
    if (hasPage_ && !page)
        return Leave();
    const bool isAway = page && !page->IsActive(); // hidden for a while, or for good
    constexpr float TooLong = 10;
    // Counts only time in a row, and not while the trigger still plays: after 6 seconds hidden,
    // one frame with the page visible starts again from 0.
    away_ = isAway && mTrigger->TriggerIsNext() ? away_ + time : 0;
    if (away_ > TooLong)
        return Leave();
    const bool isLost = WantsTarget() && (!mHandButtonRect || !CanBeSeen(*mHandButtonRect));
    if (isLost) { // rows come later than their page, and some buttons hide at times
        // Adds up over the whole step, also when the target is found and lost again.
        searched_ += time;
        // Unhooked before the search, which may find the same button again; its handler would
        // otherwise be added twice.
        Unhook();
        FindTarget();
    }
    // The search above already runs during the delay, but presses are not looked at yet.
    if (mGuideDelay > 0) {
        mGuideDelay -= time;
        mMaskDelay->SetActive(mGuideDelay > 0);
        return;
    }
    constexpr float Patience = 3;
    // A missing target holds presses back for 3 seconds in all. After that no mask is up and any
    // press may lead on, so the user isn't stuck on a step whose target never comes.
    if (isAway || (isLost && searched_ < Patience))
        return;
    // May end the step, which is why mguideConfig is tested again below.
    WatchTarget();
    auto isNew = [](const auto& finger) { return finger.began; };
    if (mguideConfig && (std::ranges::any_of(engine::Pointers::Down(), isNew) ||
                         std::ranges::any_of(engine::Pointers::Lifted(), isNew)))
        OnPress();
}

void UINewbieGuide::OnPress() {
    auto over = engine::Pointers::At(engine::Pointers::Position());
    const auto& page = mguideConfig->mView;
    if (over && (over->IsUnder(*SkipButton) ||
                 (page && !over->IsUnder(ThisNode()) && !over->IsUnder(*page))))
        return; // the tap was for another page, such as the question whether to skip
    Ref<UINewbieGuide_Dialogue> talk;
    if (mDialogue2D->ThisNode().IsActive())
        talk = mDialogue2D;
    else if (mDialogue3D->ThisNode().IsActive())
        talk = mDialogue3D;
    const bool hasMask = mMaskImg->IsSwitchedOn() && WantsTap(*mguideConfig);
    if (talk) {
        if (over && !over->IsUnder(ThisNode()) && over->GetAbove<engine::Button>())
            return; // on a button: the next step might come to lie under the finger
        // A press that comes too early, or that the talk uses for itself, goes no further.
        if (talk->GetClickDeley() || talk->UpdateDialogue(true))
            return;
        // The talk is over: the blocker leaves the target, and the step now waits for the target
        // itself to be tapped.
        if (hasMask)
            return SetOcclude(false);
        return HandButtonFun();
    }
    // With a mask, only the target ends the step, through OnClicked or WatchTarget. A trigger or a
    // guide line lets any press try, and HandButtonFun then checks whether they are through.
    const bool isWaiting = mTrigger->ThisNode().IsActive() || mGuideLine->ThisNode().IsActive();
    if (isWaiting || !hasMask)
        HandButtonFun();
}

// For a target that is no button, such as a stick: done once it is pulled or let go.
void UINewbieGuide::WatchTarget() {
    // A target with a button is left to OnClicked, and while the blocker is on, the talk isn't
    // over yet.
    if (mHandButton || !mHandButtonRect || !mMaskImg->IsSwitchedOn() ||
        mMaskOccludeImg->IsSwitchedOn() || !WantsTap(*mguideConfig))
        return;
    constexpr float Pulled = 20;
    constexpr double Long = 0.5;
    const bool isPedal = IsPedal(*mguideConfig);
    auto begins = [this](const engine::Pointers::Finger& finger) {
        // Only a finger that comes down on the target counts, not one that slides onto it from
        // elsewhere.
        auto over = finger.began ? engine::Pointers::At(finger.position) : Ref<Node>();
        return over && over->IsUnder(*mHandButtonRect);
    };
    auto isHolding = [this](const engine::Pointers::Finger& finger) {
        return held_ && held_->finger == finger.pointer;
    };
    bool isDone = false;
    for (const auto& finger : engine::Pointers::Down()) {
        // Remembers where and when the finger came down. From x 100, a pull to x 121 is done, as
        // 21 is more than 20; a pedal ignores pulls.
        if (begins(finger))
            held_ = {finger.pointer, finger.position, Clock::SinceStart()};
        else if (!isPedal && isHolding(finger) && (finger.position - held_->from).Length() > Pulled)
            isDone = true;
    }
    for (const auto& finger : engine::Pointers::Lifted()) {
        // The held finger is forgotten as it lifts, so each press is measured by itself.
        const auto held = isHolding(finger) ? std::exchange(held_, std::nullopt) : std::nullopt;
        // A pedal pressed at 10.0 seconds is done if it is let go after 10.5; a shorter hold
        // leaves the step open for another try.
        isDone |= isPedal ? held && Clock::SinceStart() > held->since + Long
                          : held || begins(finger); // a quick tap begins and ends in one frame
    }
    // Waits until both loops are through, because ending the step clears held_, which they read.
    if (isDone)
        HandButtonFun();
}

// -- Done ------------------------------------------------------------------------------------------------------------

void UINewbieGuide::HandButtonFun() {
    if (!mguideConfig || mGuideDelay > 0)
        return;
    if (mTrigger->ThisNode().IsActive() && !mTrigger->TriggerIsNext())
        return; // the timeline still plays
    if (mGuideLine->ThisNode().IsActive() && !mGuideLine->GuideLineIsNext())
        return;
    HandButtonCall();
}

// The trigger and the guide line report here when they end. With guide_auto "1" the step goes on
// without a tap and without the checks of HandButtonFun; otherwise it waits for a press.
void UINewbieGuide::OnWidgetEnd() {
    if (mguideConfig && mguideConfig->mguide->guide_auto == "1" && ThisNode().IsActive())
        HandButtonCall();
}

void UINewbieGuide::HandButtonCall() {
    // Taken out first, so the step ends only once even if something called below comes back here.
    auto config = std::exchange(mguideConfig, nullptr);
    mVoice->SetVoiceEnd();
    Tell(config->mGuideType, config->mguide->guide_id, 1);
    Unhook();
    // Switched off before the message, since what it sets off may show the next step on this same
    // node.
    ThisNode().SetActive(false);
    SendMessage(GameCustomEvent::NewbieGuide_UpdateUserGuide, config->mGuideType);
    // Uses the local config, as mguideConfig may already hold the next step.
    GuideCommand::WhenDone(*config->mguide);
}

// Hides the step, which is still due: its page shows it again when it opens.
void UINewbieGuide::Leave() {
    mguideConfig = nullptr;
    Unhook();
    ThisNode().SetActive(false);
    NewbieGuideController::GetInstance()->OnStepLeft();
}

// Both belong to another page; FindTarget looks them up again for the next step.
void UINewbieGuide::Disabled() { mHandButtonRect = sizedBy_ = nullptr; }

void UINewbieGuide::Skip() {
    // The handler holds no `this`, so the answer may come after the step has gone. A refusal
    // changes nothing, and the step goes on.
    HintBillboard::Show("提示", "要跳过引导吗？以后随时可以自己逛", Callback<bool>([](bool isSure) {
                            if (isSure)
                                NewbieGuideController::GetInstance()->UserGuideCompleteAll(
                                    GuideType::NewbieGuide);
                        }));
}
