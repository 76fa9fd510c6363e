// Who watches a show in the hall: figures first, then people, who say what the post's comments say. The pictures of those
// who like it rise over the figures.
#include "animaker/stage/ShowAvatar.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "chat/heads/DDTMessage.h"
#include "engine/animation/Timeline.h"
#include "media/shows/DongTaiPTK.h"
#include "media/shows/HallProxy.h"
#include "social/feed/CircleData.h"
#include "util/GameTool.h"

#include <ranges>

// Any but the last one, unless it is alone.
static Ref<Node> OneOf(const List<Ref<Node>>& nodes) {
    // The list must not be empty, for index 0 is read even then; the callers check first. With
    // five nodes the bound is 4, with one it stays 1, so that a lone node can be drawn.
    return nodes[GameTool::Random(0, std::max(1, int(nodes.size()) - 1))];
}
static Ref<Node> TakeOneOf(List<Ref<Node>>& nodes) {
    auto node = OneOf(nodes);
    nodes.Remove(node);
    return node;
}
// A seat of the hall is always in one of the three lists.
static Ref<Node> MoveOneOf(List<Ref<Node>>& from, List<Ref<Node>>& to) {
    auto seat = TakeOneOf(from);
    to.push_back(seat);
    return seat;
}
static Ref<Node> Sitting(const Ref<Node>& seat) {
    return seat && seat->ChildCount() > 0 ? Ref<Node>(seat->Child(0)) : nullptr;
}

// The seat knows in which pose one sits there.
static void Seat(const Ref<Node>& somebody, const Ref<Node>& seat) {
    ShowAvatar::Place(somebody, seat);
    auto timeline = seat->Get<engine::Timeline>();
    if (!timeline)
        return;
    // Whoever has a role controller below them is bound by that controller's node; anybody else is
    // bound by their own.
    auto role = somebody->GetBelow<VantaClient::CustomRoleController>();
    timeline->Bind("role", role ? Ref<Node>(&role->ThisNode()) : somebody);
    timeline->Play();
}

static void Free(const Ref<Node>& seat) {
    if (auto timeline = seat->Get<engine::Timeline>())
        timeline->Stop();
    if (auto somebody = Sitting(seat)) {
        // Leaving the seat before Destroy frees its first child at once: SitDown may seat a person
        // there right after, and Sitting must then find that person.
        somebody->SetParent(nullptr);
        Destroy(somebody);
    }
}

// -- Coming and going --------------------------------------------------------------------------------------------------

void DongTaiPTK::Run(const Routine& routine) { audience_.push_back(StartRoutine(routine)); }

void DongTaiPTK::ComeIn() {
    HideHeiYiRen();
    Run(ShowHeiYiRen());
}

void DongTaiPTK::HideHeiYiRen() {
    // The asking and the routines end before the seats are emptied, or a routine still running
    // could fill them again. Every living seat goes back to allAudioTrans, so the next ComeIn
    // starts with an empty hall.
    people_.End();
    for (const Routine& routine : std::exchange(audience_, {}))
        StopRoutine(routine);
    for (const std::string& guest : std::exchange(guests_, {}))
        CustomManager::Instance()->ClearLoadingPlayer(guest);
    for (Seats* seats : {&hasAudioTrans, &humanAudioTrans})
        for (const auto& seat : std::exchange(*seats, {}))
            if (seat) {
                Free(seat);
                allAudioTrans.push_back(seat);
            }
}

Routine DongTaiPTK::ShowHeiYiRen() {
    constexpr int Figures = 10;
    // Figures come only if at least one seat stays free: of 11 seats they take 10, while with
    // exactly 10 none comes. The show is asked for either way.
    if (int(allAudioTrans.size()) > Figures && !heiyiItem.empty())
        while (int(hasAudioTrans.size()) < Figures) {
            auto seat = MoveOneOf(allAudioTrans, hasAudioTrans);
            Seat(OneOf(heiyiItem)->CopyAs("figure", seat), seat);
            co_await Seconds(0.2);
        }
    GetCirclePostShowDataFun();
}

void DongTaiPTK::GetCirclePostShowDataFun() {
    if (auto post = Post())
        HallProxy::GetCirclePostShowData(people_, post->post_id,
                                         {this, &DongTaiPTK::ReadCirclePostShowData});
}

void DongTaiPTK::ReadCirclePostShowData(const Shared<CirClePostShowData>& show) {
    if (!hall_) // the hall's scene ends before the page
        return;
    Run(ShowRealHuman(show));
    Run(ShowPic(show));
}

// -- People ------------------------------------------------------------------------------------------------------------

Routine DongTaiPTK::ShowRealHuman(Shared<CirClePostShowData> show) {
    // Seats of figures count too, since SitDown clears them for people. With 15 free seats and 10
    // figures, 25 of 30 looks are made.
    const auto seats = allAudioTrans.size() + hasAudioTrans.size();
    WaitHumanNum = int(std::min(show->mould_list.size(), seats));
    // The count is read once, when the loop begins, so avatars that arrive while it runs can lower
    // WaitHumanNum without cutting the loop short.
    for (const auto& look : show->mould_list | std::views::take(WaitHumanNum)) {
        auto came = [=, this](const Ref<Node>& avatar) {
            // An avatar that couldn't be made counts as well, or the talk would wait for it
            // forever.
            if (avatar && hall_)
                SitDown(avatar);
            if (--WaitHumanNum == 0)
                WaitEndFun(show);
        };
        // The name is kept so that HideHeiYiRen can cancel the loading; the list's size makes it
        // unique within one run.
        guests_.push_back(Format("ShowHall/Guest{0}", guests_.size()));
        ShowAvatar::Make(guests_.back(), look->mould_wear, {this, came}, {.clotheffect = false});
        co_await NextFrame();
    }
}

void DongTaiPTK::SitDown(const Ref<Node>& avatar) {
    if (allAudioTrans.empty() && !hasAudioTrans.empty()) // a figure leaves its seat to the person
        Free(MoveOneOf(hasAudioTrans, allAudioTrans));
    // No seat is free and no figure is left to give way.
    if (allAudioTrans.empty())
        return Destroy(avatar);
    ShowAvatar::Hold(avatar);
    Seat(avatar, MoveOneOf(allAudioTrans, humanAudioTrans));
}

void DongTaiPTK::WaitEndFun(const Shared<CirClePostShowData>& show) {
    Run(ShowMessageContent(show));
}

// -- What they say -----------------------------------------------------------------------------------------------------

Routine DongTaiPTK::ShowMessageContent(Shared<CirClePostShowData> show) {
    // A copy, so that each seat is drawn at most once a round while humanAudioTrans keeps its
    // people.
    Seats silent = humanAudioTrans;
    int said = 0;
    for (const auto& comment : show->comment_list) {
        if (silent.empty())
            co_return;
        if (auto somebody = Sitting(TakeOneOf(silent)))
            dTMessage->ShowFun(true, somebody, comment->content);
        co_await Seconds(0.2);
        // Comments come in pairs: the first two 0.2 seconds apart, the third about 3.4 seconds
        // after the first, with everybody free to speak again.
        if (++said % 2 == 0) {
            co_await Seconds(3);
            silent = humanAudioTrans;
        }
    }
}

Routine DongTaiPTK::ShowPic(Shared<CirClePostShowData> show) {
    Seats plain = hasAudioTrans;
    int shown = 0;
    for (const auto& fan : show->start_list) {
        if (plain.empty())
            co_return;
        if (auto figure = Sitting(TakeOneOf(plain)))
            dTMessage->ShowTextureFun(false, figure, fan->avatar);
        co_await Seconds(0.2);
        if (++shown % 5 == 0) {
            co_await Seconds(2);
            // Drawn afresh from the figures there are now, since some may have left their seats to
            // people during the last five pictures.
            plain = hasAudioTrans;
        }
    }
}
