/*
 * Fills a cell of the editor's list from one element and tells whether the avatar has that element
 * on. Show sets the name, picture, marks and price, with the sale checks deciding between price,
 * advert and neither. IsWorn has a comparison for each kind: face and body data against the look,
 * scenes and motions against the stage, garments against the wardrobe.
 */
#include "avatar/editor/ElementCell.h"

#include "assets/cache/AssetUtility.h"
#include "assets/cache/ResourceUtility.h"
#include "avatar/CustomManager.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/ElementListData.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/data/Checksum.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

#include <cmath>

using namespace VantaClient;

// A diamond price of "0" means that coins are asked; any other text in element_zs is shown as
// diamonds, whatever element_jb says.
static void ShowPrice(const Ref<Node>& price, const ElementListData& element) {
    const bool isForCoins = element.element_zs == "0";
    auto coin = price->Find("Coin");
    // Switched on each time, since Show hides it for adverts and the cell may have shown one
    // before.
    coin->SetActive(true);
    VantaClient::ResourceUtility::SetIcon(coin->Get<engine::Picture>(),
                                          isForCoins ? "goods/coin" : "goods/diamond");
    price->Find("Amount")->Get<engine::Label>()->SetText(MainAccountData::MoneyNumShow(
        engine::ToInt(isForCoins ? element.element_jb : element.element_zs)));
}

bool ElementCell::IsForSale(const ElementListData& element) {
    return !element.haved && !element.goods_id.empty();
}

bool ElementCell::IsForAdvert(const ElementListData& element) {
    return IsForSale(element) && !element.element_adv.empty() && element.element_adv != "0";
}

void ElementCell::Show(const Ref<Node>& cell, const ElementListData& element) {
    cell->Find("Name")->SetActive(true);
    auto name = cell->Find("Name")->Get<engine::Label>();
    const std::string called = engine::PeersText(element.element_name); // users make garments, too
    if (element.moulddata) // a suit has the name that the user gave it: no translation
        name->SetText(called);
    else
        ConstantUtils::SetMultipleLanguageText(name, called);
    auto plate = cell->Find("Cell")->Get<engine::Picture>();
    // The colour comes from icon and name, so the same element has the same plate wherever it
    // stands in the list.
    plate->SetFill(engine::Theme::Current().MoodOf(
        engine::Checksum(std::string(element.element_icon) + std::string(element.element_name))));
    auto thing = cell->Find("Cell/Thing")->Get<engine::Picture>();
    if (element.type == ECustomStyple::Scene) { // a place fills the cell
        thing->ThisNode().Rectangle().Stretch();
        thing->SetFit(engine::PictureFit::Cover);
        thing->SetRadius(plate->Radius());
    }
    PictureLoader::Show(thing, element.element_icon, DownType::Texture);
    // A cell may lack this mark; the other parts are used without a check.
    if (auto fresh = cell->Find("Cell/New"))
        fresh->SetActive(element.elementdata && element.elementdata->isnew == 1);
    auto owned = cell->Find("Owned");
    // Something without a goods_id was never to be bought, so it shows neither this mark nor a
    // price.
    owned->SetActive(element.haved && !element.goods_id.empty());
    ShowTranslated(owned->Get<engine::Label>(), "已拥有");
    auto price = cell->Find("Price");
    price->SetActive(IsForSale(element));
    ShowPrice(price, element);
    // Has to follow ShowPrice, which switches the coin on and writes an amount.
    if (IsForAdvert(element)) { // watching one is its price
        price->Find("Coin")->SetActive(false);
        price->Find("Amount")->Get<engine::Label>()->SetText("AD");
    }
}

// -- What is on ----------------------------------------------------------------------------------------------------

static bool IsNear(Vector4 a, Vector4 b) {
    // One step of 255 is about 0.0039, so a colour may be one step off, but not two, which is
    // 0.0078. The fourth component isn't compared.
    constexpr float most = 0.006f; // the API has whole numbers up to 255
    return std::abs(a.x - b.x) < most && std::abs(a.y - b.y) < most && std::abs(a.z - b.z) < most;
}

// Every item of each text has to match. An empty text has no items and so agrees with any look;
// what the element doesn't set can't make it count as not worn.
static bool HasFace(const UserFaceData& face, const RoleCustomData& look, bool isBody) {
    auto all = [](const std::string& text, auto&& isSo) {
        const auto items = UserFaceData::Items(text);
        return std::all_of(items.begin(), items.end(), isSo);
    };
    const bool isHair = FaceType(engine::ToInt(face.face_type_id)) == FaceType::Hair;
    return all(face.face_prefab,
               [&](const auto& item) {
                   // The number in front of each item tells whether its model is compared with the
                   // hair or with the head.
                   return item.second == std::string(FaceType(item.first) == FaceType::Hair
                                                         ? look.hair
                                                         : look.head);
               }) &&
           all(face.face_color,
               [&](const auto& item) {
                   // A colour that the look doesn't have counts as different, and so does a
                   // picture below.
                   const auto* colour = look.colorList.Get(item.first);
                   return colour && IsNear(*colour, AssetUtility::Str2Vector4(item.second));
               }) &&
           all(face.face_mapping,
               [&](const auto& item) {
                   const auto* picture = look.spriteList.Get(item.first);
                   return picture && *picture == item.second;
               }) &&
           (isHair || all(face.face_blendshape, [&](const auto& item) {
                const auto* part = (isBody ? look.bodyList : look.faceList).Get(item.first);
                // Other than for colours and pictures, a shape that the look doesn't have is no
                // difference.
                if (!part)
                    return true;
                // A body shape has one number, a face shape several weights that are compared as a
                // vector. Weights that can't be read count as different.
                if (isBody)
                    return std::abs((*part)->floatValue - engine::ToFloat(item.second)) < 0.001f;
                auto value = BodyShaping::ReadWeights(item.second);
                return value && (*value - (*part)->blendValue).Length() < 0.001f;
            }));
}

// What stands behind the avatar, its pose and its expression.
static bool IsOnStage(const ElementListData& element) {
    const auto& [chosen, studio] = CustomManager::Instance()->own;
    const std::string name = element.prefab_name;
    // A scene with a type other than 0 is compared with the studio; type 0 is a background.
    if (element.type == ECustomStyple::Scene && element.typeid_ != 0)
        return studio == name;
    if (element.type == ECustomStyple::Scene)
        return chosen->bgpath == name;
    // With extradata the element is an expression and is known by its name; without, it is a pose
    // and is known by its path.
    return element.extradata.empty() ? chosen->anipath == name
                                     : chosen->expressname == element.element_name;
}

bool ElementCell::IsWorn(const ElementListData& element, const CustomRoleController& role) {
    // Asked before the type, because face data decides alone. The role needs its bodyData here,
    // which is used without a check.
    if (element.facedata)
        return HasFace(*element.facedata, *role.bodyData, element.type == ECustomStyple::Body);
    if (element.type == ECustomStyple::Scene || element.type == ECustomStyple::Motion)
        return IsOnStage(element);
    auto wardrobe = role.Get<CombineSkinMesh>();
    if (!element.elementdata || element.type != ECustomStyple::Cloth || !wardrobe)
        return false;
    const auto worn = wardrobe->Wanted();
    const auto* garment = worn.Get(ClothType(element.typeid_));
    if (garment &&
        garment->element.empty()) // some looks tell only of models, which aren't dyed then
        return garment->model == element.elementdata->model_prefab &&
               element.elementdata->model_mapping.empty();
    return garment && garment->element == element.elementdata->element_id;
}
