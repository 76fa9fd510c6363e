/*
 * Runs the dressing page around a sheet that has three heights. OnCreate finds the nodes and hangs
 * the dragging on the handle; Drag then moves the sheet freely, and DragEnd lets it settle through
 * BottomMoveTo. Opening a list puts owned pieces first and, for a kind that is divided further,
 * builds a row of chips, each of which asks UICharacterModel for its smaller kind. thirds_ keeps
 * every chip beside its record, so the marks for new pieces can change without building the row
 * again. OnCreate has to come before OnActive, which already sets the height of the sheet.
 */
#include "avatar/older/CustomRoleView.h"

#include "avatar/CustomManager.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/UGUIDargEvent.h"
#include "util/GameTool.h"

DESCRIBE(CustomRoleView, UICharacterView)

constexpr float Heights[] = {560, EditorCamera::SheetHeight, 1700}; // of the sheet

void CustomRoleView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "CustomRole/UICustomRole";
    // Without the stage, layer and cover stay as BaseView left them; the prefab is the same in
    // both cases.
    if (!SceneRoleSceneCont::GetInstance())
        return;
    mViewCfgData.mRootNodeLayer = UILayer::Popup; // other pages are hidden there
    mViewCfgData.mCovers = Covers::Nothing;
}

void CustomRoleView::OnCreate() {
    UICharacterView::OnCreate();
    bottom = mFrameObj->Find("Sheet");
    foot = mFrameObj->Find("Foot");
    auto handle = bottom->Find("Handle")->Get<UGUIDargEvent>();
    handle->onDrag = {
        this, [this](const engine::PointerEvent& event) { Drag(event.DeltaIn(*mFrameObj).y); }};
    handle->onEndDrag = {this, [this](const engine::PointerEvent&) { DragEnd(); }};
}

void CustomRoleView::OnActive() {
    UICharacterView::OnActive();
    BottomMoveTo(1, 0);
    if (mIsCreate)
        BindMsg(GameCustomEvent::BackBtn_RoleCreate,
                {this, &CustomRoleView::BackBtn_RoleCreateFun});
}

void CustomRoleView::OnDeactive() {
    UnBindMsg(GameCustomEvent::BackBtn_RoleCreate, // others still follow the stage
              {this, &CustomRoleView::BackBtn_RoleCreateFun});
    later_.Kill();
    UICharacterView::OnDeactive();
}

void CustomRoleView::Begin() {
    using enum ECharacterTopFuntionType;
    // When a role is being created no page shows here: NewCustomRoleController calls
    // FromRoleCreateInit after opening, and that begins the steps.
    if (!mIsCreate)
        ShowPages({Face, Cloth, Body, Create}, Cloth);
}

// -- The sheet -----------------------------------------------------------------------------------------------------

void CustomRoleView::BottomMoveTo(int position, float seconds) {
    // Set when the slide starts, not when it ends, so CloseElementList already sees where the
    // sheet is going. The position is an index into Heights and isn't checked: 0 to 2.
    CurBottomPos = position;
    // A slide still under way would go on writing its own heights against this one.
    slide_.Kill();
    auto& sheet = bottom->Rectangle();
    if (seconds <= 0)
        sheet.SetHeight(Heights[position]);
    else
        slide_ = engine::StartTween(
            bottom, seconds, [=, this, from = sheet.Height(), to = Heights[position]](float t) {
                bottom->Rectangle().SetHeight(engine::Mix(from, to, t));
            });
    if (std::exchange(isPanelLow, position == 0) != isPanelLow)
        UICharacterController::GetInstance()->SeeCurrent();
}

void CustomRoleView::Drag(float way) {
    // Otherwise a running slide would pull the sheet away from the finger.
    slide_.Kill();
    auto& sheet = bottom->Rectangle();
    // Stays within 560 and 1700: at 1650, a way of 100 gives 1700, not 1750. CurBottomPos keeps
    // its old value until DragEnd.
    sheet.SetHeight(std::clamp(sheet.Height() + way, Heights[0], Heights[2]));
}

void CustomRoleView::DragEnd() {
    const float height = bottom->Rectangle().Height();
    // Each comparison adds 1 once the sheet is past the middle between two heights. Were the usual
    // height 1000, the limits would be 780 and 1350, so 900 gives 1 + 0, the usual position.
    BottomMoveTo((height >= (Heights[0] + Heights[1]) / 2) +
                     (height >= (Heights[1] + Heights[2]) / 2),
                 0.2f);
}

// -- Lists -------------------------------------------------------------------------------------------------------

void CustomRoleView::CloseElementList() {
    UICharacterView::CloseElementList();
    bottom->Find("ThirdKinds")->SetActive(false);
    // Only a low sheet is brought back to the usual height; one that was pulled high stays there.
    if (CurBottomPos == 0)
        BottomMoveTo(1, 0.5f);
}

// What the user owns comes first.
void CustomRoleView::OpenElementList(const List<Element>& elements, int page) {
    List<Element> sorted;
    // Two passes keep the given order within the owned and within the others. haved has to be 0 or
    // 1 for this.
    for (bool isOwned : {true, false})
        std::ranges::copy_if(elements, std::back_inserter(sorted),
                             [=](const Element& element) { return element->haved == isOwned; });
    UICharacterView::OpenElementList(sorted, page);
    auto kind = UICharacterModel::Get()->CurType();
    // Later pages, and kinds already narrowed to a third one, leave the row and its chosen chip as
    // they are.
    if (page == 1 && kind->type_third_id.empty())
        ShowThirdKinds(kind);
}

// Some kinds of clothes fall into smaller ones. All of it shows until one of those is chosen.
void CustomRoleView::ShowThirdKinds(const Kind& kind) {
    auto row = bottom->Find("ThirdKinds");
    const auto content = row->Find("Viewport/Content");
    GameTool::ClearChild(content);
    // Emptied before the early return below, so ShowNewThirds can't reach chips that went with the
    // last kind.
    thirds_.clear();
    // A single smaller kind would leave nothing to choose, so the row needs at least two.
    const bool hasAny = kind->elementdata && kind->elementdata->childrens.size() > 1;
    row->SetActive(hasAny);
    if (!hasAny)
        return;
    for (const auto& third : kind->elementdata->childrens) {
        auto chip = mFrameObj->FindDeep("customElementCell_4")->Copy(content);
        chip->SetActive(true);
        chip->Find("Label")->Get<engine::Label>()->SetText(third->element_third_type_name);
        thirds_.emplace_back(chip, third);
        chip->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                      // The toggle also reports being switched off; that
                                                      // must not load anything.
                                                      if (isOn)
                                                          SwitchClothElement(
                                                              kind, third->element_third_type_id);
                                                  }});
    }
    ShowNewThirds();
}

void CustomRoleView::ShowNewThirds() {
    for (const auto& [chip, third] : thirds_)
        chip->Find("New")->SetActive(third->new_num > 0);
}

void CustomRoleView::RefreshElementTypeRedpoint() {
    UICharacterView::RefreshElementTypeRedpoint();
    ShowNewThirds();
}

void CustomRoleView::SwitchClothElement(const Kind& kind, const std::string& third_id) {
    UICharacterModel::Get()->GetCurElement(ElementTypeListData::Part(kind, third_id));
}
