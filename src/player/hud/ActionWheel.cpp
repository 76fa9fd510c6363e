#include "player/hud/ActionWheel.h"

#include "engine/controls/TimeRing.h"
#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "inventory/BagList.h"
#include "player/actions/AniController.h"
#include "player/hud/GuideHead.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/CustomUtils.h"

#include <algorithm>

DESCRIBE(ActionWheel, Behaviour, FIELDS(wheel, chosen, chosenIcon, img_block))

using brask::uikit::Emvc;

constexpr float CdActTime = 3;                              // between two of them
constexpr const char* WheelStep = "ActiconWheel_BackHuman"; // of the guide

void ActionWheel::Created() {
    wheel->SetActive(false);
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::ON_BAGACT_CHANGE,
                                          brask::uikit::Listener{this, &ActionWheel::SetWheelIcon});
    SetWheelIcon();
    actions_.Ask(PROTOCOLS::bagActionList, {}, {this, &ActionWheel::OnWheel});
}
void ActionWheel::Destroyed() {
    Emvc::RemoveListener(GameCustomEvent::ON_BAGACT_CHANGE,
                         brask::uikit::Listener{this, &ActionWheel::SetWheelIcon});
}
void ActionWheel::Disabled() {
    IsTimeBlockOn = false; // the routine that resets it ends with the button
    if (!wheel || !chosen || !img_block)
        return; // the whole page is being destroyed
    Close();
    img_block->ThisNode().SetActive(false);
}

void ActionWheel::OnWheel(const Json& reply) {
    for (const auto& action : SharedCall::Rows<BagList>(reply["bag_list"]))
        if (action->item_pos > 0 && action->item_pos <= ActionWheelData::WheelSize)
            (*ActionWheelData::Pos2ActName)[action->item_pos] = {action->item_desc,
                                                                 action->item_icon};
    SetWheelIcon();
}

void ActionWheel::SetWheelIcon() {
    for (int place = 1; place <= ActionWheelData::WheelSize; ++place) {
        const auto* action = ActionWheelData::Pos2ActName->Get(place);
        bool isSet = action && !action->act_name.empty();
        auto slot = wheel->Child(place - 1);
        auto icon = slot->Find("img_act");
        icon->SetActive(isSet);
        slot->Find("txt_num")->SetActive(!isSet);
        if (isSet)
            PictureLoader::Show(icon->Get<engine::Picture>(), action->act_icon, DownType::Texture);
    }
}

// The first place takes the upper part of the screen, the last one all below. Held upright, it is as if the
// screen were lower, since the thumb reaches no further.
int ActionWheel::GetSection(int height, float pointer) {
    int section = height / (ActionWheelData::WheelSize + 6);
    constexpr float ends[] = {4.5f, 6, 7, 8, 9};
    int place = 1;
    for (float end : ends)
        if (pointer > float(height) - end * float(section))
            return place;
        else
            ++place;
    return place;
}

void ActionWheel::OnPointerDown(const engine::PointerEvent& event) {
    if (finger_)
        return;
    if (IsTimeBlockOn || GuideHead::Refuses(WheelStep))
        return engine::Focus::Set({}); // without the focus, the phone's back key works as usual
    finger_ = event.pointer;
    isTap_ = !wheel->IsSwitchedOn();
    wheel->SetActive(true);
    Choose(PlaceOf(event.over));
}

// A tap anywhere else closes it.
void ActionWheel::PerFrame() {
    if (finger_ || !wheel->IsSwitchedOn())
        return;
    for (const auto& finger : engine::Pointers::Down())
        if (finger.began)
            return Close();
}

int ActionWheel::PlaceOf(const Ref<Node>& over) const {
    for (int place = 1; place <= ActionWheelData::WheelSize; ++place)
        if (over && over->IsUnder(*wheel->Child(place - 1)))
            return place;
    return 0;
}

// While the finger is on the button, which the open wheel shows once more, it chooses nothing.
void ActionWheel::OnDrag(const engine::PointerEvent& event) {
    if (event.pointer != finger_)
        return;
    const bool isOnButton =
        event.over && event.over->IsUnder(ThisNode()) &&
        (!event.over->IsUnder(*wheel) || event.over->IsUnder(*wheel->Find("Held")));
    isTap_ = isTap_ && isOnButton;
    // Heights are in units of the page, as some phones draw it smaller, and above their own bars.
    constexpr int Height = 1080;
    const Node& page = engine::Canvas::Of(ThisNode())->Root().ThisNode();
    const float up = engine::Canvas::ToLocal(page, event.position).y - page.Rectangle().Area().y;
    const int under = PlaceOf(event.over); // beside the actions, only the height counts
    Choose(isOnButton ? 0 : under ? under : GetSection(Height, up));
}

void ActionWheel::Choose(int place) {
    ChooseActTab = place;
    for (int i = 0; i < ActionWheelData::WheelSize; ++i)
        wheel->Child(i)->Find("img-choose")->SetActive(i + 1 == place);
    const auto* action = ActionWheelData::Pos2ActName->Get(place);
    chosen->SetActive(action && !action->act_name.empty());
    if (chosen->IsSwitchedOn())
        PictureLoader::Show(chosenIcon, action->act_icon, DownType::Texture);
}

void ActionWheel::Close() {
    finger_.reset();
    wheel->SetActive(false);
    chosen->SetActive(false);
    if (engine::Focus::Has(ThisNode()))
        engine::Focus::Set({});
}

void ActionWheel::OnKey(const engine::InputEvent& event) {
    if (event.kind == engine::InputEvent::Kind::KeyDown &&
        (event.key == engine::Key::Back || event.key == engine::Key::Escape))
        Close();
}

void ActionWheel::OnPointerUp(const engine::PointerEvent& event) {
    if (event.pointer != finger_)
        return;
    finger_.reset();
    if (isTap_)
        return;
    Close();
    // The press also ends when the phone falls asleep or is turned.
    const bool isLifted = std::ranges::any_of(
        engine::Pointers::Lifted(), [&](const auto& one) { return one.pointer == event.pointer; });
    const auto* action = ActionWheelData::Pos2ActName->Get(ChooseActTab);
    if (!isLifted || !action || action->act_name.empty())
        return;
    if (GuideHead::IsGuided()) { // the guide only shows the wheel
        GuideHead::Refuses(WheelStep);
        return;
    }
    if (AniController::GetInstance()->PlayAni(action->act_name))
        StartRoutine(Rest());
}

Routine ActionWheel::Rest() {
    IsTimeBlockOn = true;
    img_block->ThisNode().SetActive(true);
    img_block->RunOutInGame(CdActTime);
    co_await Seconds(CdActTime);
    img_block->ThisNode().SetActive(false);
    IsTimeBlockOn = false;
}
