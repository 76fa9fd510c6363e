// ThingCalls: WebController's calls about the user's things, works and profile. A callback of bool
// hears whether it worked.
#pragma once

struct CFG_Vantor_Gifts;
class BagList;
class BagTab;
class ClothElementData;
class GoodBase;
class MasterData;
class RTCElementSegment;
class SceneListData;
class SceneStypleIDData;
class SceneTypesData;
class UntilThere;
class UserTL;
enum class Asking;
namespace SharedCall {
class Form;
}

class ThingCalls {
public:
    template <class R>
    using One = const Callback<Shared<R>>&;
    template <class R>
    using Many = const Callback<List<Shared<R>>>&;
    using Worked = const Callback<bool>&;
    // Whether it worked, then the id in the bag and the item's; "" when it didn't, which the user reads.
    using Made = const Callback<bool, std::string, std::string>&;

    // -- The bag, gifts and the shop -----------------------------------------------------------------
    void GetBagTabList(Many<BagTab> callback);
    void BagUseFun(const std::string& bag_id, int use_num, Worked callback);
    void BagClicFun(const std::string& bag_id); // it isn't new any more
    void MakingFood(const std::string& cookbook_id, Made callback);
    void ShopGoodsBuySpecoal(const std::string& js, Made callback); // JSON of the goods
    void ShopGoodsInfo(const std::string& goods_id, One<GoodBase> callback);
    void GetGiftList(Many<CFG_Vantor_Gifts> callback);
    void GiftSend(const std::string& uid, const std::string& gifts_id, int gift_num,
                  One<MasterData> callback); // who has got it
    void PetsFollowSimple(const std::string& pets_id, const std::string& type,
                          const Callback<>& act); // "1": it follows, "2": it stays

    // -- The user's works ----------------------------------------------------------------------------
    void GetSceneList(const std::string& uid, int page, Many<SceneListData> callback);
    void SceneMineTop(const std::string& scene_id, const std::string& type, Worked callback);
    void SceneDelect(const std::string& scene_id, Worked callback);
    void SceneDelect(const std::string& scene_id, Asking how, Worked callback);
    void SceneOpen(const std::string& scene_id, const std::string& public_, Worked callback);
    void SceneOpen(const SharedCall::Form& scene, Asking how, Worked callback); // with its name
    void ElementMineTop(const std::string& element_id, const std::string& type, Worked callback);
    void ElementMineDelete(const std::string& element_id, Worked callback);
    void GetSceneTypesAndStyples(UntilThere& kinds, Many<SceneTypesData> types,
                                 Many<SceneStypleIDData> styles);
    void GetMouldDataByElementId(const std::string& id, One<RTCElementSegment> callback);
    // Always the signed-in user's.
    void GetClothMine(const std::string& uid, Many<ClothElementData> callback);
    void GetUserMould(const std::string& uid, Many<ClothElementData> callback);

    // -- The profile ---------------------------------------------------------------------------------
    void UserInfoSet(const std::string& pro, const std::string& proData); // one property
    void GetTiLI(UntilThere& stamina, One<UserTL> callback);
};
