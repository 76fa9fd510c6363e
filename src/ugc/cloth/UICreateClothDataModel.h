// UICreateClothDataModel: what is chosen on the way to a garment of one's own. The pages write it, and
// UICreateClothController does what follows. Setting the cloth begins a piece:
//
//   clothes->UpdateData(UICreateClothDataModel::Cloth, element); // Shared<ElementData>
//
// Not in use yet: UpdateUGCType.
#pragma once

#include "core/util/Latest.h"
#include "net/http/UntilThere.h"
#include "scene/document/ElementData.h"
#include "ui/lists/ListPages.h"
#include "ui/mvc/BaseModel.h"

class ElementUgcTypesResponse;
class UGCSettingPrice;
namespace VantaClient {
class UserElementSubTypeData;
}

class UICreateClothDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(UICreateClothDataModel)

    static Ref<UICreateClothDataModel> Get();

    static constexpr const char *Cloth = "Cloth",       // Shared<ElementData>
        *ClothType = "ClothType",                       // Shared<ElementUgcTypesResponse>
            *ClothList = "ClothList",                   // List<Shared<ElementData>>
                *CurSubType = "CurSubType",             // Shared<UserElementSubTypeData>
                    *CurThirdType = "CurThirdType",     // Shared<UserElementThirdTypeData>
                        *ClothDir = "ClothDir",         // EnumPaintClothDir
                            *SelectType = "SelectType", // EnumPaintClothResourceType
                                *CurPaintTexture =
                                    "CurPaintTexture",      // Ref<engine::Texture>, also none
                                    *UGCTypes = "UGCTypes"; // List<Shared<UserElementSubTypeData>>

    // None until it is there.
    template <class T>
    T Find(const char* name) const {
        const Any data = GetData(name);
        return data.Is<T>() ? data.As<T>() : T();
    }
    Shared<ElementData> CurrentCloth() const { return Find<Shared<ElementData>>(Cloth); }

    // Asks once; who waits hears of it each time.
    void UpdateClothType(const Callback<Shared<ElementUgcTypesResponse>>& cb = {});
    // The first clothes of a kind, and then more of them.
    void UpdateClothList(const std::string& type_id, const std::string& subtype_id,
                         const std::string& thirdtype_id);
    void LoadMoreClothes();
    void UpdateUGCType();

    Shared<UGCSettingPrice> PriceLimit;     // for what is painted now
    std::string Tags;                       // ids with commas, of the style that was chosen last
    List<Shared<ElementData>> UgcClothList; // of the kind that was chosen last

    static const std::vector<Colour> PaintColorList;
    static constexpr float PenSizes[] = {0.003f, 0.005f,
                                         0.007f}; // half of a line's width, in metres

private:
    struct Kind {
        int type = 0, subType = 0, thirdType = 0;
        ListPages<ElementData> clothes = {};
        bool isLoading = false;
    } kind_;
    Latest asked_{this}; // for a list
    UntilThere types_{this};
};
