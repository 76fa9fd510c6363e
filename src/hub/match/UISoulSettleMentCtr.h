// UISoulSettleMentCtr: what comes after meeting a stranger: who it was, for how long, and another try. It opens when
// the user is back from their room.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseView.h"

// Whom the user has met.
class UISoulSettleMentModel final : public brask::uikit::BaseModel {
    DESCRIBED(UISoulSettleMentModel)

    void InitDate(const std::string& name, const std::string& icon);
    void ClearDate();
    const std::string& GetName() const { return name; }
    const std::string& GetIcon() const { return icon; }
    double GetStartTime() const { return startTime; }

private:
    std::string name, icon;
    double startTime = 0; // since the start of the client
};

class UISoulSettleMentView final : public brask::uikit::BaseView {
    DESCRIBED(UISoulSettleMentView)
    UISoulSettleMentView()
        : BaseView({.mPrefabPath = "PartyView/SoulSettleMent", .mRootNodeLayer = UILayer::Popup}) {}

    // This page lies on its side. All others in the hub stand, also those that cover it or come in its place.
    void OnActive() override;
    void OnDeactive() override;
    void OnDestroy() override;
};

class UISoulSettleMentCtr final : public brask::uikit::BaseController {
    DESCRIBED(UISoulSettleMentCtr)

    static Ref<UISoulSettleMentCtr> GetInstance() { return instance; }
    static Ref<UISoulSettleMentModel> Model();

    void Init() override;
    void CloseView();

private:
    void OnRoomJoined();
    void OnOpenView();

    static inline Ref<UISoulSettleMentCtr> instance;
    Ref<UISoulSettleMentView> uISoulSettleMentView;
    bool hasMet_ = false; // the user was in a room with whom the model tells of
};
