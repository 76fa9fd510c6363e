/*
 * Shows the clips of an avatar end to end as blocks on the timeline and lets the user choose,
 * trim, re-time, copy and delete them. ShowAniClip brings the blocks in step with the manager's
 * list, while Place sets just their position and width and also runs when the timeline reports a
 * move. Edits alter the list first and then go through Changed, which redraws, renews the show's
 * length and sets the marker again. A dragged end writes straight into its clip and leaves the
 * costlier work to Cut when the drag ends. Clips are told apart by pointer, so a clone is another
 * clip.
 */
#include "animaker/view/MakerClips.h"

#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/UIAnimationMaker.h"
#include "engine/controls/Button.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MakerClips, Behaviour, FIELDS(PicItem, Hint))
DESCRIBE(UIAniClipPicMove, BlockEnd)

void MakerClips::Init(const Ref<UIAnimationMaker>& view) {
    view_ = view;
    PicItem->SetActive(false);
    view->Timeline()->moved.Add({this, &MakerClips::Place});
}

void MakerClips::SetAniPicMgr(const Shared<AniPicMgr>& clips) {
    // A choice belongs to the old list. The copied and the followed clip may stay, because Paste
    // and Follow look them up in the manager before they use them. Nothing is redrawn here.
    if (clips != aniPicMgr)
        chooseUIAniClipInfo = nullptr;
    aniPicMgr = clips;
}

// -- The blocks ----------------------------------------------------------------------------------------------------

void MakerClips::ShowAniClip() {
    const AniClips clips = aniPicMgr ? aniPicMgr->MItemDataList() : AniClips();
    // Blocks are added but not removed; surplus ones are switched off below. A block thus keeps
    // its index, and its handler looks the clip up at the tap instead of holding one that may be
    // replaced.
    while (blocks_.size() < clips.size()) {
        auto block = PicItem->Copy(&ThisNode());
        block->Get<engine::Button>()->clicked.Add(
            {this, [this, index = int(blocks_.size())] {
                 ChooseAniClipFun(aniPicMgr ? aniPicMgr->FindInfoById(index) : nullptr);
             }});
        blocks_.push_back(block);
    }
    // A choice that has left the list must go before ClipChosen and Show read it.
    if (chooseUIAniClipInfo && aniPicMgr->Find(chooseUIAniClipInfo) < 0)
        chooseUIAniClipInfo = nullptr;
    view_->ClipChosen();
    Hint->SetActive(clips.empty());
    for (std::size_t i = 0; i < blocks_.size(); ++i) {
        blocks_[i]->SetActive(i < clips.size());
        if (i < clips.size())
            Show(blocks_[i], clips[i], int(i));
    }
    // Place comes last: the loop switched on each block that has a clip, and Place switches those
    // out of sight off again.
    Place();
}

void MakerClips::Show(const Ref<Node>& block, const Shared<UIAniClipInfo>& clip, int index) {
    auto look = block->Get<engine::Picture>();
    look->SetFill(engine::Theme::Current().MoodOf(index));
    auto pose = block->Find("Pose");
    pose->SetActive(!clip->path.empty());
    block->Find("Own")->SetActive(clip->path.empty());
    PictureLoader::Show(pose->Get<engine::Picture>(), clip->path, DownType::Texture);
    const bool isChosen = clip == chooseUIAniClipInfo;
    look->SetRing(isChosen ? engine::Outline("card 6") : engine::Outline());
    for (const char* end : {"Start", "End"}) {
        auto handle = block->Find(end);
        handle->SetActive(isChosen);
        handle->Get<UIAniClipPicMove>()->Init(this, clip);
    }
}

// Only those in sight need a place.
void MakerClips::Place() {
    if (!aniPicMgr)
        return;
    constexpr float Gap = 4;
    const auto& timeline = view_->Timeline();
    const float most = ThisNode().Rectangle().Width();
    // Where a clip begins follows from the spans before it, so clips out of sight are added up
    // too.
    int from = 0;
    const AniClips& clips = aniPicMgr->MItemDataList();
    for (std::size_t i = 0; i < clips.size() && i < blocks_.size(); ++i) {
        const float x = timeline->XOf(from);
        // The gap comes off the width, which doesn't fall below it: at 2 a tick, 60 ticks give
        // 116, and 3 ticks give 4 instead of 2.
        const float width = std::max(float(clips[i]->Span()) * timeline->PerTick() - Gap, Gap);
        from += clips[i]->Span();
        blocks_[i]->SetActive(x < most && x + width > 0);
        if (blocks_[i]->IsSwitchedOn())
            blocks_[i]->Rectangle().PutFromTopLeft(engine::Axis::Horizontal, x, width);
    }
}

// -- Choosing ------------------------------------------------------------------------------------------------------

void MakerClips::ChooseAniClipFun(const Shared<UIAniClipInfo>& clip) {
    chooseUIAniClipInfo = clip == chooseUIAniClipInfo ? nullptr : clip;
    // Keys and music lose their choice when a clip is tapped, so that copy and delete have one
    // target.
    view_->ForgetChosenKeys();
    ShowAniClip();
}

void MakerClips::Forget() {
    chooseUIAniClipInfo = copyUIAniClipInfo = nullptr;
    ShowAniClip();
}

void MakerClips::OnPointerClick(const engine::PointerEvent&) { view_->OpenClipLibrary(); }

// -- Changing ------------------------------------------------------------------------------------------------------

void MakerClips::Changed() {
    ShowAniClip();
    view_->RefeshKey();
    view_->KeyMove(view_->NowTime());
    Follow();
}

// Does nothing for a clip that isn't in the list any more, so callers needn't check. followed_ is
// written last; a MarkerMoved during KeyMove can't wipe it.
void MakerClips::Follow(const Shared<UIAniClipInfo>& clip, int music) {
    if (!clip || !aniPicMgr || aniPicMgr->Find(clip) < 0)
        return;
    constexpr float FarRight = 0.75f; // of the rows, so that the moves before it stay in sight
    const auto& rows = view_->Timeline();
    // Three quarters of the row in ticks: a width of 800 at 2 a tick gives 300.
    rows->ChangeAniKeyChange(int(rows->Width() * FarRight / rows->PerTick()));
    view_->KeyMove(aniPicMgr->GetTimeByUIAniClipInfo(clip) + clip->Span());
    view_->Music()->SetNext(music);
    followed_ = clip;
}
// Passes a copy, since the other Follow takes a reference and followed_ itself may be emptied
// while the marker moves.
void MakerClips::Follow() { Follow(Shared(followed_), view_->Music()->Next()); }

void MakerClips::ChangeAniClipBiLi(bool longer) {
    constexpr int Least = 1, Most = 4;
    const auto clip = chooseUIAniClipInfo;
    // Without a choice the level is 0 and the index -1, so the check below ends it. Levels are
    // steps of 50 %, 1 to 4.
    const int level = clip ? clip->baseBiLi + (longer ? 1 : -1) : 0;
    const int index = clip ? aniPicMgr->Find(clip) : -1;
    if (index < 0 || level < Least || level > Most)
        return;
    // The factor is relative to the present level, with 2 for no change: from level 2 to 3 it is
    // 3, from 4 to 3 it is 1.5.
    auto changed = AniPicMgrTool::Clone(*clip, 2 * float(level) / float(clip->baseBiLi));
    changed->baseBiLi = level;
    aniPicMgr->Remove(clip);
    aniPicMgr->Insert(changed, index);
    chooseUIAniClipInfo = changed;
    // The clone replaces the old object, so whatever still pointed to that must follow, or Paste
    // and Follow would no longer find it.
    for (auto* held : {&followed_, &copyUIAniClipInfo})
        if (*held == clip)
            *held = changed;
    Changed();
}

bool MakerClips::Copy() {
    if (!chooseUIAniClipInfo)
        return false;
    // This is the clip itself, not a clone; trimming it before Paste changes what is pasted.
    copyUIAniClipInfo = chooseUIAniClipInfo;
    return true;
}

bool MakerClips::Paste() {
    // The source must still be in this list. After it was deleted, or with another avatar's
    // manager, nothing is pasted.
    if (!copyUIAniClipInfo || !aniPicMgr || aniPicMgr->Find(copyUIAniClipInfo) < 0)
        return false;
    auto copy = AniPicMgrTool::Clone(*copyUIAniClipInfo);
    aniPicMgr->Add(copy);
    Changed();
    return true;
}

bool MakerClips::DelectAniClip() {
    const auto clip = std::exchange(chooseUIAniClipInfo, nullptr);
    if (!clip || !aniPicMgr || aniPicMgr->Find(clip) < 0)
        return false;
    aniPicMgr->Delect(clip);
    auto avatar = view_->Avatar();
    // Counted after the removal, so it holds once the list is empty. The keys are set at tick 0
    // before Changed moves the marker again.
    if (aniPicMgr->TotalItemCount() == 0 && avatar) // the avatar keeps the pose that it has now
        for (const auto& bone : avatar->bonePicTarget)
            bone.keys->DicAdd(0);
    Changed();
    return true;
}

// The blocks are up to date already, because SetTick redraws them at each step of the drag.
void MakerClips::Cut() {
    view_->RefeshKey();
    if (view_->Stage())
        view_->Stage()->OnlyKeyMove();
    Follow();
}

// -- Its ends ------------------------------------------------------------------------------------------------------

void UIAniClipPicMove::Init(const Ref<MakerClips>& row, const Shared<UIAniClipInfo>& clip) {
    row_ = row;
    clip_ = clip;
}

// Counts within the clip's own frames, not along the timeline.
float UIAniClipPicMove::Tick() const { return float(IsLast() ? clip_->endTime : clip_->startTime); }

void UIAniClipPicMove::SetTick(float to) {
    const int tick = int(std::nearbyint(to));
    // At least one tick remains. With a start of 10 and allTime 90, an end dragged to 120 becomes
    // 90 and one dragged to 4 becomes 11; the start stays between 0 and one tick before the end.
    if (IsLast())
        clip_->endTime = std::max(std::min(tick, clip_->allTime), clip_->startTime + 1);
    else
        clip_->startTime = std::min(std::max(tick, 0), clip_->endTime - 1);
    row_->ShowAniClip();
}

void UIAniClipPicMove::OnEndDrag(const engine::PointerEvent&) { row_->Cut(); }
