/*
 * Types out a guide's dialogue line by line, with the camera turned to the speaker if the step
 * asks for it. InitDialogue resets everything and asks for the lines; until OnTalks receives them
 * a lock makes the dialogue count as going on. After that UpdateDialogue moves from line to line,
 * called by taps and by the timer in PerFrame. The occlude callback blocks taps from the start and
 * lets them through once the last line is complete, or at once if there are no lines.
 */
#include "tasks/guide/steps/UINewbieGuide_Dialogue.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Label.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(UINewbieGuide_Dialogue, Behaviour, FIELDS(mText), METHODS(Btn_TiaoGuoBtn))
DESCRIBE(UINewbieGuide_Dialogue2D, UINewbieGuide_Dialogue)
DESCRIBE(UINewbieGuide_Dialogue3D, UINewbieGuide_Dialogue)

void UINewbieGuide_Dialogue::InitDialogue(const Callback<bool>& occlude,
                                          const std::string& dialogueId,
                                          const std::string& rotate) {
    ClearDialogueNPC();
    mText->SetText("");
    mIndex = -1;
    mClickDelay = 1;
    mOccludeActive = occlude;
    mRotate = rotate;
    mTalksData = nullptr;
    mDialogueIsLock = true;
    isActive = false;
    mNextTimeDelay = 0;
    occlude(true);
    // Makes answers to earlier requests unwanted, so a late one can't put its lines into this
    // dialogue. It must come before the new request.
    asked_.Next();
    TalksData::Ask(dialogueId, asked_.IfWanted(this, &UINewbieGuide_Dialogue::OnTalks));
}

// Without lines there is nothing to wait for.
void UINewbieGuide_Dialogue::OnTalks(const Shared<TalksData>& talks) {
    mDialogueIsLock = false;
    mTalksData = talks;
    if (!UpdateDialogue(false)) {
        ThisNode().SetActive(false);
        return mOccludeActive(false);
    }
    CreateDialogueNPC();
}

// -- Line by line ----------------------------------------------------------------------------------------------------

bool UINewbieGuide_Dialogue::UpdateDialogue(bool isNext) {
    // Returns whether the dialogue still goes on. A call while a line is being typed only
    // completes that line; the next call starts another.
    if (mDialogueIsLock)
        return true;
    if (isActive) {
        OnFinish();
        return true;
    }
    if (mIndex + 1 >= Count()) {
        // With two lines and mIndex at 1, a plain call moves it to 2 and DialogueIsNext turns
        // false. With isNext it stays at 1, and DialogueIsNext remains true.
        mIndex = isNext ? mIndex : Count();
        ClearDialogueNPC();
        return false;
    }
    if (isNext) {
        // Doesn't start the line here: PerFrame does so when this short delay has run out.
        mNextTimeDelay = 0.1f;
        return true;
    }
    ++mIndex;
    words = Translated(mTalksData->talkDatas[std::size_t(mIndex)]->dialog_content);
    // Holds the byte offset at which each character ends, so that a text is never cut inside one.
    // A one-byte character followed by a two-byte one gives 1 and 3.
    letters_.clear();
    for (std::size_t at = 0; at < words.size();) {
        engine::NextCharacter(words, at);
        letters_.push_back(at);
    }
    isActive = true;
    ShowLetters(0);
    return true;
}

void UINewbieGuide_Dialogue::ShowLetters(float count) {
    // The limit keeps the index below within letters_, and zero is handled apart because it has no
    // last letter.
    shown_ = std::min(count, float(letters_.size()));
    const auto whole = std::size_t(shown_);
    mText->SetText(whole == 0 ? "" : words.substr(0, letters_[whole - 1]));
}

void UINewbieGuide_Dialogue::PerFrame() {
    const float time = Clock::FrameTime();
    mClickDelay = std::max(mClickDelay - time, 0.f);
    if (isActive) {
        // Fractions add up in shown_: 20 letters at 0.05 seconds a frame make one letter each
        // frame. An empty line is finished in its first frame.
        ShowLetters(shown_ + time * float(letters_.size())); // a second for each line
        if (shown_ >= float(letters_.size()))
            OnFinish();
    } else if (mNextTimeDelay > 0 && (mNextTimeDelay -= time) <= 0 && mIndex + 1 < Count())
        UpdateDialogue(false);
}

void UINewbieGuide_Dialogue::OnFinish() {
    isActive = false;
    ShowLetters(float(letters_.size()));
    constexpr float Reading = 3;
    mNextTimeDelay = Reading;
    if (mIndex + 1 >= Count())
        mOccludeActive(false);
}

bool UINewbieGuide_Dialogue::DialogueIsNext() const { return mDialogueIsLock || mIndex < Count(); }

void UINewbieGuide_Dialogue::Btn_TiaoGuoBtn() {
    if (!GetClickDeley())
        UpdateDialogue(false);
}

void UINewbieGuide_Dialogue::Disabled() {
    asked_.Next();
    mDialogueIsLock = false; // the lines on their way are dropped, so nothing waits for them
    ClearDialogueNPC();
}

// -- Who speaks ------------------------------------------------------------------------------------------------------

static Ref<PlayerCamera> Rig() { return CameraController::GetInstance()->GetPlayerCamera(); }

void UINewbieGuide_Dialogue::CreateDialogueNPC() {
    // Expects a word and six numbers: "talkrotation;1;0;2;0;90;0" puts the node at (1, 0, 2) with
    // angles (0, 90, 0), and the 90 also turns the camera. With fewer parts the camera stays with
    // the player.
    auto parts = engine::Split(mRotate, ";");
    if (!mRotate.contains("talkrotation") || parts.size() < 7 || !Rig())
        return;
    auto part = [&](std::size_t i) { return engine::ToFloat(parts[i]); };
    mDialogueNPC = Create<Node>("DialogueNPC");
    mDialogueNPC->SetPosition({part(1), part(2), part(3)});
    mDialogueNPC->SetAngles({part(4), part(5), part(6)});
    Rig()->SetCharactor(mDialogueNPC, 0);
    Rig()->GuideSetCameraRotate(part(5), 180, 0);
}

void UINewbieGuide_Dialogue::ClearDialogueNPC() {
    if (!mDialogueNPC)
        return;
    // The camera goes back to the player before the node it follows is destroyed.
    if (Rig() && OwnPlayer())
        Rig()->SetCharactor(&OwnPlayer()->ThisNode(), 0);
    Destroy(std::exchange(mDialogueNPC, nullptr));
}

void UINewbieGuide_Dialogue3D::LateFrame() {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!mFollowObj || !camera)
        return;
    // Half a metre over the head if the model has such a node, otherwise 2.1 above its position.
    auto head = GameTool::FindTheChild(mFollowObj, "Head");
    const Vector3 place =
        head ? head->Position() + Vector3::Up * 0.5f : mFollowObj->Position() + Vector3::Up * 2.1f;
    if (!ConstantUtils::IsInView(place, camera))
        return;
    ThisNode().SetLocalPosition(
        Vector3(ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), place, camera)));
    const float distance = (place - camera->ThisNode().Position()).Length();
    // Shrinks with distance and with a wider field of view. At distance 60 the first factor is
    // 0.5; a field of view of 60 leaves it so, and one of 90 multiplies it by 0.8, which gives
    // 0.4.
    const float size = std::clamp(1 - distance / (distance + 60), 0.f, 1.f) *
                       (1 - (camera->fieldOfView - 60) / (camera->fieldOfView + 60));
    ThisNode().SetLocalScale(Vector3::One * size);
}
