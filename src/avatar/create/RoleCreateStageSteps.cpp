// What the page of character creation shows while a stage leads through it.
#include "account/pickers/TimePicker.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/RoleCreateView.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "engine/controls/InputField.h"

void RoleCreateView::BackBtn_RoleCreateFun(SceneRoleSelectType type) {
    using enum SceneRoleSelectType;
    mFrameObj->FindDeep("Turn")->SetActive(false); // fingers reach the boards
    switch (type) {
    case InitPoint: return Enter_InitPoint();
    case SelectGender: return Enter_SelectGender();
    case InitData: return Enter_InitData();
    case SelectRole: return Enter_SelectRole();
    // Other steps, such as SelectCloth, leave the texts and buttons as they were; only Turn has
    // been switched off.
    default: return;
    }
}

void RoleCreateView::Enter_InitPoint() {
    RoleCreateDataModel::Instance()->avatar.clear(); // of a look that was chosen elsewhere
    // No parts and no actions: Enter() hides both buttons.
    Enter({"", "", "", "", {}, {}, {}});
    mBottom->SetActive(false);
}

void RoleCreateView::Enter_SelectGender() {
    // There is no Next button, as the tap on a gender is the choice. For a new user Leave() is
    // empty, so there is no way back either.
    Enter({"", "请选择男/女", "点一下就选好了，以后随时可以换。", "", {}, {}, Leave()});
    mBottom->SetActive(true);
}

void RoleCreateView::Enter_InitData() {
    Enter({"",
           "名字和年龄",
           "大家会这样叫你。",
           "NEXT",
           {mRandomNameRect, mTimePickerRect},
           {this,
            [this] {
                // The birthday is only in the picker until now, so it is taken before the stage
                // goes on.
                TakeBirth();
                auto stage = SceneRoleSceneCont::GetInstance();
                stage->PlayButtton();
                stage->InitRolePaiZi();
            }},
           {this, &RoleCreateView::BackBtnFun}});
    // Enter() has just made Next usable. This locks it again if the name is blank.
    Rename(mRandomNameInput->Text());
}

void RoleCreateView::Enter_SelectRole() {
    Enter({"",
           "请选择形象",
           "点一下就选好了，以后随时可以换。",
           "",
           {},
           {},
           {this, &RoleCreateView::BackBtnFun}});
    mBottom->SetActive(true);
}

void RoleCreateView::BackBtnFun() {
    using enum SceneRoleSelectType;
    // Each step with the one before it. InitPoint has none, so nothing happens there. SelectRole
    // and InitData both lead to SelectGender, so the way back from the looks passes over the name.
    static const std::map<SceneRoleSelectType, SceneRoleSelectType> before{
        {SelectGender, InitPoint}, {InitData, SelectGender},  {SelectRole, SelectGender},
        {SelectCloth, SelectRole}, {SelectFace, SelectCloth}, {ShowBody, SelectFace}};
    auto stage = SceneRoleSceneCont::GetInstance();
    if (!stage)
        return;
    if (auto step = before.find(stage->MSceneRoleSelectType()); step != before.end())
        stage->SetSceneRoleType(step->second);
}
