/*
 * Puts what is chosen in the avatar editor's lists, sliders and palette onto CustomManager's
 * testPlayer, and records finished changes as steps that can be taken back. Control goes in a
 * loop: the page calls in here, the model is asked for a kind, and the handlers bound in Init hand
 * its data back to the page. Garments and faces arrive later, so their step is added on arrival
 * and not at the tap. haveChange marks unsaved work, changes_ tells a save what came after it
 * began, and hasTried_ marks a shape or colour not yet made a step. Init has to run first, since
 * it sets instance and mModel.
 */
#include "avatar/editor/UICharacterController.h"

#include "avatar/CustomManager.h"
#include "avatar/ScreenShootManager.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CharacterElementListData.h"
#include "avatar/editor/ColorPick.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/ShapePanel.h"
#include "avatar/editor/SuiitDialogView.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/editor/UICharacterView.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/WebRequestUtility.h"
#include "commerce/adverts/AdController.h"
#include "commerce/shop/GoodsOrder.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Toggle.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RewardData.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UICharacterController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using VantaClient::ClothType, VantaClient::ECustomStyple, VantaClient::FaceType;

// Read afresh at each use and may be null. A callback compares the role it captured with this one
// to learn whether the avatar was replaced while it waited.
static Ref<VantaClient::CustomRoleController> Role() {
    return CustomManager::Instance()->testPlayer;
}

// -- Opening and closing -----------------------------------------------------------------------------------------

void UICharacterController::Init() {
    BaseController::Init();
    instance = this;
    mModel = UICharacterModel::Get();
    BindMsg(GameCustomEvent::OPEN_CHARACTER_VIEW, {this, &UICharacterController::OnCharacterView});
    BindMsg(GameCustomEvent::CLOSE_CHARACTER_VIEW,
            {this, &UICharacterController::OnCloseCharacterView});
    // The handlers bound here return on empty data, because OnViewDestroyHandler puts empty values
    // under these names when the page goes.
    mModel->BindData(UICharacterModel::CurElementTypeList,
                     {this, &UICharacterController::UpdateElementTypeList});
    mModel->BindData(UICharacterModel::CurElementList,
                     {this, &UICharacterController::UpdateElementList});
    mModel->BindData(UICharacterModel::CurElementType,
                     {this, &UICharacterController::UpdateCamera});
    mModel->BindData(UICharacterModel::Refused, {this, &UICharacterController::ShowRefused});
    // A scene jump closes the page without the question that Ask would put; OnViewDestroyHandler
    // then drops what wasn't saved.
    Watcher::On(MessageTypes::NewSend_SceneJump,
                {this, &UICharacterController::OnCloseCharacterView});
}

bool UICharacterController::ChickIsHave() const { return mView && mView->ChickIsShow(); }

// Both face_enter_time and face_out_time report this origin, so it has to be set before the page
// opens.
void UICharacterController::ToTellAnalytics(const char* from) {
    if (instance)
        instance->origin = from;
}

void UICharacterController::OpenFromHub(bool isNew) {
    // Comes before the message, since OnCharacterView reports the origin while it opens the page.
    ToTellAnalytics("金刚区");
    ::SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, isNew);
    // mView is filled while the message is handled. If no page came of it, there is nothing to
    // set.
    if (instance && instance->mView)
        instance->mView->backToMy = false;
}

void UICharacterController::OpenAt(int garments) {
    OpenFromHub();
    if (instance && instance->mView)
        instance->mView->ShowKind(ECharacterTopFuntionType::Cloth, ECustomStyple::Cloth, garments);
}

void UICharacterController::OnCharacterView(const Any& isCreated) {
    // An empty message counts as false, so the events for a new user are sent only when true was
    // passed.
    const bool isNew = isCreated && isCreated.As<bool>();
    if (isNew) {
        PalluPlatformSDK::GetInstance()->TaEvent("Funnel_NewUser_OpenUI_Character", Json::Object());
        Funnel("Funnel_NewUser_RolePinchFace");
    }
    PalluPlatformSDK::GetInstance()->TaEvent("face_enter_time", Json::Object({{"origin", origin}}));
    Open(EnumUIView::UICharacterView, isNew);
    // Told at each opening that comes by message. A direct call of Open sends neither this nor the
    // events above.
    Deeds::Tell(TaskFunID::PackFaceTimes);
}

void UICharacterController::Open(EnumUIView page, bool isNew) {
    // One page at a time: an open page with another id is closed first, while the same page is
    // kept and only has its flags and openTime started anew.
    if (mView && mView->IntViewId() != int(page))
        OnCloseCharacterView();
    // These are reset after the close above, because OnViewDestroyHandler still reads haveChange
    // and openTime for the page that goes.
    isCreate = isNew;
    isZidingyi = haveChange = false;
    openTime = LocalNow();
    // The listener is what later sets mView back to null, so it is added whenever Open reports
    // true.
    if (UIManager::Open(mView, page))
        mView->ListenerViewEvent(brask::uikit::EnumViewEvent::OnViewDestroy,
                                 {this, &UICharacterController::OnViewDestroyHandler});
}

void UICharacterController::OnCloseCharacterView() {
    if (mView)
        UIManager::Inst()->CloseView(mView);
}

// With nothing unsaved, agreed runs at once; otherwise LeaveQuestion decides when it runs.
// FinishBlend comes before the test of haveChange because it can raise that flag through AddState.
void UICharacterController::Ask(const Callback<>& agreed) {
    if (isZidingyi)
        FinishBlend(); // a thumb may rest on a slider
    if (!haveChange)
        return agreed();
    LeaveQuestion::Save save(mView, &UICharacterView::Save);
    if (!ChickIsHave()) // a covered page has no avatar to save
        save = {};
    LeaveQuestion::Ask(agreed, save);
}

void UICharacterController::Leave(const Callback<>& left) {
    OnCloseCharacterView();
    left();
}

void UICharacterController::OnViewDestroyHandler() {
    BaseController::OnViewDestroyHandler();
    // Set to null before the model is emptied below, so that the bound handlers return at their
    // first test and don't touch a page that is gone.
    mView = nullptr;
    // Turned into a double before the division to keep the fraction: a count of 12500 is told as
    // 12.5.
    const double stayed = double((LocalNow() - openTime).count()) / 1000;
    PalluPlatformSDK::GetInstance()->TaEvent(
        "face_out_time", Json::Object({{"origin", origin}, {"stay_time", ToText(stayed)}}));
    if (std::exchange(haveChange, false)) // a jump to a room has closed it, unsaved
        CustomManager::Instance()->ForgetUserModelInfo();
    // Emptying the current kind also makes the model drop list answers still on their way, since
    // UICharacterModel::Ask wants a kind before it takes one.
    for (const char* name : {UICharacterModel::CurElementTypeList, UICharacterModel::CurElementList,
                             UICharacterModel::CurElementType, UICharacterModel::CurElementPage,
                             UICharacterModel::CurSelectElement})
        mModel->UpdateData(name, {});
}

// -- What shows --------------------------------------------------------------------------------------------------

void UICharacterController::SwitchTopFunction(ECharacterTopFuntionType type) {
    if (mView)
        mView->SwitchCurElementType(type);
    mModel->SwitchCurElementType(type);
}

// Shows a kind in one of two ways: its local elements for the sliders while isZidingyi is set,
// otherwise a list fetched page by page. Pass change as false to show the same kind in the other
// way, as ChangeZidingyi does.
void UICharacterController::SelectElemntType(const Kind& type, bool change) {
    if (!mView || !type)
        return;
    mView->EndPalette(); // it belongs to the last kind
    // Another kind starts with its list. The flag is lowered first because the expression and the
    // source of the elements below are both chosen by it.
    if (change && isZidingyi)
        isZidingyi = false, mView->SwitchZidingyiView(false);
    if (auto role = Role(); role && isZidingyi)
        ExpressionManager::Instance()->StopExpression(&role->ThisNode());
    else if (role)
        ExpressionManager::Instance()->Blink(&role->ThisNode());
    mView->UpdateZidingyiSelect(type);
    if (isZidingyi) {
        mModel->GetLocalElement(type);
    } else {
        mView->CloseElementList(); // hidden until the list of this kind is there
        mModel->GetCurElement(type);
    }
    mView->InitZidingyi(isZidingyi, type->isCustom);
}

void UICharacterController::ChangeZidingyi(bool on) {
    if (!mView)
        return;
    mView->EndPalette();
    // Set before SelectElemntType, which reads it; passing false there keeps it from being lowered
    // again. With no kind chosen that call returns at once, and only the view has switched.
    isZidingyi = on;
    mView->SwitchZidingyiView(on);
    SelectElemntType(mModel->CurType(), false);
}

void UICharacterController::ShowElementLoading(bool isLoading) {
    if (mView)
        mView->ShowElementLoading(isLoading);
}

// The value is the callback that UICharacterModel::Ask leaves when a first page fails; running it
// asks for the current kind from the start.
void UICharacterController::ShowRefused(const Any& again) {
    if (mView && again)
        mView->ShowRefused(again.As<Callback<>>());
}

void UICharacterController::UpdateElementTypeList(const Any& kinds) {
    if (!mView || !kinds)
        return;
    RemoveCloth(int(ClothType::SpecialModel)); // it hides everything else
    mView->OpenElementTypeList(kinds.As<UICharacterModel::Kinds>());
}

void UICharacterController::UpdateElementList(const Any& data) {
    if (!mView || !data)
        return;
    auto list = data.As<Shared<CharacterElementListData>>();
    auto kind = mModel->CurType();
    // Drops a list of another type than the current kind, or one made for the sliders while lists
    // show, and the reverse. Two kinds of the same type aren't told apart here: for those the
    // model drops the late answer itself, by asked_.
    if (!kind || kind->type != list->type || list->isZidingyi != isZidingyi)
        return;
    // A typeid_ means something only together with its type, so Suits is tested under Cloth, just
    // as SelectElement tests Studios under Scene.
    if (list->isZidingyi)
        mView->m_ZidingyiPanel->Show(list->listData);
    else if (kind->type == ECustomStyple::Cloth && kind->typeid_ == UICharacterModel::Suits)
        mView->OpenCreateList(list->listData, list->page);
    else
        mView->OpenElementList(list->listData, list->page);
}

// What stands behind somebody, and their pose, are seen with all of them.
void UICharacterController::UpdateCamera(const Any& data) {
    if (!mView || !data)
        return;
    auto kind = data.As<Kind>();
    const bool isOfAll = kind->type == ECustomStyple::Scene || kind->type == ECustomStyple::Motion;
    // Scene and Motion are framed as Cloth with FaceType::Body, which keeps their own typeid_ from
    // being cast to a FaceType. Other kinds pass their own type and typeid_.
    CustomManager::Instance()->ChangeCustomCamera(
        isOfAll ? ECustomStyple::Cloth : kind->type,
        isOfAll ? FaceType::Body : FaceType(kind->typeid_), mView->isPanelLow);
}

// Repeats the framing for the same kind. It is needed when isPanelLow has changed but the kind
// hasn't, as no new CurElementType comes then.
void UICharacterController::SeeCurrent() {
    if (auto kind = mModel->CurType())
        UpdateCamera(kind);
}

// -- Changing the avatar -------------------------------------------------------------------------------------------

void UICharacterController::Changed() {
    // MarkSaved runs only when haveChange goes from false to true, so that it marks the look from
    // before the first change. This is why callers run Changed before they add a step.
    if (!std::exchange(haveChange, true))
        CostomRoleStateManager::Instance()->MarkSaved();
    // Counts on even while haveChange is already true, because WhenSaved compares this number and
    // not the flag.
    ++changes_;
}

// changes_ is copied when the save begins. If it was 5 then and is still 5 at the end, haveChange
// is lowered; if a garment chosen meanwhile made it 6, the flag stays up and Ask still puts its
// question. The callback given as then runs in both cases.
Callback<> UICharacterController::WhenSaved(const Callback<>& then) {
    return {this, [=, this, before = changes_] {
                if (changes_ == before)
                    haveChange = false;
                then();
            }};
}

// No step takes back what stands behind somebody, and their pose.
void UICharacterController::BackAtSaved() {
    // Asks whether there is a difference instead of just lowering the flag, since a changed
    // background or pose outlasts the step.
    haveChange = CustomManager::Instance()->HasUserModelChanged();
}

// For changes that are on the avatar already. Where something has to load first, PutOn and
// ChangeFace call Changed alone and leave the step to OnCame.
void UICharacterController::AddState(const std::string& id, const std::string& name) {
    if (!Role())
        return;
    Changed();
    AddStep(id, name);
}

// Uses Role() untested, so there has to be an avatar. With an empty id the step is added without
// the event.
void UICharacterController::AddStep(const std::string& id, const std::string& name) {
    CostomRoleStateManager::Instance()->AddState(Role()->bodyData);
    if (!id.empty())
        PalluPlatformSDK::GetInstance()->TaEvent(
            "try_on_clothes_success", Json::Object({{"id", id}, {"name", name}, {"page", "role"}}));
}

// A garment came. Without a change there is no step: it failed, or an earlier one has told of both.
void UICharacterController::OnCame(const std::string& id, const std::string& name) {
    // Of two garments tapped in quick succession, the first callback may find both on the avatar
    // and add one step; the second then finds nothing new. The dispatch is still needed, so that
    // the lists mark again what is on.
    if (CostomRoleStateManager::Instance()->IsCurrent(*Role()->bodyData))
        Watcher::Dispatch(CostomRoleStateManager::CharacterViewStateUpdate);
    else
        AddStep(id, name);
}

// The kinds differ in when their step is added: a body at once, faces and garments when they have
// come, Scene and Motion not at all. Those two only count as a change, because no step takes them
// back.
void UICharacterController::SelectElement(const Element& element, const Toggle&) {
    if (!Role())
        return;
    auto manager = CustomManager::Instance();
    switch (element->type) {
    case ECustomStyple::NieLian:
        // A face without facedata is ignored entirely and doesn't count as a change.
        if (element->facedata)
            ChangeFace(element);
        return;
    case ECustomStyple::Body:
        Role()->ChangeBody(element->facedata);
        return AddState(element->facedata->face_id);
    case ECustomStyple::Cloth: return PutOn(element);
    case ECustomStyple::Scene:
        // PhotosOf gives its pictures the typeid_ 0, while GetStudios leaves the kind's own
        // Studios there. That number decides whether prefab_name goes to ChangeBg or Change3DBg.
        if (element->typeid_ == 0)
            manager->ChangeBg(element->prefab_name);
        else if (element->typeid_ == UICharacterModel::Studios)
            manager->Change3DBg(element->prefab_name);
        return Changed();
    case ECustomStyple::Motion: manager->ChangeAni(element); return Changed();
    default: return;
    }
}

void UICharacterController::PutOn(const Element& element) {
    // Called at the tap and not on arrival: leaving while the garment is still loading then puts
    // the question, and a save begun before the tap can't lower haveChange.
    Changed();
    const auto& cloth = element->elementdata;
    // The callback keeps the role of the moment of the tap. A garment that comes for a replaced
    // avatar, or a null one, adds no step and only has the marks refreshed.
    CustomManager::Instance()->ChangeBodyClothing(
        Role(), cloth->model_prefab, ClothType(element->typeid_), cloth->element_id, cloth,
        {this,
         [=, this, role = Role()](const Ref<Node>& garment) {
             if (garment && role == Role())
                 OnCame(cloth->element_id, cloth->element_name);
             else
                 Watcher::Dispatch(
                     CostomRoleStateManager::CharacterViewStateUpdate); // the lists mark what is on
         }},
        true);
}

void UICharacterController::NewElementClick(const Element& element) {
    // The exchange clears isnew as it reads it, so the server is told and the counts fall only at
    // the first tap; a second one finds 0 and returns.
    if (!element->elementdata || std::exchange(element->elementdata->isnew, 0) != 1)
        return;
    VantaClient::WebRequestUtility::MouldElementClick(element->elementdata->element_id);
    auto kind = mModel->CurType();
    // Stops at zero: 2 becomes 1, and 0 stays 0.
    auto count = [](int& fresh) { fresh = std::max(fresh - 1, 0); };
    if (!kind || !kind->elementdata)
        return;
    count(kind->elementdata->new_num);
    // The count of the kind and that of the matching group fall together. With 3 new in the kind
    // and 2 of them in the group, they become 2 and 1.
    for (const auto& third : kind->elementdata->childrens)
        if (third->element_third_type_id == element->elementdata->element_third_type_id)
            count(third->new_num);
    if (mView)
        mView->RefreshElementTypeRedpoint();
}

// Expects an avatar, which SelectElement has tested for. As in PutOn, the change counts at once
// and the step waits for the face to come.
void UICharacterController::ChangeFace(const Element& element) {
    Changed();
    auto face = element->facedata;
    auto role = Role();
    CustomManager::Instance()->ChangeFace(role, FaceType(element->typeid_), face,
                                          {this,
                                           [=, this] {
                                               if (role && role == Role())
                                                   OnCame(face->face_id, face->face_name);
                                           }},
                                          {.showload = true});
    if (FaceType(element->typeid_) == FaceType::Eye)
        ExpressionManager::Instance()->Blink(&role->ThisNode());
}

void UICharacterController::UnselectElement(const Element& element) {
    // For other types nothing happens, and no change is counted; TakeOff is what clears those.
    if (element->type != ECustomStyple::Scene)
        return;
    CustomManager::Instance()->ChangeBg("");
    Changed();
}

// Neither adds a step nor raises haveChange. UpdateElementTypeList can therefore call it without
// leaving unsaved work behind, while TakeOff has to add the step itself.
void UICharacterController::RemoveCloth(int type) {
    CustomManager::Instance()->ChangeBodyClothing(Role(), "", ClothType(type), "", {}, {}, false);
}

void UICharacterController::TakeOff() {
    auto kind = mModel->CurType();
    if (!kind || !Role())
        return;
    if (kind->type == ECustomStyple::Scene)
        CustomManager::Instance()->ChangeBg("");
    if (kind->type == ECustomStyple::Motion)
        CustomManager::Instance()->ChangeAni(nullptr);
    // Scene and Motion end here without a step, as they do in SelectElement. For a garment no
    // arrival callback is passed, so its step is added right after the removal.
    if (kind->type != ECustomStyple::Cloth)
        return Changed();
    RemoveCloth(kind->typeid_);
    AddState("");
}

void UICharacterController::ChangeBlend(int id, float value) {
    if (auto kind = mModel->CurType())
        ChangeBlend(kind->type, id, value);
}

void UICharacterController::ChangeBlend(ECustomStyple type, int id, float x, float y) {
    if (!Role())
        return;
    // A drag comes through here many times and only raises hasTried_. FinishBlend then makes one
    // step of the whole drag, where a step for each move would fill the history.
    VantaClient::BodyShaping::UpdateBody(*Role(), type, id, x, y, false);
    hasTried_ = true;
}

void UICharacterController::ChangeBlend(float x, float y) {
    auto kind = mModel->CurType();
    // A pad brings two values but no id, so the part is taken from CurSelectElement; without a
    // chosen part the move is ignored.
    auto part = mModel->GetData(UICharacterModel::CurSelectElement);
    if (kind && part)
        ChangeBlend(kind->type, part.As<Element>()->id, x, y);
}

void UICharacterController::FinishBlend() { KeepTried(); }

// A finger that only rested there has changed nothing that could be taken back, or saved.
void UICharacterController::KeepTried() {
    // The flag is lowered even if no step follows. A slider that went from 0.3 to 0.5 and back to
    // 0.3 leaves the look of the last step, so IsCurrent holds and nothing is added.
    if (std::exchange(hasTried_, false) && Role() &&
        !CostomRoleStateManager::Instance()->IsCurrent(*Role()->bodyData))
        AddState("");
}

// -- For watching a clip -------------------------------------------------------------------------------------------

void UICharacterController::SelectAdElement(const Element& element, const Toggle& toggle) {
    // Used for both failure callbacks of ShowAd. Nothing has been put on yet, so MarkWorn brings
    // the marks back to what the avatar wears.
    Callback<> failed{this, [this] {
                          if (mView)
                              mView->MarkWorn();
                          Toast("广告加载失败");
                      }};
    AdController::GetInstance()->ShowAd(
        MediationAdType::RewardVideo, "商品id:" + std::string(element->goods_id), {}, failed,
        {this, [=, this](bool isWatched) { OnAdvertClosed(element, toggle, isWatched); }}, failed);
}

void UICharacterController::OnAdvertClosed(const Element& element, const Toggle& toggle,
                                           bool isWatched) {
    auto markWorn = [this] {
        if (mView)
            mView->MarkWorn();
    };
    // Watching to the end only allows the request below. The element is put on after SendForAdvert
    // has been answered.
    if (!isWatched) {
        markWorn();
        return Toast("未观看完整广告视频");
    }
    // The page may have closed while the request was out, so mView is tested again. SelectElement
    // runs in either case and stops only without an avatar.
    auto bought = [=, this](const Json& reply) {
        if (mView)
            mView->RefreshCurElementType();
        auto reward = engine::FromJson<RewardData>(reply["reward"]);
        if (reward && reward->IsNotEmpty())
            Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
        SelectElement(element, toggle);
    };
    auto refused = [=](const Json& refusal) {
        markWorn();
        GoodsOrder::SayRefused(refusal);
    };
    GoodsOrder::SendForAdvert(element->goods_id, {this, bought}, {this, refused});
}

// -- Colours -----------------------------------------------------------------------------------------------------

bool UICharacterController::InitColor(const Ref<ColorPick>& picker) {
    // Cleared first, so that a part without a stored colour can't get the last part's colour back
    // from CancelColor.
    beforeColor.reset();
    auto kind = mModel->CurType();
    const Vector4* colour =
        kind && Role() ? Role()->bodyData->colorList.Get(kind->typeid_) : nullptr;
    // Black isn't mistaken for the natural colour: ChangeColor stores 1 as the fourth number, so
    // black is {0, 0, 0, 1} and not all zero.
    if (colour && *colour != Vector4()) // zero stands for its natural one
        beforeColor = *colour;
    if (picker) // it may still show what was mixed for another part
        picker->SetColour(beforeColor ? Colour(beforeColor->x, beforeColor->y, beforeColor->z)
                                      : ColourPicker::AtFirst);
    return beforeColor.has_value();
}

// Shows the colour at once. With force it becomes a step too; otherwise it stays a trial until
// ConfirmColor or CancelColor settles it.
void UICharacterController::ChangeColor(float r, float g, float b, bool force) {
    auto kind = mModel->CurType();
    if (!kind || !Role())
        return;
    CustomManager::Instance()->ChangeColor(Role(), kind->typeid_, {r, g, b, 1});
    hasTried_ = true;
    if (force)
        KeepTried();
}

void UICharacterController::ConfirmColor() {
    if (mView)
        mView->HideTiaoseban();
    KeepTried();
}

void UICharacterController::CancelColor() {
    // An earlier colour is put back by its value. The natural one has no value to set, so the look
    // of the current step is shown again instead.
    if (beforeColor)
        ChangeColor(beforeColor->x, beforeColor->y, beforeColor->z, false);
    else
        CostomRoleStateManager::Instance()->ShowCurrent();
    // Comes after ChangeColor, which raises the flag: putting the old colour back is no trial to
    // be kept.
    hasTried_ = false;
    if (mView)
        mView->HideTiaoseban();
}

// Changes the record it is given and not the avatar. The part gets its colour from before the
// palette, or zero for the natural one, so a colour still being mixed stays out of it.
void UICharacterController::DropColour(VantaClient::RoleCustomData& look) {
    if (auto kind = mModel->CurType())
        look.colorList[kind->typeid_] = beforeColor.value_or(Vector4());
    hasTried_ = false;
}

// -- The user's own suits --------------------------------------------------------------------------------------------

void UICharacterController::StartUploadDingzhi() {
    if (!mView) // an AvatarForm is open instead
        return ScreenShootManager::GetInstance()->AddCustomSuit(
            {this, &UICharacterController::SaveDingzhiComplete});
    auto dialog = Create<CustomRoleDialogData>();
    dialog->name = ScreenShootManager::GetInstance()->RefusedName();
    auto keep = [this](const std::string& name) {
        ScreenShootManager::GetInstance()->SaveCustomSuit(
            name, {this, &UICharacterController::SaveDingzhiComplete});
    };
    // The page may be gone by the time a name is confirmed, so mView is tested again. The saving
    // itself is handed to WhenDressed and not started from the dialog.
    dialog->confirmAction = {this, [=, this](const std::string& name) {
                                 if (mView)
                                     mView->WhenDressed({this, [=] { keep(name); }});
                             }};
    mView->OpenDialog(dialog);
}

// The common end of saving and deleting a suit. The list is fetched again from its first page, but
// only while the suits show.
void UICharacterController::SaveDingzhiComplete() {
    auto kind = mModel->CurType();
    if (kind && kind->type == ECustomStyple::Cloth && kind->typeid_ == UICharacterModel::Suits)
        mModel->GetCurElement(kind);
}

void UICharacterController::OpenDingzhiPanel(const Element& suit, const Toggle& toggle) {
    if (mView)
        mView->OpenDingzhiActionPanel(suit, toggle);
}

void UICharacterController::ChangeDingzhiCloth(const Element& suit) {
    auto came = [this, role = Role()] {
        if (role != Role())
            return;
        // Here the change counts when the suit has come, not at the tap as in PutOn. It still
        // precedes OnCame, so that MarkSaved runs before the new step is added.
        Changed();
        OnCame("", "");
    };
    CustomManager::Instance()->SelectCustomSuit(suit->moulddata->mould_id, {this, came});
}

void UICharacterController::DeleteDingzhiCloth(const Element& suit) {
    CustomManager::Instance()->DeleteCustomSuit(
        suit->moulddata->mould_id, {this, &UICharacterController::SaveDingzhiComplete});
}
