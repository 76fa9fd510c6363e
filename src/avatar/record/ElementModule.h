// ElementModule: the avatar that the user has now, and what is known of the catalogue that avatars are
// dressed from.
// Not in use yet: HasThirdType.
#pragma once

#include "avatar/record/MouldReplies.h"
#include "net/http/Meanwhile.h"

namespace VantaClient {

class ElementModule final : public Object {
    DESCRIBED(ElementModule)

    static Ref<ElementModule> Instance();
    static void Begin(const std::string& mouldId); // for who has signed in, and wears that look

    // The user wears that from now on: avatars of theirs are made so, and the others in the room are told, unless the
    // login does it. Whoever has signed in, saved, chosen or bought a look says so here, once the server agrees.
    enum class Others { AreTold, HearFromLogin };
    static void WearNow(const std::string& mouldId, const Shared<UserMouldCustomData>& look,
                        Others others = Others::AreTold);

    Text CurMouldId = ""; // of the look that the user wears; "" until there is one
    Shared<UserMouldCustomData> CustomData;                  // how it looks
    Map<std::string, Shared<UserClothElementData>> ClothDic; // by element id
    void AddClothes(const List<Shared<UserClothElementData>>& clothes);
    // The piece of which a look wears this model; none when the catalogue doesn't know it.
    Shared<UserClothElementData> FindWorn(const std::string& model,
                                          const std::string& elementId) const;

    // -- Lists that the API gave last ---------------------------------------------------------------------
    Map<int, List<Shared<UserMouldImageData>>> SystemMouldImageList; // by gender
    Map<std::string, Shared<UserMouldSystem>> SystemMouldDict;       // brought along, by id
    List<Shared<UserMouldImageData>> CustomMouldImageList, CustomWearList;
    List<Shared<UserElementSubTypeData>> ElementTypeList;
    Shared<UserPageElementData> PageElementData;
    List<Shared<UserFaceData>> CurFaceList;
    // Unset when that kind isn't divided any further.
    List<Shared<UserElementThirdTypeData>> HasThirdType(const std::string& subTypeId) const;

private:
    void OnBought(const std::vector<std::string>& goods);

    Meanwhile<int> bought_; // by the goods' ids
};

} // namespace VantaClient
