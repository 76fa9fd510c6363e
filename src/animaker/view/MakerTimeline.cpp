/*
 * Lays out time along the rows, turning ticks into pixels and back for the marker, the ruler and
 * whatever lies in a row. A time set from outside arrives in ChangeAniKeyChange, which moves the
 * marker or scrolls the rows beneath it. A drag or a scroll goes the other way:
 * ChangeAnimationNoeKey reads the tick under the marker and sends the stage there. `moved` tells
 * those who draw by tick that their places have changed. Two fingers on the rows change the scale,
 * by a factor in one style and by ticks per cell in the Simple one.
 */
#include "animaker/view/MakerTimeline.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/view/AniKeyBtn.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/gfx/Paint.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

DESCRIBE(MakerTimeline, Behaviour, FIELDS(KeyView, Length, Now, Part, Moves, Number))
DESCRIBE(MakerRuler, Visual)
DESCRIBE(AniMoveKey, Behaviour)
DESCRIBE(BlockEnd, Behaviour, FIELDS(end))

// The rows of a pose, from the top.
static constexpr std::pair<EAniBodyPart, const char*> BodyParts[] = {
    {EAniBodyPart::Head, "头部"},      {EAniBodyPart::Node, "脖子"},
    {EAniBodyPart::Yao, "腰部"},       {EAniBodyPart::LeftArm, "左臂"},
    {EAniBodyPart::RightArm, "右臂"},  {EAniBodyPart::LefftHand, "左手"},
    {EAniBodyPart::RightHand, "右手"}, {EAniBodyPart::LeftLeg, "左脚"},
    {EAniBodyPart::RightLeg, "右脚"},  {EAniBodyPart::All, "整体"}};

// -- The rows ------------------------------------------------------------------------------------------------------

void MakerTimeline::Created() {
    KeyView->moved.Add({this, [this](Vector2) { OnScrolled(); }});
}

// Part serves as the pattern for the rows of a pose. Each copy gets the enum's name, by which
// ShowRows finds it again, and a place right behind the one before, so the table's order is the
// order on the page.
void MakerTimeline::Init(const Ref<UIAnimationMaker>& view) {
    view_ = view;
    ThisNode().GetBelow<MakerRuler>(Inactive::Include)->Init(this);
    int place = Part->SiblingIndex();
    for (const auto& [part, name] : BodyParts) {
        auto row = Part->CopyAs(std::string(EnumName(part)), Part->Parent());
        row->SetSiblingIndex(++place);
        row->Find("Name/Text")->Get<engine::Label>()->SetText(Translated(name));
        row->GetBelow<AniKeyBtn>(Inactive::Include)->part = part;
    }
    // The pattern itself stays hidden. The search below starts at its parent, so it also meets
    // buttons that aren't copies; those without a body part are passed over.
    Part->SetActive(false);
    for (const auto& row : Part->Parent()->GetAllBelow<AniKeyBtn>(Inactive::Include))
        if (row->part != EAniBodyPart::None) {
            row->Init(view, this);
            rows_.push_back(row);
        }
    ShowRows();
    FitLength();
}

void MakerTimeline::ShowRows() {
    // Three cases: Simple shows the row of moves, Senior with body keys shows the body parts, and
    // Senior with camera keys shows neither.
    const bool isSimple = view_->Style() == EUIAnimationMakerStyple::Simple;
    const bool isCamera = view_->KeyChoose() == EUIAniKeyChoose::Camera;
    Moves->SetActive(isSimple);
    for (const auto& [part, name] : BodyParts)
        Moves->Parent()->Find(EnumName(part))->SetActive(!isSimple && !isCamera);
}

void MakerTimeline::RefeshKey() {
    // InputToNum only ever raises the count, so the rows don't shrink when keys are removed.
    InputToNum(std::max(view_->Keys().Count(), view_->MaxPlayNum()));
    FitLength();
    moved();
}

// -- Scrolling -----------------------------------------------------------------------------------------------------

float MakerTimeline::Width() const { return Length->Parent()->Rectangle().Width(); }
float MakerTimeline::Offset() const { return std::max(KeyView->Offset().x, 0.0f); }
// Noting the offset at once makes OnScrolled see no change for this move. Otherwise it would send
// the stage to the tick under the marker, though the time was set by somebody else.
void MakerTimeline::SetOffset(float offset) {
    KeyView->Stop();
    KeyView->SetOffset({offset, 0});
    shownOffset_ = Offset();
}

// There is always room behind the marker.
void MakerTimeline::FitLength() {
    // With 50 ticks at 60 pixels each, that is 3000 pixels and one more width of the view.
    Length->Rectangle().SetWidth(float(maxCount) * PerTick() + Width());
}

void MakerTimeline::OnScrolled() {
    if (Offset() == shownOffset_)
        return;
    shownOffset_ = Offset();
    constexpr float AtEnd = 0.99f;
    constexpr int More = 50;
    // Near the right end the rows grow by 50 cells, whatever a cell holds: at 10 ticks a cell that
    // is 500 ticks of 6 pixels, 3000 pixels at scale 1.
    if (KeyView->Position().x >= AtEnd) {
        maxCount += More * nowNumBiLi;
        FitLength();
    }
    // The marker keeps its place on the screen while the rows pass beneath it, so scrolling
    // changes the current tick as well.
    moved();
    ChangeAnimationNoeKey();
}

// -- The marker ----------------------------------------------------------------------------------------------------

float MakerTimeline::GetPosX() const {
    // Measured from the left edge of the tracks' parent, the same origin that XOf and TickAt use.
    return Now->Rectangle().AreaIn(*Length->Parent()).Centre().x -
           Length->Parent()->Rectangle().Area().x;
}
void MakerTimeline::SetPosX(float x) {
    auto& place = Now->Rectangle();
    place.SetAnchoredPosition(
        {place.AnchoredPosition().x + x - GetPosX(), place.AnchoredPosition().y});
}

void MakerTimeline::ChangeAnimationNoeKey() {
    constexpr double Rounding = 0.01; // far to the right, pixels aren't exact
    // A marker at 11.995 counts as tick 12, one at 11.98 still as 11.
    const int tick = int(std::floor(TickAt(GetPosX()) + Rounding));
    const auto& stage = view_->Stage();
    // While the show plays, the stage sets the time and the marker follows, so nothing is sent
    // back. The comparison spares the stage a move to the tick it is at already.
    if (stage && stage->eIKPickOnButtonStyple != EIKPickOnButtonStyple::Play &&
        tick != stage->GetNowKey())
        stage->KeyMove(tick);
}

// Tick 10 at 60 pixels a tick lies at 24 + 600 = 624. In a view 800 wide the marker goes there and
// the offset becomes 0. In one 500 wide a marker at 24 stays, and the rows scroll by 600, which
// puts tick 10 beneath it.
void MakerTimeline::ChangeAniKeyChange(int tick) {
    tick = std::max(tick, 0);
    // Room is made first, so that the offset asked for below lies within the rows.
    InputToNum(tick);
    FitLength();
    const float x = Inset + float(tick) * PerTick();
    if (x > Width()) {
        SetOffset(x - GetPosX());
    } else {
        SetOffset(0);
        SetPosX(x);
    }
    moved();
}

void MakerTimeline::SetText(int tick) { Number->SetText(ToText(tick + 1)); }

void MakerTimeline::DragMarker(float way) {
    const float x = GetPosX() + way;
    if (x < Inset || x > Width())
        return;
    SetPosX(x);
    ChangeAnimationNoeKey();
}

void AniMoveKey::OnDrag(const engine::PointerEvent& event) {
    ThisNode().GetAbove<MakerTimeline>()->DragMarker(event.DeltaIn(*ThisNode().Parent()).x);
}

void BlockEnd::OnDrag(const engine::PointerEvent& event) {
    // The sum keeps fractions of a tick, even where SetTick settles for a tick nearby. At 60
    // pixels a tick, three drags of 20 pixels make one whole tick.
    dragged_ += event.DeltaIn(ThisNode()).x / PerTick();
    SetTick(dragged_);
}

// -- Stretching time -----------------------------------------------------------------------------------------------

static bool HoldsSomething(const engine::Pointers::Finger& finger) {
    return finger.on && (finger.on->GetAbove<BlockEnd>() || finger.on->GetAbove<AniMoveKey>());
}

// Two fingers on the rows stretch time, and don't scroll until both are gone.
void MakerTimeline::PerFrame() {
    constexpr float Step = 20; // pixels
    const auto fingers = engine::Pointers::Down();
    // The exchange runs only when no finger is down, and it empties apart_, so this happens once
    // after a stretch and not in each frame without fingers.
    if (fingers.empty() && std::exchange(apart_, {})) {
        KeyView->Stop();
        KeyView->horizontal = true;
    }
    auto stretches = [this](const auto& finger) {
        auto under = engine::Pointers::At(finger.position);
        return under && under->IsUnder(*view_->GetFingerTouchView()) && !HoldsSomething(finger);
    };
    if (fingers.size() != 2 || !std::ranges::all_of(fingers, stretches))
        return;
    // The first frame with two fingers only notes their distance. From 200 pixels, 219 changes
    // nothing; 220 makes one step wider, and the next step counts from 220.
    const float apart = Vector2::Distance(fingers[0].position, fingers[1].position);
    if (!apart_) {
        KeyView->horizontal = false;
        apart_ = apart;
    } else if (std::abs(apart - *apart_) >= Step) {
        ChangeViewBiLi(apart > *apart_ ? 1 : -1);
        apart_ = apart;
    }
}

void MakerTimeline::ChangeViewBiLi(int direction) {
    if (direction == 0)
        return;
    if (view_->Style() != EUIAnimationMakerStyple::Simple) {
        constexpr float Least = 0.33f, Most = 2.7f, Step = 0.1f;
        return SetBiLi(std::clamp(scale_ + Step * float(direction), Least, Most));
    }
    // Wider means fewer ticks in a cell, so direction 1 goes from 10 to 5 and -1 from 10 to 50.
    // The step counts on finding the present level here, so SetBodyBiLi must be given one of these
    // numbers.
    constexpr int levels[] = {1, 5, 10, 50, 100};
    constexpr double longPressTime = 0.2;
    // PerFrame may ask for steps in quick succession; a level lasts at least this long before the
    // next one.
    if (Clock::Now() - steppedAt_ < longPressTime)
        return;
    const auto now = std::ranges::find(levels, nowNumBiLi);
    if (direction > 0 ? now == std::begin(levels) : now == std::end(levels) - 1)
        return;
    steppedAt_ = Clock::Now();
    SetBodyBiLi(*(now - direction));
}

void MakerTimeline::SetBiLi(float scale) {
    scale_ = scale;
    // The current tick is kept and the marker placed anew for it, which also refits the length and
    // tells the listeners.
    ChangeAniKeyChange(view_->NowTime());
}
void MakerTimeline::SetBodyBiLi(int level) {
    nowNumBiLi = level;
    // The factor of the other style is dropped, so a cell is 60 pixels wide again.
    scale_ = 1;
    ChangeAniKeyChange(view_->NowTime());
}

// -- The ruler -----------------------------------------------------------------------------------------------------

void MakerRuler::Init(const Ref<MakerTimeline>& timeline) {
    timeline_ = timeline;
    timeline->moved.Add({this, &MakerRuler::SetDirty});
}

void MakerRuler::Draw(engine::Paint& paint) {
    if (!timeline_)
        return;
    constexpr float NumberWidth = 150, Gap = 12, Line = 4, Height = 28;
    constexpr int Big = 5; // cells from one number to the next
    const Rect area = Area();
    const auto& look = engine::Theme::Current();
    const auto& type = look.type["tiny"];
    const int cell = timeline_->GetNowBiLi();
    // One cell more than reaches the right edge, so the last one in part is drawn too. The loop
    // begins a number's width left of the edge, because a number can still be seen when its line
    // has gone.
    const int last = int(timeline_->TickAt(area.width) / cell) + 1;
    // Layouts are kept from one drawing to the next, and new ones are added only when more numbers
    // are in sight than before.
    std::size_t used = 0;
    // The tick before number N begins the cell of that number.
    for (int i = std::max(int(timeline_->TickAt(-NumberWidth) / cell), 0); i <= last; ++i) {
        // With 10 ticks a cell the lines stand at 1, 10, 20 and so on, and number 10 lies at tick
        // 9, since ticks count from 0.
        const int number = i == 0 ? 1 : i * cell;
        const float x = timeline_->XOf(number - 1);
        const bool isBig = i % Big == 0;
        if (x >= 0 && x <= area.width)
            paint.Add({.area = {area.x + x, area.y + 4, Line, isBig ? Height : Height / 2},
                       .colour = look.colours[isBig ? "on_night_soft" : "night_raised"]});
        if (!isBig)
            continue;
        if (used == numbers_.size())
            numbers_.emplace_back().SetStyle({.size = type.size,
                                              .bold = type.bold,
                                              .colour = look.colours["on_night_soft"],
                                              .wraps = false});
        auto& text = numbers_[used++];
        text.SetText(ToText(number));
        text.SetBox({area.x + x + Gap, area.y, NumberWidth, area.height});
        PaintText(paint, text);
    }
}
