// CommonPkController: a vote on three pairs of works, and then the offer to make one of one's own. What says "2+true"
// opens it: the kind, as in PkType, and whether there is a list to ask for.
#pragma once

#include "core/util/Latest.h"
#include "editor/cobuild/vote/PkList.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class CommonPkView;
class RoomData;

class CommonPkProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(CommonPkProxy)
    using Pages = List<List<Shared<PkList>>>;
    // None when there is no list.
    void GetPKLIST(const std::string& path, const Callback<Pages>& done);
};

class CommonPkDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(CommonPkDataModel)

    static constexpr int PageCount = 3;

    // Whether there is something to vote on.
    void LoadCommonPk(PkType kind, const Callback<bool>& done);
    void SetIndex(int page); // its number is told as "PageCounter"
    // `chosen` is 0 or 1. `failed` gets null when the vote may count all the same.
    void UpdataData(int chosen, const Callback<Json>& done, const Callback<Json>& failed);

    CommonPkProxy::Pages pkClasses;
    int currenid = 0; // the page
    PkType typeid_ = PkType::Scene;

private:
    Latest asked_{this}; // for lists
};

class CommonPkController final : public brask::uikit::BaseController {
    DESCRIBED(CommonPkController)

    void Init() override;
    static void Register();
    void OnOpenComonPKVIEW(const Any& payload);
    void Open(); // a page without a list yet
    void CloseView();
    void BuildOwn(); // the scene that was voted in, or the first one there is
    void Leave();

    static inline Ref<CommonPkController> Instance;
    // Of a vote on films; the next one follows it.
    static inline PerWorld<Shared<RoomData>> roomdata;
    Ref<CommonPkDataModel> commonPkDataModel;
    Ref<CommonPkView> commonPkView;
    Ref<CommonPkProxy> commonPkProxy;

private:
    bool hasVoted_ = false; // the user has, and is on the way to a scene
};
