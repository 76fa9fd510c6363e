#include "animaker/stage/UnsavedShow.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowSaving.h"

DESCRIBE(UnsavedShow, Behaviour)

void UnsavedShow::Created() {
    stage_ = Get<AnimationControl>();
    GoOnWith(""); // a show from the studio is a new one, too
}

// However the maker ends, also when the user goes to a room.
void UnsavedShow::Destroyed() {
    if (stage_->IsWhole()) // an incomplete one is offered again
        work_.Forget();
    if (offering_)
        Destroy(offering_);
}

void UnsavedShow::Open(const std::string& showId, const Callback<>& begin) {
    GoOnWith(showId);
    const Json last = work_.Last();
    if (last.IsNull())
        return begin();
    auto answer = [=, this](bool isWanted) {
        if (!isWanted) {
            work_.ForgetLast();
            return begin();
        }
        work_.Keep(last); // kept once more: the phone may end this run, too
        stage_->OpenUnsaved(last);
    };
    offering_ =
        UnsavedWork::Offer({this, answer}, showId.empty() ? "" : UnsavedWork::ReplacesNewer);
}

void UnsavedShow::GoOnWith(const std::string& showId) {
    work_.Forget();
    work_ = UnsavedWork("show " + showId);
}

void UnsavedShow::AppPaused(bool isPaused) {
    const bool isAnotherThere = !work_.Last().IsNull(); // the user is still asked about it
    if (!isPaused || isAnotherThere || !stage_->IsWhole())
        return;
    if (Get<ShowSaving>()->IsLost())
        work_.Keep(stage_->Unsaved());
    else
        work_.Forget();
}
