/*
 * Fetches garment types and the paged list of garments through UICreateClothProxy and publishes
 * the answers under the model's keys with UpdateData. A newly chosen kind starts with fresh paging
 * state, and one loader then fetches its first page as well as the later ones. Answers to list
 * requests pass through asked_, so that those for a kind left behind no longer touch the shared
 * kind_.
 */
#include "ugc/cloth/UICreateClothDataModel.h"

#include "ugc/cloth/UICreateClothProxy.h"
#include "ugc/create/ElementReplies.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(UICreateClothDataModel, brask::uikit::BaseModel)

using VantaClient::UserElementSubTypeData;

// Scales 0 to 255 down to 0 to 1, always opaque: 255, 184, 0 becomes 1, about 0.72, 0.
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
    if (auto known = Find<Shared<ElementUgcTypesResponse>>(ClothType))
        return cb(known);
    UICreateClothProxy::Get()->UserElementUgcTypes({this, [=, this](const auto& types) {
                                                        // Stored before cb runs, so cb can already find the
                                                        // types in the model.
                                                        UpdateData(ClothType, types);
                                                        cb(types);
                                                    }});
}

void UICreateClothDataModel::UpdateClothList(const std::string& type_id,
                                             const std::string& subtype_id,
                                             const std::string& thirdtype_id) {
    // The fresh Kind also clears isLoading; a request still under way for the former kind would
    // otherwise make LoadMoreClothes return without asking.
    kind_ = {engine::ToInt(type_id), engine::ToInt(subtype_id), engine::ToInt(thirdtype_id)};
    asked_.Next();
    LoadMoreClothes();
}

void UICreateClothDataModel::LoadMoreClothes() {
    constexpr int PageSize = 50;
    // Completeness is tested first, as the exchange would otherwise leave isLoading set with no
    // request to clear it.
    if (kind_.clothes.isComplete || std::exchange(kind_.isLoading, true))
        return;
    auto show = [this](const List<Shared<ElementData>>& clothes, int total) {
        kind_.isLoading = false;
        kind_.clothes.Add(clothes, total, &ElementData::element_id);
        UgcClothList = kind_.clothes.rows;
        UpdateData(ClothList, UgcClothList);
    };
    auto failed = [this](const Json&) {
        kind_.isLoading = false;
        Toast("加载失败"); // a swipe tries again
        // Page 0 means that nothing of this kind has come yet. When a later page fails, the rows
        // already shown stay.
        if (kind_.clothes.page == 0 &&
            !std::exchange(UgcClothList, {}).empty()) // the list still has those of another kind
            UpdateData(ClothList, UgcClothList);
    };
    UICreateClothProxy::Get()->GetElementUGCList(asked_.IfWanted(show), asked_.IfWanted(failed),
                                                 kind_.type, kind_.subType, kind_.thirdType,
                                                 kind_.clothes.page + 1, PageSize);
}

void UICreateClothDataModel::UpdateUGCType() {
    if (!GetData(UGCTypes).Is<List<Shared<UserElementSubTypeData>>>())
        UICreateClothProxy::Get()->UserMouldElementTypes(
            types_, {this, [this](const auto& types) { UpdateData(UGCTypes, types); }});
}
