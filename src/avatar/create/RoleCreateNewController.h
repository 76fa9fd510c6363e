// RoleCreateNewController: a short page for a new character: name, age, gender and a look, which RoleCreateNewDataModel has
// afterwards.
// Not in use yet: RoleCreateNewData.
#pragma once

#include "avatar/create/RoleCreateData.h"
#include "config/account/Gender.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class InputField;
class Label;
class Toggle;
} // namespace engine
class TimePicker;

class RoleCreateNewDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(RoleCreateNewDataModel)
    static Ref<RoleCreateNewDataModel> Instance();

    std::string nick_name, mould_id;
    int gender = Gender::Woman, age = 20;
};

class RoleCreateNewView final : public brask::uikit::BaseView {
    DESCRIBED(RoleCreateNewView)
    RoleCreateNewView() : BaseView({.mPrefabPath = "RoleCreatNew/UIRoleCreateNew"}) {}

    void OnCreate() override;
    void OpenView();
    void OpenTimePicker();
    void CloseTimePicker();
    void zaoxingFun(); // the looks slide in
    void OpenzaoxingList();
    void choseGender();
    void changName(const std::string& name);
    void setModel(); // takes what is chosen

private:
    Ref<engine::InputField> mRandomNameInput;
    Ref<engine::Label> mAge;
    Ref<engine::Toggle> mWomanBtn, mManBtn;
    Ref<TimePicker> mTimePicker;
    Ref<Node> zaoxingBK, looks_, zaoxingItem; // their panel, the list and the pattern of one
    int mGender = Gender::Woman;
    std::string mModel_id;
};

class RoleCreateNewController final : public brask::uikit::BaseController {
    DESCRIBED(RoleCreateNewController)
    static Ref<RoleCreateNewController> GetInstance() { return _inst; }

    void Init() override;
    void open_RoleCreateNewView(const Any& data); // a Shared<RoleCreateData>
    const Shared<RoleCreateData>& RoleCreateNewData() const { return mRoleCreateNewData; }

private:
    void OnViewDestroyHandler() override;

    static inline Ref<RoleCreateNewController> _inst;
    Ref<RoleCreateNewView> roleCreateNewView;
    Shared<RoleCreateData> mRoleCreateNewData;
};
