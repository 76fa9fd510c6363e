#include "ugc/cloth/UICreateClothDataModel.h"

#include "ugc/cloth/UICreateClothProxy.h"
#include "ugc/create/ElementReplies.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(UICreateClothDataModel, brask::uikit::BaseModel)

using VantaClient::UserElementSubTypeData;

static Colour Bytes(int r, int g, int b) {
    return {float(r) / 255, float(g) / 255, float(b) / 255, 1};
}
const std::vector<Colour> UICreateClothDataModel::PaintColorList = {
    Bytes(255, 100, 230), Bytes(255, 184, 0), Bytes(0, 0, 0),
    Bytes(195, 179, 254), Bytes(60, 56, 255), Bytes(35, 255, 255),
    Bytes(252, 70, 70),   Bytes(0, 255, 163), Bytes(255, 232, 30)};

Ref<UICreateClothDataModel> UICreateClothDataModel::Get() {
    return brask::uikit::Emvc::Inst()
        ->ModelMgr()
        ->GetModel(EnumGameModel::UICreateClothDataModel)
        .As<UICreateClothDataModel>();
}

void UICreateClothDataModel::UpdateClothType(const Callback<Shared<ElementUgcTypesResponse>>& cb) {
    if (GetData(ClothType).Is<Shared<ElementUgcTypesResponse>>())
        return;
    UICreateClothProxy::Get()->UserElementUgcTypes({this, [=, this](const auto& types) {
                                                        UpdateData(ClothType, types);
                                                        cb(types);
                                                    }});
}

void UICreateClothDataModel::UpdateClothList(const std::string& type_id,
                                             const std::string& subtype_id,
                                             const std::string& thirdtype_id, int page) {
    constexpr int PageSize = 50;
    auto show = [this, asked = ++asked_](const List<Shared<ElementData>>& clothes) {
        if (asked != asked_)
            return; // another kind was chosen since
        UgcClothList = clothes;
        UpdateData(ClothList, clothes);
    };
    UICreateClothProxy::Get()->GetElementUGCList({this, show}, engine::ToInt(type_id),
                                                 engine::ToInt(subtype_id),
                                                 engine::ToInt(thirdtype_id), page, PageSize);
}

void UICreateClothDataModel::UpdateUGCType() {
    if (!GetData(UGCTypes).Is<List<Shared<UserElementSubTypeData>>>())
        UICreateClothProxy::Get()->UserMouldElementTypes(
            {this, [this](const auto& types) { UpdateData(UGCTypes, types); }});
}
