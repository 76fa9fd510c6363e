// TShowController: runs a fashion show: one look after the other comes down the catwalk, and a camera films them.
// The user can walk about instead.
#pragma once

#include "core/util/Latest.h"
#include "net/http/UntilThere.h"
#include "ui/mvc/BaseController.h"

class RoomData;
class TSCamera;
class TShowAi;
class TShowView1;
struct CFG_Vantor_Runway_Setting;
struct TShowList;

class TShowController final : public brask::uikit::BaseController {
    DESCRIBED(TShowController)

    static Ref<TShowController> GetInstance() { return instance; }

    void Init() override;
    void GoIn(const Shared<RoomData>& roomData); // the user stands in the room

    // -- Of the view ---------------------------------------------------------------------------------------------
    void ToTshow();
    void ToNor(); // walks about, with the room's own page
    bool IsWatching() const { return isWatching_; }
    const Shared<TShowList>& Looks() const { return showList; }
    int CurModel() const; // the look that came out last, by its place in the list
    void OpenShopCart(int look);

private:
    void OnOpenLoginView();
    void CloseTShowView();
    void Watch(bool isWatching);
    void StartShow();
    void SetModel(const Ref<Node>& avatar, const std::string& walkname,
                  const std::string& possname);
    void OnArrived(const std::string& point);
    void RecycleAi(const Ref<TShowAi>& walker);
    void ClearTs();
    void OnBought(const std::vector<std::string>&) { AskPrices(); }
    void AskPrices();

    static inline Ref<TShowController> instance;
    Ref<TShowView1> tshowView;
    Shared<CFG_Vantor_Runway_Setting> runway_; // none while there is no show
    Ref<TSCamera> cam;
    Shared<TShowList> showList;
    UntilThere looks_{this}; // after a refusal, and with new prices
    int loadindex = 0;       // the next one; it begins anew after the last
    List<Ref<TShowAi>> showAis;
    Vector3 playerpos;
    bool isWatching_ = false;
    Latest visit_{this};
};
