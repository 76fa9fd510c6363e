/*
 * Drives the avatar editor's page: it finds panels and buttons below the frame node, sends what is
 * tapped to UICharacterController and shows the lists that are handed back. Each showing runs
 * through OnActive, which opens the model, asks for the avatar and lets Begin choose a page, while
 * the avatar itself arrives later by callback. Hiding the page releases the avatar, so changes not
 * yet saved wait in unsaved_ and are put on the next one. The save button and the leave question
 * both go through Save, which first waits until dressing is over.
 */
#include "avatar/editor/UICharacterView.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CharacterCreateElementListPanel.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/DingzhiActionPanel.h"
#include "avatar/editor/ElementCell.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/ElementTypeListPanel.h"
#include "avatar/editor/ShapePanel.h"
#include "avatar/editor/SuiitDialogView.h"
#include "avatar/editor/TopFunctionListPanel.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/record/RoleCustomData.h"
#include "config/GameDefine.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "hub/HomeController.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "social/centre/UIMyCenterCtr.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/stack/UILoading.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PaintFingerController.h"

DESCRIBE(UICharacterView, brask::uikit::BaseView)

static Ref<UICharacterController> Controller() { return UICharacterController::GetInstance(); }
static Ref<CostomRoleStateManager> States() { return CostomRoleStateManager::Instance(); }

// -- Opening -----------------------------------------------------------------------------------------------------

void UICharacterView::OnCreate() {
    BaseView::OnCreate();
    auto find = [this](const char* name) { return mFrameObj->FindDeep(name); };
    m_TopFuncPanel = find("TopFunctionListContent")->Get<TopFunctionListPanel>();
    m_ElementTypePanel = find("ElementTypeList")->Get<ElementTypeListPanel>();
    m_ElementPanel = find("OldElementList")->Get<CharacterElementListPanel>();
    m_CreatePanel = find("CreateList")->Get<CharacterCreateElementListPanel>();
    m_DialogView = find("dialog")->Get<SuiitDialogView>();
    m_DingzhiPanel = find("dingzhiselect")->Get<DingzhiActionPanel>();
    ElementLoading = find("loading");
    auto button = [&](const char* name, const Callback<>& action) {
        auto node = find(name);
        node->Get<engine::Button>()->clicked.Add(action);
        return node;
    };
    SaveBtn = button("saveBtn", {this, &UICharacterView::OnClickSave});
    BackBtn = button("Back", {this, &UICharacterView::OnClickBack});
    ConfirmBtn = button("Confirm", {this, &UICharacterView::OnClickConfirm});
    SkipBtn = button("Skip", {this, &UICharacterView::OnClickConfirm});
    // Undo, redo and reset share this preparation. EndPalette comes first, so that a colour that
    // was only tried is gone before the state moves.
    auto step = [this](void (CostomRoleStateManager::*way)()) {
        return Callback<>{this, [=, this] {
                              EndPalette();
                              Controller()->FinishBlend(); // a thumb may rest on a slider
                              ((*States()).*way)();
                          }};
    };
    UndoBtn = button("Undo", step(&CostomRoleStateManager::Undo));
    RedoBtn = button("Redo", step(&CostomRoleStateManager::Redo));
    button("Refresh", step(&CostomRoleStateManager::ToFirstState));
    button("Failed", {this, [this] {
                          mFrameObj->FindDeep("Failed")->SetActive(false);
                          // again_ is emptied before the call, so a retry that is refused at once
                          // can store a new callback through ShowRefused without losing it.
                          std::exchange(again_, {})();
                      }});
    auto leave = find("leave");
    auto answer = [&](const char* name, const Callback<>& action) {
        // Captured by value, since the taps come after OnCreate has returned. The question is
        // hidden before the action runs, as the action may close the whole page.
        leave->FindDeep(name)->Get<engine::Button>()->clicked.Add({this, [=] {
                                                                       leave->SetActive(false);
                                                                       action();
                                                                   }});
    };
    answer("Keep", {this, [this] { OnLeave(true); }});
    answer("Leave", {this, [this] { OnLeave(false); }});
    answer("Behind", {}); // a tap beside the question: the user stays

    auto controller = Controller();
    m_ElementPanel->Chosen.Add({this, [=, this](const Element& element, const bool& isOn) {
                                    controller->NewElementClick(element);
                                    if (!isOn)
                                        controller->UnselectElement(element);
                                    else if (ElementCell::IsForAdvert(*element))
                                        controller->SelectAdElement(element, {});
                                    else
                                        controller->SelectElement(element, {});
                                    if (!isOn && !m_ElementPanel->HasChosen())
                                        MarkWorn(); // most things stay on: marks their cells
                                }});
    m_ElementPanel->TakenOff.Add({controller, &UICharacterController::TakeOff});
    m_ElementPanel->RefreshAction = [] { UICharacterModel::Get()->AddElementList(); };
    Watcher::On(CostomRoleStateManager::CharacterViewStateUpdate,
                {this, &UICharacterView::UpdateState});
    InitTouch();
    InitShaping();
}

void UICharacterView::OnActive() {
    BaseView::OnActive();
    auto controller = Controller();
    mIsCreate = controller->isCreate;
    // unsaved_ counts only while the controller still has changes. After BackToHome, which clears
    // haveChange, an old copy must not be put on again.
    if (!controller->haveChange)
        unsaved_ = nullptr;
    UICharacterModel::Get()->Open(mIsCreate);
    for (const auto& node : {SaveBtn, BackBtn})
        node->SetActive(!mIsCreate);
    for (const auto& node : {ConfirmBtn, SkipBtn})
        node->SetActive(mIsCreate);
    UpdateState();

    auto manager = CustomManager::Instance();
    manager->camera.coveredBy = mFrameObj;
    // Reports only for new users. isNew is a copy, so late replies are counted by how the page was
    // opened. A reply that is an object adds its code and message, otherwise the event goes out
    // bare.
    auto tell = [isNew = mIsCreate](const char* event, const Json& reply = {}) {
        if (isNew && reply.IsObject())
            Funnel(event,
                   {{"code", reply["code"].AsText()}, {"message", reply["message"].AsText()}});
        else if (isNew)
            Funnel(event);
    };
    tell("Funnel_PinchFace_CreateCustomPlayer_start");
    // Runs when the avatar has been made. The kept look is taken out of unsaved_ so that it is put
    // on once, and MarkWorn comes last because until now there may have been no avatar to compare
    // the cells with.
    Callback<> created{this, [=, this] {
                           tell("Funnel_PinchFace_CreateCustomPlayer_success");
                           tell("Funnel_PinchFace_GetUserInfo_start");
                           auto role = CustomManager::Instance()->testPlayer;
                           if (auto look = std::exchange(unsaved_, nullptr)) {
                               role->creater->Reload(role, look);
                               States()->AddState(look); // the next change can be undone to this
                           }
                           MarkWorn();
                       }};
    manager->CreateCustomPlayer(
        mIsCreate && manager->camera.createCameraX, created,
        {this,
         [=, this](const Json& reply) {
             tell("Funnel_PinchFace_CreateCustomPlayer_fail",
                  reply.IsObject() ? reply : Json::Object());
             SayFailed(reply, "网络不太好，请再试一次");
             OnNobody();
         }},
        [=] { tell("Funnel_PinchFace_GetUserInfo_success"); },
        [=](const Json& reply) {
            tell("Funnel_PinchFace_GetUserInfo_fail", reply.IsObject() ? reply : Json::Object());
        });
    auto camera = CameraController::GetInstance()->GetCamera();
    if (camera && !mIsCreate) {
        camera->ThisNode().SetPosition({0, -1, -6.5f});
        camera->ThisNode().SetAngles({});
        SeeAll(); // until the first list comes and moves the camera
    }
    CloseShaping();

    Begin();
}

// Back to the same list.
void UICharacterView::OnUncovered() {
    // Order matters: the kind is read before OnActive opens the model again, and before_ is set
    // first because Begin, called within OnActive, uses it up. wanted_ then waits for the next
    // OpenElementTypeList.
    auto kind = UICharacterModel::Get()->GetData(UICharacterModel::CurElementType).As<Kind>();
    before_ = page_;
    OnActive();
    if (kind)
        wanted_ = {kind->type, kind->typeid_};
}

void UICharacterView::Begin() {
    using enum ECharacterTopFuntionType;
    if (mIsCreate)
        ShowPages({Face, Cloth, Body}, Face);
    else
        ShowPages({Face, Cloth, Body, Create, SpecialModel, Scene, Motion}, Cloth);
}

// The tabs come in the model's order, not in that of `pages`, and a page that the model doesn't
// list is left out.
void UICharacterView::ShowPages(const std::vector<Page>& pages, Page first) {
    List<Shared<CharacterTopFunctionDefine>> functions;
    for (const auto& function : UICharacterModel::Get()->All<Shared<CharacterTopFunctionDefine>>(
             UICharacterModel::TopFunctioin))
        if (std::ranges::find(pages, function->type) != pages.end())
            functions.push_back(function);
    m_TopFuncPanel->Init(functions);
    // before_ is taken and cleared now, when the call is planned, not 0.1 s later. With before_ at
    // Scene the editor opens on Scene; the next time it is empty and `first` counts.
    engine::CallLater(Ref(this), 0.1f,
                      {this, [=, this, page = std::exchange(before_, {}).value_or(first)] {
                           m_TopFuncPanel->SwitchTopFunctionToggle(page, true);
                       }});
}

bool UICharacterView::ChickIsShow() const { return mFrameObj && mFrameObj->IsActive(); }

// The order protects the copy: a colour that was only tried is dropped from bodyData first, then
// the look is copied, and only then is the avatar released.
void UICharacterView::OnDeactive() {
    auto role = CustomManager::Instance()->testPlayer;
    if (role && mFrameObj->FindDeep("TiaoSeBan")->IsSwitchedOn()) {
        Controller()->DropColour(*role->bodyData);
        HideTiaoseban();
    }
    if (role && Controller()->haveChange)
        unsaved_ = role->bodyData->Copy(); // for when this page comes back from behind another one
    CustomManager::Instance()->Release();
    BaseView::OnDeactive();
}

void UICharacterView::OnDestroy() {
    CustomManager::Instance()->Release();
    BaseView::OnDestroy();
}

// -- Lists -------------------------------------------------------------------------------------------------------

void UICharacterView::SwitchCurElementType(ECharacterTopFuntionType type) {
    // Kept for OnUncovered, which returns to this page.
    page_ = type;
    EndPalette();
    const bool isOfSuits = type == ECharacterTopFuntionType::Create;
    m_ElementPanel->ThisNode().SetActive(!isOfSuits);
    m_CreatePanel->ThisNode().SetActive(isOfSuits);
    HideBottom(); // until this page's kinds come, if it has any
    colorPanel->SetActive(false);
    mFrameObj->FindDeep("zidingyiToggle")->SetActive(false);
    // Empties both lists, so nothing of the last page can be tapped before the new one arrives.
    CloseElementList();
}

// Sets the kind that is to open first before Init gets the list. With kinds (Cloth, 1) and (Cloth,
// 3) and wanted_ at (Cloth, 3), first becomes 1. A wish that isn't among these kinds is dropped
// and 0 stays, so it can't come up on a later page.
void UICharacterView::OpenElementTypeList(const List<Kind>& types) {
    m_ElementTypePanel->first = 0;
    if (auto wanted = std::exchange(wanted_, std::nullopt))
        for (std::size_t i = 0; i < types.size(); ++i)
            if (std::pair(types[i]->type, types[i]->typeid_) == *wanted)
                m_ElementTypePanel->first = int(i);
    m_ElementTypePanel->Init(types);
    mFrameObj->FindDeep("Nothing")->SetActive(types.empty());
    if (types.empty()) // otherwise the first kind moves the camera
        SeeAll();
}

void UICharacterView::SeeAll() {
    CustomManager::Instance()->ChangeCustomCamera(VantaClient::ECustomStyple::Cloth,
                                                  VantaClient::FaceType::Body, isPanelLow);
}

void UICharacterView::CloseElementList() {
    // Hiding Failed also puts again_ out of reach: its button shows again only through
    // ShowRefused, which stores a new callback.
    for (const char* instead : {"Nothing", "Failed"})
        mFrameObj->FindDeep(instead)->SetActive(false);
    m_ElementPanel->Clear();
    m_CreatePanel->Clear();
}

// Page 1 starts the list anew, later ones go to RefreshList. Only page 1 decides on Nothing, since
// an empty later page doesn't mean an empty list. The model must have a current kind by now, as it
// is used without a test.
void UICharacterView::OpenElementList(const List<Element>& elements, int page) {
    auto kind = UICharacterModel::Get()->CurType();
    m_ElementPanel->SetKind(kind->type, kind->typeid_);
    if (page == 1) {
        m_ElementPanel->Init(elements);
        mFrameObj->FindDeep("Nothing")->SetActive(elements.empty());
    } else {
        m_ElementPanel->RefreshList(elements, page);
    }
    MarkWorn();
}

void UICharacterView::OpenCreateList(const List<Element>& elements, int page) {
    if (page == 1)
        m_CreatePanel->Init(elements);
    else
        m_CreatePanel->RefreshList(elements, page);
}

void UICharacterView::RefreshCurElementType() {
    if (!Controller()->isZidingyi) // while shaping, it is fetched on the way back
        m_ElementTypePanel->ChooseAgain();
}
void UICharacterView::RefreshElementTypeToggle(int index) { m_ElementTypePanel->Choose(index); }
Ref<engine::Toggle> UICharacterView::GetElementTypeToggle(int index) const {
    const auto& cells = m_ElementTypePanel->Content->Children();
    return index >= 0 && index < int(cells.size()) ? cells[index]->Get<engine::Toggle>() : nullptr;
}
void UICharacterView::HideBottom() { m_ElementTypePanel->Clear(); }
void UICharacterView::RefreshElementTypeRedpoint() { m_ElementTypePanel->ShowNew(); }
void UICharacterView::ShowElementLoading(bool show) { ElementLoading->SetActive(show); }
void UICharacterView::ShowRefused(const Callback<>& again) {
    again_ = again;
    mFrameObj->FindDeep("Failed")->SetActive(true);
}
void UICharacterView::OpenDialog(const Shared<CustomRoleDialogData>& data) {
    m_DialogView->Open(data);
}
void UICharacterView::OpenDingzhiActionPanel(const Element& element, const Toggle& toggle) {
    m_DingzhiPanel->Show(element, toggle);
}

// Does nothing while there is no avatar, which is why the callback in OnActive calls it again. The
// lambda refers to `role`, so Mark has to ask it before returning.
void UICharacterView::MarkWorn() {
    if (auto role = CustomManager::Instance()->testPlayer)
        m_ElementPanel->Mark(
            [&](const ElementListData& element) { return ElementCell::IsWorn(element, *role); });
}

// -- Back and forward --------------------------------------------------------------------------------------------

void UICharacterView::UpdateState() {
    UndoBtn->Get<engine::Button>()->SetInteractable(States()->CanUndo());
    RedoBtn->Get<engine::Button>()->SetInteractable(States()->CanRedo());
    MarkWorn();
    MarkColour();
    m_ZidingyiPanel->Refresh();
}

// -- Saving and leaving ------------------------------------------------------------------------------------------

void UICharacterView::OnRefused(const Json& reply) { SayFailed(reply, "保存失败，请再试一次"); }

void UICharacterView::OnClickSave() {
    PalluPlatformSDK::GetInstance()->TaEvent("click_save_model", Json::Object());
    Save({});
}

void UICharacterView::Save(const Callback<bool>& done) {
    WhenDressed({this, [=, this] { SaveNow(done); }});
}

void UICharacterView::WhenDressed(const Callback<>& then) {
    if (CustomManager::Instance()->IsDressing())
        mTouch->StartRoutine(IEWhenDressed(then));
    else
        then();
}

// `then` is taken by value because a coroutine doesn't prolong what a reference parameter points
// to, and the caller's callback may be gone after the first wait.
Routine UICharacterView::IEWhenDressed(Callback<> then) {
    constexpr double Patience = 10;
    // The wait is bounded: begun at 100 s, it gives up just after 110 s, and `then` runs even if
    // dressing still goes on.
    const double end = Clock::Now() + Patience;
    Awaited busy;
    busy.Set(true);
    co_await Until([=] { return !CustomManager::Instance()->IsDressing() || Clock::Now() > end; });
    busy.Set(false);
    then();
}

void UICharacterView::SaveNow(const Callback<bool>& done) {
    if (mFrameObj->FindDeep("TiaoSeBan")->IsActive())
        Controller()->ConfirmColor(); // what they see is saved
    Controller()->FinishBlend();
    // haveChange is read when the save reports back, not now, so `done` gets false if changes
    // remain by then.
    const auto saved = Controller()->WhenSaved({this, [done] { done(!Controller()->haveChange); }});
    auto manager = CustomManager::Instance();
    if (mIsCreate) // new users pay for nothing
        return manager->Save(saved, &OnRefused, true);
    manager->CheckGoodsAndSave({this, &UICharacterView::RefreshCurElementType}, saved, &OnRefused);
}

// Each tap goes back by one layer: palette, then shaping, then the page. The question about
// leaving comes up only when there are changes and the user isn't new.
void UICharacterView::OnClickBack() {
    if (mFrameObj->FindDeep("TiaoSeBan")->IsActive())
        return EndPalette(); // the palette covers the list: back to that
    if (Controller()->isZidingyi)
        return OnClickBackMask();
    if (!Controller()->haveChange || mIsCreate)
        return BackToHome();
    mFrameObj->FindDeep("leave")->SetActive(true);
}

void UICharacterView::OnLeave(bool isSaved) {
    // If the save leaves changes behind, the page stays open and the user can try again or leave
    // without them.
    if (isSaved)
        return Save({this, [this](bool isAll) {
                         if (isAll && ChickIsShow()) // the user may be elsewhere by now
                             BackToHome();
                     }});
    CustomManager::Instance()->ForgetUserModelInfo();
    BackToHome();
}

void UICharacterView::OnClickConfirm() {
    // The first tap only moves on from face to clothes; the second saves. Skip is bound to this
    // too, so it also ends in a save.
    if (createStep == 0) {
        ++createStep;
        m_TopFuncPanel->SwitchTopFunctionToggle(ECharacterTopFuntionType::Cloth, true);
        for (const auto& button : {ConfirmBtn, SkipBtn})
            ShowTranslated(button->GetBelow<engine::Label>(Inactive::Include), "FINISH");
        return;
    }
    Funnel("Funnel_NewUser_CreateSuccess");
    Funnel("Funnel_PinchFace_UserMouldSave_start");
    PalluPlatformSDK::GetInstance()->TaEvent("create_role_nielian", Json::Object());
    CustomManager::Instance()->Save(
        {this,
         [this] {
             Funnel("Funnel_ConnectServer_Request");
             // Set before BackToHome, which reads it: a new user goes to the hub.
             backToMy = false;
             BackToHome();
         }},
        {this,
         [](const Json& reply) {
             Funnel("Funnel_PinchFace_UserMouldSave_fail",
                    {{"code", reply["code"].AsText()}, {"message", reply["message"].AsText()}});
             // createStep stays above 0, so the next tap on either button tries the save again.
             OnRefused(reply);
         }},
        true);
}

void UICharacterView::BackToHome() {
    // Read before the page closes and Home_Show_Tab goes out, as either could change the last tab.
    const HomeTab before = HomeController::GetInstance()->mLastHOmeTab;
    // Back to true for the next opening, so a false counts only once.
    const bool isToMy = std::exchange(backToMy, true);
    mTouch->Clear();
    // Has to come before CloseView: otherwise OnDeactive would find changes and keep a copy of a
    // look that was given up or already saved.
    Controller()->haveChange = false;
    brask::uikit::UIManager::Inst()->CloseView(this);
    ::SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::def);
    // Without isToMy, home opens if it was the last tab, and newmain if that was. From another tab
    // ISUSERNEWMAIN decides: true gives newmain, false gives home.
    if (isToMy)
        UIMyCenterCtr::ComeBackToHub();
    else if (before == HomeTab::home || (before != HomeTab::newmain && !GameDefine::ISUSERNEWMAIN))
        ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW_FIRST, HomeTab::home);
    else
        ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW_FIRST, HomeTab::newmain);
    Watcher::Dispatch(MessageTypes::WorldGuideNewUser);
}
