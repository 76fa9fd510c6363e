/*
 * Switches the page between its child panels and hands each the data it is to show. The name of a
 * BeginnerTaskType is also the name of a child node, so Open finds the panel by it and then calls
 * its OnShow. Panels leave by way of ShowAllList or by the message that closes the whole page.
 * Those that the guide may point at announce themselves through InitUserGuideConfig.
 */
#include "tasks/beginner/UIBeginnerTask.h"

#include "commerce/shop/GoodBase.h"
#include "core/events/MessageTypes.h"
#include "home/manager/SceneHomeManager.h"
#include "tasks/beginner/BeginnerTaskController.h"
#include "tasks/reward/RewardSteps.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/NewbieGuideConfig.h"

DESCRIBE(UIBeginnerTask, Behaviour)
DESCRIBE(UIBeginnerTask_Base, Behaviour)
DESCRIBE(UIBeginnerTask_TaskGuide, UIBeginnerTask_Base, METHODS(Btn_Close))
DESCRIBE(UIBeginnerTask_TaskReceive, UIBeginnerTask_Base, FIELDS(Steps))
DESCRIBE(UIBeginnerTask_TaskReachTarget, UIBeginnerTask_Base, FIELDS(Steps))
DESCRIBE(UIBeginnerTask_TaskGuideEnd, UIBeginnerTask_Base, METHODS(Btn_Back, Btn_Home))

// -- The page --------------------------------------------------------------------------------------------------------

void UIBeginnerTask::Created() { CloseAll(); }

// Children without a UIBeginnerTask_Base are left as they are, so other parts of the page don't
// vanish with the panels.
void UIBeginnerTask::CloseAll() {
    for (int i = 0; i < ThisNode().ChildCount(); ++i)
        if (ThisNode().Child(i)->Get<UIBeginnerTask_Base>())
            ThisNode().Child(i)->SetActive(false);
}

void UIBeginnerTask::ShowAllList(BeginnerTaskType type, const Any& data) {
    CloseAll();
    Open(type, data);
}

void UIBeginnerTask::Open(BeginnerTaskType type, const Any& data) {
    auto panel = ThisNode().Find(std::string(EnumName(type)));
    if (!panel)
        return Log::Warning("there is no panel " + std::string(EnumName(type)));
    panel->SetActive(true);
    // A node named after a type must carry a UIBeginnerTask_Base, the same component by which
    // CloseAll knows what to hide.
    panel->Get<UIBeginnerTask_Base>()->OnShow(data);
}

// -- Its panels ------------------------------------------------------------------------------------------------------

Ref<UIBeginnerTask> UIBeginnerTask_Base::Page() const {
    // Panels have to be direct children of the page's node.
    return ThisNode().Parent()->Get<UIBeginnerTask>();
}

void UIBeginnerTask_Base::InitUserGuideConfig() {
    const std::string& page = ThisNode().Parent()->Name();
    auto hook = Create<NewbieGuideConfig>();
    // A name such as "Page(Clone)" becomes "Page"; without a bracket, find gives npos and substr
    // keeps the whole name.
    hook->mguide_trigge_pos = page.substr(0, page.find('('));
    hook->mView = &ThisNode();
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, hook);
}

void UIBeginnerTask_TaskGuide::Btn_Close() { Page()->ShowAllList(BeginnerTaskType::TaskList); }

void UIBeginnerTask_TaskReceive::OnShow(const Any& data) {
    std::vector<RewardSteps::Thing> things;
    for (const auto& goods : data.As<List<Shared<GoodBase>>>())
        things.push_back({.icon = goods->goods_icon, .text = goods->goods_name});
    auto end = [] {
        // The close goes out before the model is told, as the model may open the page again at
        // once for what the task has brought, and a later close would take that away.
        SendMessage(GameCustomEvent::CLOSE_BeginnerTask_VIEW);
        BeginnerTaskController::GetInstance()->mDataModel->SetTaskGuideReceiveUse();
    };
    Steps->Show(things, end, RewardSteps::Guided::Yes);
    InitUserGuideConfig();
}

void UIBeginnerTask_TaskReachTarget::OnShow(const Any& data) {
    // Data that is no Json counts as an empty Json, so the steps are started in that case too.
    Steps->Show(
        RewardSteps::Of(data.TryAs<Json>().value_or(Json())),
        [] { SendMessage(GameCustomEvent::CLOSE_BeginnerTask_VIEW); }, RewardSteps::Guided::Yes);
    InitUserGuideConfig();
}

void UIBeginnerTask_TaskGuideEnd::Btn_Back() {
    SendMessage(GameCustomEvent::NewbieGuide_EndUserGuide, GuideType::NewbieGuide);
    SendMessage(GameCustomEvent::CLOSE_BeginnerTask_VIEW);
}

void UIBeginnerTask_TaskGuideEnd::Btn_Home() {
    SendMessage(GameCustomEvent::CLOSE_BeginnerTask_VIEW);
    // GetfamilyData is not called here but travels with the message as a callback.
    Watcher::Dispatch(MessageTypes::RefreshScene_Back,
                      Callback<>(&SceneHomeManager::GetfamilyData));
}
