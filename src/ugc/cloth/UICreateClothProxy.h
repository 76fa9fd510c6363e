// UICreateClothProxy: what the API knows of clothes that users make, and of the shows that others have made.
// Not in use yet: GetUserShow, GetElementUgcList.
#pragma once

#include "ui/mvc/BaseProxy.h"

class AlbumListData;
class ElementData;
class ElementUGCTimeResponse;
class ElementUgcTypesResponse;
class RecommendVideoData;
class UGCEnterResponse;
class UntilThere;
class VideoShowData;
namespace VantaClient {
class UserElementSubTypeData;
class UserPageElementData;
} // namespace VantaClient

class UICreateClothProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(UICreateClothProxy)

    static Ref<UICreateClothProxy> Get();

    void UGCTime(const Callback<int>& callback); // how many more pieces the user may begin today
    void UGCTime(
        const Callback<Shared<ElementUGCTimeResponse>>& callback, // and what more would cost
        const Callback<Json>& refused);
    void UGCEnter(const std::string& elementId, const std::string& bagId,
                  const Callback<Shared<UGCEnterResponse>>& callback, // it may cost something
                  const Callback<Json>& refused = {});
    void UserElementUgcTypes(const Callback<Shared<ElementUgcTypesResponse>>& callback);
    // With how many there are of them in all. Pages may be shorter than one asks for.
    void GetShowRecommend(const Callback<List<Shared<RecommendVideoData>>, int>& callback, int page,
                          int pageSize, const Callback<Json>& failed);
    void GetUserShow(const Callback<List<Shared<VideoShowData>>>& completeCb);
    void GetAlbumlist(int type, const Callback<Shared<AlbumListData>>& completeCb, int page,
                      int pageSize, const Callback<Json>& failed); // 1: photos

    // -- What clothes are made of ------------------------------------------------------------------
    using Clothes = Callback<List<Shared<ElementData>>, int>; // and how many there are in all
    using Types = Callback<List<Shared<VantaClient::UserElementSubTypeData>>>;
    void GetElementUGCList(const Clothes& completeCb, const Callback<Json>& failed,
                           int element_type_id, int element_sub_type_id, int element_third_type_id,
                           int page, int pageSize); // 0: of any type
    void UserMouldElementTypes(UntilThere& types,
                               const Types& completeCb); // of all that avatars wear
    struct Wanted {
        int page = 1;
        std::string type_id, type_sub_id, type_third_id;
        int pageSize = 50;
        std::string search_content;
    };
    using Pieces = Callback<Shared<VantaClient::UserPageElementData>>;
    void UserMouldElementList(const Wanted& wanted, const Pieces& completeCb);
    void GetElementUgcList(const Wanted& wanted, const Pieces& completeCb); // that one can paint

    // -- Finishing one -----------------------------------------------------------------------------
    // Its icon. The callback gets the name, and the address on the server.
    void UploadScene(const std::string& name, const std::string& imageData,
                     const Callback<std::string, std::string>& completeCb,
                     const Callback<Json>& refused);
    struct Piece {
        std::string bag_id, element_id, element_icon, mapping_json;
        std::string type_id, type_sub_id; // where it will lie in the wardrobe
        int mapping_source = 1;           // 2: with a photo of the phone
        int is_sell = 0;                  // only then counts what follows
        int element_jb = 0, element_zs = 0, sell_num = 0, style_id = -1;
        std::string tag_id; // with commas
    };
    void ElementUgcUpload(const Piece& piece, const Callback<>& completeCb,
                          const Callback<Json>& refused);
};
