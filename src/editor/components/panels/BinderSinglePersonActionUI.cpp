/*
 * Edits the places at an element: the pose taken there, where the person is, and what the limbs
 * hold on to. ReadPlaces fills places_ with the very actions of the component data, so changing
 * one changes the data. PlayAction chooses a place, rebuilds the figures under preview_ and ends
 * in ShowState, which brings the controls in line. When places come or go, ReadPlaces, ShowChips
 * and PlayAction run in this order. Data for two has three fixed places, data for one a list that
 * grows and shrinks.
 */
#include "editor/components/panels/BinderSinglePersonActionUI.h"

#include "components/framework/SceneElement.h"
#include "components/seats/DoublePersonActionSaveData.h"
#include "components/seats/SingPersonActionSaveData.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/RTCGizmoController.h"
#include "editor/components/libraries/ActionListUI.h"
#include "editor/components/panels/EditMark.h"
#include "editor/components/panels/PosedFigure.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "player/PlayerSet.h"

DESCRIBE(BinderSinglePersonActionUI, FoldingPanel,
         FIELDS(singAction_But, singAction_close_But, PersonPosition_But, hangPoint_But, clear_But,
                AddPlace_But, ActionName, Place, Parts))

using ObjComponentConfig::DoublePersonActionSaveData;
using ObjComponentConfig::SingPersonActionSaveData;
using ObjComponentConfig::UniversityActionData;

std::vector<ComponentClass> BinderSinglePersonActionUI::Relations() const {
    return {ComponentClass::BoxExtendSave, ComponentClass::IconPositonSave};
}

Shared<ObjComponentConfig::ComponentData> BinderSinglePersonActionUI::NewData() const {
    // The new data is of the same kind as the present one, which is why m_data is asked; anything
    // not for two gives data for one.
    if (IsForTwo())
        return Create<DoublePersonActionSaveData>();
    return Create<SingPersonActionSaveData>();
}
bool BinderSinglePersonActionUI::IsForTwo() const {
    return bool(m_data.As<DoublePersonActionSaveData>());
}

void BinderSinglePersonActionUI::Created() {
    FoldingPanel::Created();
    singAction_But->clicked.Add({this, [this] {
                                     DecComponentTotal::Instance()->actionListUI->Enter(
                                         {this, &BinderSinglePersonActionUI::OnAction});
                                 }});
    singAction_close_But->clicked.Add({this, &BinderSinglePersonActionUI::RemovePlace});
    AddPlace_But->clicked.Add({this, &BinderSinglePersonActionUI::AddPlace});
    PersonPosition_But->clicked.Add(
        {this, [this] {
             // The second figure is meant only at the second place of data for two. At the other
             // places the first one is edited.
             auto who = place_ == Second && IsForTwo() ? SecondPreson : FirstPerson;
             if (who)
                 EditMark::Choose(who->Get<PTCMoveGameBase>(), PersonPosition_But);
         }});
    hangPoint_But->clicked.Add({this, &BinderSinglePersonActionUI::FindNodePoint});
    clear_But->clicked.Add({this, &BinderSinglePersonActionUI::ClearPoints});
    // Toggles stand in the order of the part numbers, which begin at 1: toggle 0 switches part 1.
    // The same shift by one is used wherever Parts is walked.
    for (int i = 0; i < int(Parts.size()); ++i)
        Parts[std::size_t(i)]->changed.Add(
            {this, [this, part = AnimatorNodeType(i + 1)](bool on) { ButClick(part, on); }});
}

void BinderSinglePersonActionUI::DataSet() {
    FoldingPanel::DataSet();
    // The chips need the places, and PlayAction ends by switching on the chip of its place, so
    // both come before it.
    ReadPlaces();
    ShowChips();
    PlayAction(0);
}

void BinderSinglePersonActionUI::Exit() {
    FoldingPanel::Exit();
    Clear();
}

// -- The places ------------------------------------------------------------------------------------------------------

static Shared<UniversityActionData> SitDown(float aside) {
    auto action = Create<UniversityActionData>();
    action->actionName = "坐下";
    action->actionDesc = "sitdown";
    action->LocalPosition = {aside, 0, 0};
    // The icon starts one unit above the place.
    action->iconLoaclPosition = {aside, 1, 0};
    action->endLocalPosition = {aside, 0, 0.8f}; // in front of the thing
    return action;
}

void BinderSinglePersonActionUI::ReadPlaces() {
    places_.clear();
    if (auto two = m_data.As<DoublePersonActionSaveData>()) {
        for (Action* action : {&two->FirstAction, &two->SecondAction, &two->ThirdAction}) {
            // A missing action is created in the data itself, so data for two has all three places
            // afterwards. The first and third belong to the same person and share the side at
            // -0.4; the second sits at 0.4.
            if (!*action)
                *action = SitDown(action == &two->SecondAction ? 0.4f : -0.4f);
            places_.push_back(*action);
        }
    } else if (auto one = m_data.As<SingPersonActionSaveData>()) {
        // Empty entries leave the data too, not just places_, because RemovePlace uses an index
        // into places_ for the data's list.
        std::erase(one->BinderActionLists, nullptr);
        places_ = one->BinderActionLists;
    }
}

// As many people may be there as there are places, unless somebody has said otherwise.
void BinderSinglePersonActionUI::AddPlace() {
    // Needs data for one. ShowChips hides the button for two, and OnAction comes here only without
    // places, which ReadPlaces rules out for two.
    auto data = m_data.As<SingPersonActionSaveData>();
    auto& actions = data->BinderActionLists;
    // Compared before the list grows: 2 places with a limit of 2 get a limit of 3, while a limit
    // of 1 stays 1.
    if (data->personLimits == int(actions.size()))
        ++data->personLimits;
    auto action = actions.empty() ? SitDown(0) : engine::Clone(actions.back());
    // The copy of the last place moves 0.6 aside, and MoveAndRotate takes its icon and its way out
    // along: from x 0 all three go to 0.6.
    if (!actions.empty())
        MoveAndRotate(action, action->LocalPosition + Vector3{0.6f, 0, 0}, action->LocalRotate);
    actions.push_back(action);
    ReadPlaces();
    ShowChips();
    PlayAction(int(places_.size()) - 1);
}

void BinderSinglePersonActionUI::RemovePlace() {
    auto data = m_data.As<SingPersonActionSaveData>();
    if (!data || places_.empty())
        return;
    auto& actions = data->BinderActionLists;
    // The limit follows as long as it equals the number of places, but stays at 1 or more.
    // Removing the last place leaves a limit of 1 with 0 places; adding one then finds them
    // unequal and keeps the 1, which fits again.
    if (data->personLimits == int(actions.size()))
        data->personLimits = std::max(1, data->personLimits - 1);
    // place_ fits this list as well, since ReadPlaces copies it in order and without gaps.
    actions.erase(actions.begin() + place_);
    ReadPlaces();
    ShowChips();
    // The place before is chosen: after 2 comes 1. After 0 it stays 0, which PlayAction accepts
    // even if no place is left.
    PlayAction(std::max(0, place_ - 1));
}

void BinderSinglePersonActionUI::ShowChips() {
    // Goes through a copy of the children, because DestroyNow changes the real list. Place is the
    // pattern for the chips and stays, as do children without a toggle.
    for (Node* chip : std::vector(Place->Parent()->Children()))
        if (Ref(chip) != Place && chip->Get<engine::Toggle>())
            DestroyNow(chip);
    for (int i = 0; i < int(places_.size()); ++i) {
        // ShowState finds the chip by this name, so both have to build it alike.
        auto chip = Place->CopyAs("place" + ToText(i), Place->Parent());
        chip->SetActive(true);
        static constexpr const char* forTwo[] = {"先来的人", "后来的人", "两人时先来的"};
        ShowTranslated(chip->GetBelow<engine::Label>(Inactive::Include),
                       IsForTwo() ? forTwo[i] : ToText(i + 1));
        // Going off is ignored, or the chip that is being left would choose its own place again.
        chip->Get<engine::Toggle>()->changed.Add({this, [this, i](bool isOn) {
                                                      if (isOn)
                                                          PlayAction(i);
                                                  }});
    }
    AddPlace_But->ThisNode().SetLastSibling();
    AddPlace_But->ThisNode().SetActive(!IsForTwo());
}

// -- Who is seen there -----------------------------------------------------------------------------------------------

void BinderSinglePersonActionUI::Clear() {
    auto gizmo = RTCGizmoController::GetInstance();
    // The gizmo lets go before its target is destroyed with the preview. A target outside the
    // preview is kept.
    if (auto target = gizmo->TargetObject(); target && preview_ && target->IsUnder(*preview_))
        gizmo->OnTargetObjectChanged({});
    FirstPerson = SecondPreson = nullptr;
    DestroyNow(std::exchange(preview_, nullptr)); // at once, see EditMark::Remove
}

void BinderSinglePersonActionUI::PlayAction(int place) {
    Clear();
    place_ = place;
    // Without places only the index is set: no figure is built, and ShowState shows that nothing
    // is chosen.
    if (place < int(places_.size())) {
        preview_ = Create<Node>("preview", &m_selement->ThisNode());
        const Action& action = places_[std::size_t(place)];
        bool isSecond = IsForTwo() && place == Second;
        (isSecond ? SecondPreson : FirstPerson) = ShowPerson(action, isSecond);
        // For two, the other person is shown too, except at the place of somebody alone. Choosing
        // the second place puts the first person where they are when there are two; choosing that
        // place puts the second one at theirs.
        if (IsForTwo() && place != Alone)
            (isSecond ? FirstPerson : SecondPreson) =
                ShowPerson(places_[isSecond ? Together : Second], !isSecond);
    }
    ShowState();
}

// Plain figures: whoever comes there looks different.
Ref<PlayerSet> BinderSinglePersonActionUI::ShowPerson(const Action& action, bool isSecond) {
    auto figure = engine::BuildTemplate("Model/mannequin", preview_);
    auto target = figure->Add<UniversityModelData>();
    target->UpdataLocalPosition(action->LocalPosition);
    target->UpdataLocalRotate(action->LocalRotate);
    // Each callback brings one half of the placement and takes the other from the action. They
    // hold the action itself and not its index, so a figure keeps editing the action it was built
    // for.
    target->EnterLocalEvent(
        {this, [=, this](Vector3 at) { MoveAndRotate(action, at, action->LocalRotate); }},
        {this,
         [=, this](Vector3 angles) { MoveAndRotate(action, action->LocalPosition, angles); }});
    figure->Add<PosedFigure>()->PlayClip(action->actionDesc);
    auto limbs = figure->Add<PlayerSet>();
    // The points hang under the preview and not under the figure, so Clear removes them with it;
    // isSecond tells the two people's points apart.
    limbs->AddHangPoint(isSecond, action->allNodesData, preview_, true);
    return limbs;
}

// The icon and where one gets up go with it.
void BinderSinglePersonActionUI::MoveAndRotate(const Action& action, Vector3 place,
                                               Vector3 angles) {
    // The rotation that leads from the old angles to the new ones. It turns the way out along with
    // the person: after a half turn about y, a way out 0.8 in front lies 0.8 behind.
    auto turn =
        Quaternion::FromAngles(angles) * Quaternion::FromAngles(action->LocalRotate).Inverse();
    // Way, height and icon are worked out from the old position, so LocalPosition and LocalRotate
    // may be overwritten only at the end.
    Vector3 way = action->endLocalPosition - action->LocalPosition;
    // The way out keeps its height, so raising or tilting the person does not lift it.
    float ground = action->endLocalPosition.y;
    action->iconLoaclPosition += place - action->LocalPosition;
    action->endLocalPosition = place + turn * way;
    action->endLocalPosition.y = ground;
    action->LocalPosition = place;
    action->LocalRotate = angles;
}

void BinderSinglePersonActionUI::OnAction(const Shared<AnimatorEditor::PersonList>& pose) {
    // AddPlace also chooses the new place, so place_ is a valid index from here on.
    if (places_.empty())
        AddPlace();
    auto& action = places_[std::size_t(place_)];
    action->actionName = pose->info;
    action->actionDesc = pose->desc;
    action->actionIcon = pose->pathUrl;
    // The figure was built with the old pose and is replaced by one in the new pose.
    PlayAction(place_);
}

// -- What they hold on to --------------------------------------------------------------------------------------------

void BinderSinglePersonActionUI::ButClick(AnimatorNodeType part, bool on) {
    bool isSecond = IsForTwo() && place_ == Second;
    auto who = isSecond ? SecondPreson : FirstPerson;
    // Without a figure there is nobody to hold on, and ShowState puts the toggle back to what the
    // data says.
    if (!who)
        return ShowState();
    auto& points = places_[std::size_t(place_)]->allNodesData;
    if (!on) {
        // Empty points go along with those of the part that was switched off.
        std::erase_if(points, [&](const auto& point) {
            return !point || point->animatorNodeType == int(part);
        });
        who->ClearIK(part);
        // Has to come before RemovePoint, while the point can still be found and compared with the
        // gizmo's target.
        if (auto point = PlayerSet::PointOf(isSecond, preview_, part);
            point && point == RTCGizmoController::GetInstance()->TargetObject())
            RTCGizmoController::GetInstance()->OnTargetObjectChanged({});
        PlayerSet::RemovePoint(isSecond, preview_, part);
    } else if (auto point = who->CreatNode(part, preview_)) {
        // Stored in the action first, then shown and given to the gizmo. If no point could be
        // made, nothing is stored and ShowState switches the toggle off again.
        points.push_back(point);
        who->AddHangPoint(isSecond, {point}, preview_, true);
        RTCGizmoController::GetInstance()->OnTargetObjectChanged(
            PlayerSet::PointOf(isSecond, preview_, part));
    }
    ShowState();
}

void BinderSinglePersonActionUI::ClearPoints() {
    // Goes through ButClick, so that the stored point, the limb and the gizmo are released
    // together for each part.
    for (int i = 0; i < int(Parts.size()); ++i)
        if (Parts[std::size_t(i)]->IsOn())
            ButClick(AnimatorNodeType(i + 1), false);
}

void BinderSinglePersonActionUI::FindNodePoint() {
    bool isSecond = IsForTwo() && place_ == Second;
    for (int i = 0; i < int(Parts.size()); ++i) {
        // Goes on after the part found last and wraps round, so repeated clicks visit the parts in
        // turn: with 1 and 3 of four toggles on, 1 is followed by 3 and then by 1 again. If none
        // is on, a full round brings point_ back to where it was and the gizmo stays as it is.
        point_ = (point_ + 1) % int(Parts.size());
        if (Parts[std::size_t(point_)]->IsOn())
            return RTCGizmoController::GetInstance()->OnTargetObjectChanged(
                PlayerSet::PointOf(isSecond, preview_, AnimatorNodeType(point_ + 1)));
    }
}

void BinderSinglePersonActionUI::ShowState() {
    bool isThere = place_ < int(places_.size());
    // Without places an empty action takes the role, which leaves the toggles off and shows the
    // prompt to choose.
    auto action = isThere ? places_[std::size_t(place_)] : Create<UniversityActionData>();
    // The description serves as the name where the action has none.
    const std::string name = action->actionName.empty() ? action->actionDesc : action->actionName;
    ShowTranslated(ActionName, name.empty() ? "选择动作" : name);
    // The toggles follow the stored points, and silently, because a reported change would run
    // ButClick and alter those points.
    for (int i = 0; i < int(Parts.size()); ++i)
        Parts[std::size_t(i)]->SetOnSilently(
            std::ranges::any_of(action->allNodesData, [i](const auto& point) {
                return point && point->animatorNodeType == i + 1;
            }));
    // The three places of data for two are fixed, so they cannot be removed.
    singAction_close_But->ThisNode().SetActive(isThere && !IsForTwo());
    // Silently again: the chip's handler calls PlayAction, which ends here.
    if (auto chip = Place->Parent()->Find("place" + ToText(place_)))
        chip->Get<engine::Toggle>()->SetOnSilently(true);
}
