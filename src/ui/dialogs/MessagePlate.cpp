/*
 * Shares one place on the screen between plates and picks the look of each message. `taken` holds
 * the plate that got the place last in this world, and its `until_` tells how long others have to
 * wait. Mark comes before Take, because it sets the `isCount_` by which FindRoom chooses the
 * height; Take then starts the routine that calls FindRoom until the time is up.
 */
#include "ui/dialogs/MessagePlate.h"

#include "engine/ui/Backdrop.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(AboveMessages, Behaviour)
DESCRIBE(MessagePlate, Behaviour, FIELDS(done, other, words))

static PerWorld<Ref<MessagePlate>> taken;

bool MessagePlate::Take(double seconds) {
    Ref<MessagePlate>& by = *taken;
    // The holder may take its place again, which sets a new end. With Take(3) at 10 the place is
    // held until 13: another plate is refused at 12 and accepted at 13. A holder that is gone or
    // inactive gives way at once.
    if (by && by != this && by->ThisNode().IsActive() && by->until_ > Clock::Now())
        return false;
    by = this;
    until_ = Clock::Now() + seconds;
    StopAllRoutines();
    StartRoutine(IEFindRoom());
    return true;
}

// Looks again and again, since a dialog may open meanwhile.
Routine MessagePlate::IEFindRoom() {
    for (; until_ > Clock::Now(); co_await Seconds(0.2f))
        FindRoom();
}

// On a screen held sideways dialogs reach up to its place. Above them there is nothing to read.
void MessagePlate::FindRoom() {
    constexpr float Above = 216, Below = -108;
    const auto isInSight = [](const auto& dialog) { // an answered one fades out, and stays there
        const auto shown = engine::CanvasGroup::At(dialog->ThisNode());
        return shown.alpha > 0 && shown.blocksPointers;
    };
    // Above wins when both hold.
    const bool isAbove = *LandScapeChange::isLandscape &&
                         std::ranges::any_of(Node::FindBehaviours<engine::Backdrop>(), isInSight);
    const bool isBelow = (isCount_ && !*LandScapeChange::isLandscape) ||
                         !Node::FindBehaviours<AboveMessages>().empty();
    ThisNode().Parent()->Rectangle().SetAnchoredPosition({0, isAbove   ? Above
                                                             : isBelow ? Below
                                                                       : 0});
}

// Ends the FindRoom loop too, at its next look.
void MessagePlate::Leave() { until_ = 0; }

void MessagePlate::Mark(const std::string& message) {
    // "没有保存成功" contains "成功" but also "没有", so it gets no tick.
    bool hasSucceeded =
        (message.contains("成功") || message.ends_with("完成")) && !message.contains("没有");
    isCount_ = engine::ParseInteger(message).has_value();
    done->SetActive(hasSucceeded);
    other->SetActive(!hasSucceeded && !isCount_);
    ThisNode().Get<engine::Picture>()->SetFill(isCount_ ? "accent gradient" : "night");
    words->SetStyle(isCount_ ? "display" : "name");
    words->SetColour(engine::Theme::Current().colours[isCount_ ? "ink" : "on_night"]);
}
