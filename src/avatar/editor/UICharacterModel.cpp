/*
 * Fills the avatar editor's lists of pages, kinds and shapeable parts, and publishes each under a
 * name with UpdateData. Control runs from Open to SwitchCurElementType, which picks a page and
 * sets CurElementTypeList, and on to GetLocalElement, which sets CurElementType and
 * CurElementList. Face, body and suit kinds are built in, scenes and motions come from
 * PersonViewConfig, clothes and special models from a web request. Requested kinds belong to one
 * gender, so an answer is checked against gender before it is kept and against function_ before it
 * is shown.
 */
#include "avatar/editor/UICharacterModel.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CharacterElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "avatar/tables/AvatarTables.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "config/language/MultipleLanguageManager.h"
#include "media/PersonViewConfig.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(UICharacterModel, brask::uikit::BaseModel)

using VantaClient::ECustomStyple, VantaClient::ElementModule, VantaClient::WebRequestUtility;
using Function = ECharacterTopFuntionType;

Ref<UICharacterModel> UICharacterModel::Get() {
    return brask::uikit::Emvc::Inst()
        ->ModelMgr()
        ->GetModel(EnumGameModel::UICharacterModel)
        .As<UICharacterModel>();
}

// -- What comes with the client --------------------------------------------------------------------------------

struct Line {
    const char* icon;
    int id;
    const char* name;
    // Flags left out of a row are false: hair, id 1, can be dyed but isn't custom, while the
    // eyebrows, id 5, are both.
    bool isColor = false, isCustom = false;
};

// The ids end up in typeid_, by which Shapes finds the table rows, MarkColour the worn colour and
// ShowKind the part that was tapped. Changing one here breaks those links.
static constexpr Line Faces[] = {
    {"nl_icon_fuse", 33, "脑袋"},
    {"nl_icon_skin", 13, "肤色"},
    {"nl_icon_toufa", 1, "头发", true},
    {"nl_icon_lianbu", 2, "脸部", false, true},
    {"nl_icon_yanjing", 3, "眼睛", false, true},
    {"nl_icon_tongkng", 4, "瞳孔", true, true},
    {"nl_icon_youmeimao", 5, "眉毛", true, true},
    {"nl_icon_bizi", 6, "鼻子", false, true},
    {"nl_icon_erduo", 7, "耳朵", false, true},
    {"nl_icon_zuichun", 8, "嘴唇", true, true},
};
static constexpr Line Bodies[] = {
    {"sc_icon_shengcai", 24, "身材", false, true}, {"sc_icon_xiongbu", 25, "胸部", false, true},
    {"sc_icon_shangzhi", 26, "上肢", false, true}, {"sc_icon_yaotun", 35, "腰臀", false, true},
    {"sc_icon_xiazhi", 27, "下肢", false, true},
};

static Shared<ElementTypeListData> Make(ECustomStyple type, const Line& line) {
    auto kind = Create<ElementTypeListData>();
    kind->icon = line.icon;
    kind->type = type;
    kind->typeid_ = line.id;
    kind->typeName = line.name;
    // Right for built-in kinds; FetchKinds turns it off again for those that the server sent.
    kind->isLocal = true;
    kind->isColor = line.isColor;
    kind->isCustom = line.isCustom;
    return kind;
}

static UICharacterModel::Kinds Make(ECustomStyple type, std::span<const Line> lines) {
    UICharacterModel::Kinds kinds;
    for (const Line& line : lines)
        kinds.push_back(Make(type, line));
    return kinds;
}

// Not in Init, which runs twice: when this is made, and when it is registered.
UICharacterModel::UICharacterModel() {
    Watcher::On(GoodsOrder::Bought, {this, &UICharacterModel::OnBought});
    for (const auto& changed : {ShopModel::PricesChanged, ShopModel::OwnsMore})
        Watcher::On(changed, {this, &UICharacterModel::AskOffers});
}

// Builds its lists from scratch, so a second run publishes equal lists and not longer ones.
void UICharacterModel::Init() {
    BaseModel::Init();
    static constexpr struct {
        ECharacterTopFuntionType type;
        const char *icon, *name;
    } functions[] = {{Function::Face, "nav_icon_nielian", "捏脸"},
                     {Function::Cloth, "nav_icon_chuanda", "穿搭"},
                     {Function::Body, "nav_icon_shengcai", "身材"},
                     {Function::Create, "nav_icon_chuangjian", "创建"},
                     {Function::SpecialModel, "nav_icon_dongpu", "角色"},
                     {Function::Scene, "nav_icon_changjing", "背景"},
                     {Function::Motion, "nav_icon_dongzuo", "动作"}};
    List<Shared<CharacterTopFunctionDefine>> all;
    for (const auto& [type, icon, name] : functions) {
        auto function = Create<CharacterTopFunctionDefine>();
        function->type = type;
        function->icon = icon;
        function->name = name;
        all.push_back(function);
    }
    UpdateData(TopFunctioin, all);
    UpdateData(FaceElementType, Make(ECustomStyple::NieLian, Faces));
    Kinds bodies = Make(ECustomStyple::Body, Bodies);
    UpdateData(BodyElementType, bodies);
    // Men do without the second row, id 25, which leaves 24, 26, 35 and 27. The index is a place
    // in Bodies, so reordering that table would drop another kind here.
    bodies.erase(bodies.begin() + 1);
    UpdateData(ManBodyElementType, bodies);
    UpdateData(CreateElementType,
               Kinds{Make(ECustomStyple::Cloth, {"dz_icon_zhuangban", Suits, "个人装扮"})});
}

// -- Which kinds there are ---------------------------------------------------------------------------------------

void UICharacterModel::Open(bool isCreated) {
    ShopModel::Instance();     // made first, since it tells of changed prices
    clothelementCatch.clear(); // things may have come as presents, and VIP prices differ
    ForgetKinds();             // their dots count what is new
    elementCatch.erase(ECustomStyple::NieLian); // haircuts are for sale, too
    // exchange hands back the old value, so a first Open(false) leaves gender alone, since
    // isCreate starts as false. A change in either direction resets it.
    if (std::exchange(isCreate, isCreated) != isCreated)
        gender = -1; // new users choose among other clothes: nothing known fits
}

// Of who stands on the stage, or will.
static int GenderNow() {
    auto role = CustomManager::Instance()->testPlayer;
    // Without a role, or with one that has no creater yet, the stored record decides.
    int gender = role && role->creater ? role->creater->Gender
                                       : ElementModule::Instance()->CustomData->mould_gender;
    return Gender::BodyFor(gender);
}

void UICharacterModel::ForgetOtherBody() {
    if (std::exchange(gender, GenderNow()) == gender)
        return;
    // The built-in lists stay, since they hold for both bodies; Body has one list for men and one
    // for the others.
    elementCatch.clear();
    clothelementCatch.clear();
    ForgetKinds();
}

// FetchKinds asks the server whenever a name has no value, so emptying the two names is enough to
// have them fetched anew. CurElementTypeList isn't touched: what shows stays until a page is
// chosen.
void UICharacterModel::ForgetKinds() {
    for (const char* name : {ClothElementType, SpecialModelElementCatch})
        UpdateData(name, {});
}

UICharacterModel::Kind UICharacterModel::CurType() const {
    auto kind = GetData(CurElementType);
    return kind ? kind.As<Kind>() : nullptr;
}

// Stores the kinds twice: under their own name for All, and as the list that shows. Scenes and
// motions are built anew on each visit, unlike the kinds that FetchKinds keeps.
void UICharacterModel::SwitchTo(const char* name, const Kinds& kinds) {
    UpdateData(name, kinds);
    UpdateData(CurElementTypeList, kinds);
}

// The last category has filters, which aren't places.
static UICharacterModel::Kinds Scenes() {
    UICharacterModel::Kinds kinds;
    // The photo kinds all get the id Photos, so they can be told apart by name but not by number.
    for (const auto& [name, pictures] : PersonViewConfig::photobgdic)
        kinds.push_back(Make(ECustomStyple::Scene,
                             {"cj_icon_changjing", UICharacterModel::Photos, name.c_str()}));
    // Three categories give two photo kinds and then the 3D one. With no categories the 3D kind
    // stands alone, and the check keeps pop_back off an empty list.
    if (!kinds.empty())
        kinds.pop_back();
    kinds.push_back(Make(ECustomStyple::Scene, {"nl_icon_3d", UICharacterModel::Studios, "3D"}));
    return kinds;
}

static UICharacterModel::Kinds Motions() {
    UICharacterModel::Kinds kinds;
    // The icon is chosen by comparing the name with a translated word, so both must be in the same
    // language. A name that matches neither gets an empty icon.
    for (const auto& [name, kind] : PersonViewConfig::actiondic)
        kinds.push_back(
            Make(ECustomStyple::Motion, {name == Translated("表情")   ? "dz_icon_biaoqing"
                                         : name == Translated("拍照") ? "dz_icon_paizhao"
                                                                      : "",
                                         engine::ToInt(kind->action_type_id), name.c_str()}));
    return kinds;
}

void UICharacterModel::SwitchCurElementType(ECharacterTopFuntionType type) {
    // Set before anything is fetched, because the answers in FetchKinds compare it with the page
    // they were asked for.
    function_ = type;
    LeaveKind();
    // Has to come before the switch: Body picks its list by gender, and FetchKinds sends gender
    // along with its request.
    ForgetOtherBody();
    switch (type) {
    case Function::Face: return UpdateData(CurElementTypeList, All<Kind>(FaceElementType));
    case Function::Body:
        return UpdateData(CurElementTypeList,
                          All<Kind>(gender == Gender::Man ? ManBodyElementType : BodyElementType));
    case Function::Create: return UpdateData(CurElementTypeList, All<Kind>(CreateElementType));
    case Function::Scene: return SwitchTo(SceneElementType, Scenes());
    case Function::Motion: return SwitchTo(MotionElementType, Motions());
    case Function::Cloth: return FetchKinds(ClothElementType, type);
    case Function::SpecialModel: return FetchKinds(SpecialModelElementCatch, type);
    case Function::MotionCapture: return;
    }
}

void UICharacterModel::FetchKinds(const char* name, ECharacterTopFuntionType type) {
    // Once stored, the kinds show without a request. While a first request is still under way
    // nothing is stored, so opening the page again sends another.
    if (GetData(name))
        return UpdateData(CurElementTypeList, All<Kind>(name));
    // The copy in "of" keeps the gender of the request, while gender inside the lambda is the
    // member as it stands when the answer arrives.
    auto take = [=, this, of = gender] {
        Kinds kinds;
        for (const auto& served : ElementModule::Instance()->ElementTypeList) {
            const int id = engine::ToInt(served->element_sub_type_id);
            // One served list feeds two pages. Id 28 gives true != true on SpecialModel and is
            // kept, but true != false on Cloth and is skipped; id 8 is kept on Cloth and skipped
            // on SpecialModel.
            if ((id == Special) != (type == Function::SpecialModel))
                continue;
            auto kind = Make(ECustomStyple::Cloth, {"", id, ""});
            kind->icon = served->element_sub_type_icon;
            kind->typeName = served->element_sub_type_name;
            kind->isLocal = false;
            kind->elementdata = served;
            kinds.push_back(kind);
        }
        // The body changed while the request was under way, so these kinds would be stored for the
        // wrong one.
        if (of != gender)
            return;
        // Kept even if the user has moved to another page, so that the next visit finds them.
        UpdateData(name, kinds);
        if (function_ == type) // unless another page was opened
            UpdateData(CurElementTypeList, kinds);
    };
    // Stores nothing under the name, so the retry it publishes goes through SwitchCurElementType
    // and asks the server again. A refusal for a page that was left is dropped.
    auto refused = [=, this](const Json&) {
        if (function_ == type)
            UpdateData(Refused, Callback<>{this, [=, this] { SwitchCurElementType(type); }});
    };
    WebRequestUtility::UserMouldElementTypes({this, take}, gender, {this, refused});
}

// -- What of a kind can be shaped ----------------------------------------------------------------------------------

template <class Row>
static UICharacterModel::Elements Shapes(const ElementTypeListData& kind) {
    UICharacterModel::Elements elements;
    for (const auto& row : DataTable<Row>::All()) {
        // Takes the rows whose ParentStyple is the kind's id, so kind 24 gets the rows with 24.
        // IsActive counts for body rows alone, yet both row types need the column, since the test
        // is compiled for each.
        if (row->ParentStyple != kind.typeid_ ||
            (kind.type == ECustomStyple::Body && row->IsActive == 0))
            continue;
        auto element = Create<ElementListData>();
        element->id = row->Id;
        element->element_icon = row->Icon;
        element->element_name = row->Name;
        element->type = kind.type;
        element->typeid_ = row->ParentStyple;
        element->isLocal = element->isCustom = true;
        element->actionType = row->ButtonStyple;
        elements.push_back(element);
    }
    return elements;
}

void UICharacterModel::GetLocalElement(const Kind& data) {
    asked_.Next();
    // Set before the type is looked at, so for a kind that is neither body nor face CurElementType
    // changes while CurElementList stays as it was.
    UpdateData(CurElementType, data);
    auto list = Create<CharacterElementListData>();
    list->isZidingyi = true;
    list->type = data->type;
    if (data->type == ECustomStyple::Body)
        list->listData = Shapes<VantaClient::DRCustomBody>(*data);
    else if (data->type == ECustomStyple::NieLian)
        list->listData = Shapes<VantaClient::DRCustomFace>(*data);
    else
        return;
    // A kind without matching rows still publishes a list, an empty one, which replaces the parts
    // of the kind before.
    UpdateData(CurElementList, list);
}
