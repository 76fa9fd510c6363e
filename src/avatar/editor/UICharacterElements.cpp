// The things of a kind, page by page: faces, clothes, suits, what stands behind people, and how they stand.
#include "avatar/body/Slots.h"
#include "avatar/editor/CharacterElementListData.h"
#include "avatar/editor/ElementCell.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "commerce/shop/ShopProxy.h"
#include "media/PersonViewConfig.h"
#include "net/http/SharedCall.h"

using VantaClient::ECustomStyple, VantaClient::ElementModule, VantaClient::WebRequestUtility;

// The controller passes this on only while its page is open, so callers needn't test for either.
static void ShowWaiting(bool waits) {
    if (auto controller = UICharacterController::GetInstance())
        controller->ShowElementLoading(waits);
}

// -- The kind that shows -------------------------------------------------------------------------------------------

void UICharacterModel::GetCurElement(const Kind& data) {
    // From here on, answers to earlier requests fail their isLast test and are dropped.
    asked_.Next();
    // Lowered by hand, because a dropped answer returns before it would do so; left up, it would
    // block AddElementList.
    isPaging_ = false;
    UpdateData(CurElementPage, 0);
    // Has to be set before Ask, which takes the kind from CurType().
    UpdateData(CurElementType, data);
    Ask(1);
}

void UICharacterModel::LeaveKind() {
    asked_.Next();
    // The answer just dropped would have hidden the waiting sign, but now returns before it gets
    // there.
    ShowWaiting(false);
    UpdateData(CurElementType, {});
}

void UICharacterModel::AddElementList() {
    auto kind = CurType();
    // One page at a time: a pull while a page is on its way is ignored.
    if (!kind || isPaging_)
        return;
    const bool isWhole = kind->type == ECustomStyple::NieLian ||
                         kind->type == ECustomStyple::Body; // these have no pages
    // CurElementPage rises only when a page has come. After page 2 this asks for page 3, and asks
    // for 3 again if that failed. Kinds without pages are asked for only while it is still 0.
    const int last = GetData(CurElementPage) ? GetData(CurElementPage).As<int>() : 0;
    if (!isWhole || last == 0)
        Ask(last + 1);
}

void UICharacterModel::Ask(int page) {
    // Each request keeps its own isLast. Both answers test it before they touch isPaging_, or a
    // late one would open the way for a second request while a newer one is still out.
    isPaging_ = true;
    // Without a kind the editor is closed.
    auto isLast = [this, isLast = asked_.StillWanted()] { return isLast() && CurType(); };
    auto take = [=, this](const Elements& elements) {
        if (!isLast())
            return;
        isPaging_ = false;
        ShowWaiting(false);
        // An empty later page leaves CurElementPage and the list as they are. An empty first page
        // is passed on, since the list then has to show that there is nothing.
        if (page > 1 && elements.empty())
            return; // there are no more
        UpdateData(CurElementPage, page);
        Show(elements, page);
    };
    auto refused = [=, this] { // the next pull asks for the same page again
        if (!isLast())
            return;
        isPaging_ = false;
        ShowWaiting(false);
        // Only a failed first page offers to try again, as there is nothing to show then. After a
        // later one the pages already there stay.
        if (page == 1)
            UpdateData(Refused, Callback<>{this, [this] { GetCurElement(CurType()); }});
    };
    // Comes before GetElement, which can answer at once from what is kept. The other way round,
    // the sign would go up after the answer had hidden it and stay.
    ShowWaiting(true);
    GetElement(CurType(), page, {this, take}, {this, refused});
}

void UICharacterModel::Show(const Elements& elements, int page) {
    auto list = Create<CharacterElementListData>();
    list->listData = elements;
    list->page = page;
    // UpdateElementList compares this with the current kind. There has to be a kind here, which
    // take has made sure of.
    list->type = CurType()->type;
    UpdateData(CurElementList, list);
}

// -- Things of any kind ----------------------------------------------------------------------------------------------

static Shared<ElementListData> Make(const ElementTypeListData& kind) {
    auto element = Create<ElementListData>();
    element->type = kind.type;
    element->typeid_ = kind.typeid_;
    return element;
}

static UICharacterModel::Elements PageOf(const UICharacterModel::Elements& all, int page) {
    constexpr int size = UICharacterModel::pagesize;
    UICharacterModel::Elements some;
    // Pages count from 1. If pagesize were 20, page 3 of 45 elements would hold indexes 40 to 44,
    // and page 4 would start at 60, beyond the end, and come back empty, which Ask takes as the
    // end.
    for (int i = size * (page - 1); i < std::min(int(all.size()), size * page); ++i)
        some.push_back(all[i]);
    return some;
}

static UICharacterModel::Elements PhotosOf(const ElementTypeListData& kind) {
    UICharacterModel::Elements elements;
    // A typeName without pictures gives an empty list, not a refusal.
    if (const auto* pictures = PersonViewConfig::photobgdic.Get(kind.typeName))
        for (const auto& picture : *pictures) {
            auto element = Make(kind);
            // Without an icon of its own, the picture itself serves as one.
            element->element_icon = picture->icon.empty() ? picture->url : picture->icon;
            element->element_name = picture->scene_name;
            element->prefab_name = picture->url;
            // Replaces the number Make took from the kind, because SelectElement hands only
            // elements with 0 to ChangeBg.
            element->typeid_ = 0;
            element->isLocal = true;
            elements.push_back(element);
        }
    return elements;
}

void UICharacterModel::GetElement(const Kind& data, int page, const Callback<Elements>& done,
                                  const Callback<>& refused) {
    // Comes before anything kept is read, since the kept lists hold for one gender only.
    ForgetOtherBody();
    switch (data->type) {
    case ECustomStyple::NieLian:
    case ECustomStyple::Body: return GetFaces(data, done, refused);
    case ECustomStyple::Cloth:
        if (data->typeid_ != Suits)
            return GetClothes(data, page, done, refused);
        // Suits come whole, as the photos below do, so a further page is answered as empty and
        // ends the list. GetFaces takes no page, because AddElementList asks for none after the
        // first.
        return page > 1 ? done(Elements()) : GetSuits(done, refused);
    case ECustomStyple::Scene:
        if (data->typeid_ == Studios)
            return GetStudios(data, page, done, refused);
        return done(page > 1 ? Elements() : PhotosOf(*data));
    case ECustomStyple::Motion: return GetMotions(data, page, done, refused);
    // An unknown type is refused and not ignored, so that the waiting sign goes away.
    default: return refused();
    }
}

// -- From the server -------------------------------------------------------------------------------------------------

void UICharacterModel::GetFaces(const Kind& data, const Callback<Elements>& done,
                                const Callback<>& refused) {
    if (const auto* known = elementCatch[data->type].Get(data->typeName))
        return done(*known);
    // The gender of the request is copied. If it has changed when the answer comes, the faces are
    // still passed on but not kept under the new one.
    auto take = [=, this, of = gender] {
        Elements elements;
        // The callback brings no data: the answer lies in CurFaceList, which isn't kept apart by
        // kind, so it is copied into elements here.
        for (const auto& face : ElementModule::Instance()->CurFaceList) {
            auto element = Make(*data);
            element->element_icon = face->face_icon;
            element->element_name = face->face_name;
            element->isCustom = true;
            element->facedata = face;
            elements.push_back(element);
        }
        if (of == gender)
            elementCatch[data->type][data->typeName] = elements;
        done(elements);
    };
    WebRequestUtility::UserMouldFace(ToText(data->typeid_), {this, take}, gender,
                                     [=](const Json&) { refused(); });
}

static UICharacterModel::Elements ClothesOf(const ElementTypeListData& kind,
                                            const VantaClient::UserPageElementData& page) {
    UICharacterModel::Elements elements;
    for (const auto& cloth : page.element_list) {
        auto element = Make(kind);
        element->element_icon = cloth->model_icon;
        element->element_name = cloth->model_name;
        element->prefab_name = cloth->model_prefab;
        element->isCustom = true;
        element->elementdata = cloth;
        element->goods_id = cloth->goods_id;
        element->element_jb = cloth->element_jb;
        element->element_zs = cloth->element_zs;
        element->element_adv = cloth->element_adv;
        // Being owned is held twice, as a bool here and as a number in elementdata, and only 1
        // counts as owned. SetOwned changes both together.
        element->haved = cloth->haved == 1;
        elements.push_back(element);
    }
    return elements;
}

void UICharacterModel::GetClothes(const Kind& data, int page, const Callback<Elements>& done,
                                  const Callback<>& refused) {
    // The slash keeps the ids apart: 1 with 23 gives "1/23", and 12 with 3 gives "12/3", which
    // would otherwise share a shelf.
    const std::string name = data->elementdata->element_sub_type_id + "/" + data->type_third_id;
    Shelf& shelf = clothelementCatch[name];
    if (const auto* known = shelf.pages.Get(page))
        return done(*known);
    // Saves a request beyond the end: if pagesize were 20 and total 40, page 3 would give 40 >= 40
    // and be answered as empty. Page 1 skips the test, since total is known only after an answer.
    if (page > 1 && pagesize * (page - 1) >= shelf.total)
        return done(Elements());
    WebRequestUtility::ElementQuestion question;
    question.page = page;
    question.type_id = data->elementdata->element_type_id;
    question.type_sub_id = data->elementdata->element_sub_type_id;
    question.type_third_id = data->type_third_id;
    question.pageSize = pagesize;
    question.gender = gender;
    question.isCreate = isCreate;
    auto take = [=, this, of = gender] {
        const auto& served = *ElementModule::Instance()->PageElementData;
        Elements elements = ClothesOf(*data, served);
        if (of == gender) {
            // Looked up again by name and not captured as a reference, because clothelementCatch
            // may have been emptied while the request was out.
            Shelf& shelf = clothelementCatch[name];
            shelf.total = served.total;
            // The list begins with what the user owns. A new purchase pushes the others on, so that some come twice.
            std::set<std::string> before;
            // Say pages hold 3 and page 1 came as A B C. Then E is bought, and the server's order
            // becomes E A B C D. Page 2 now brings C D, and C is erased because it shows already.
            for (const auto& [number, known] : shelf.pages)
                if (number < page)
                    for (const auto& one : known)
                        before.insert(one->elementdata->element_id);
            std::erase_if(elements, [&](const auto& one) {
                return before.contains(one->elementdata->element_id);
            });
            shelf.pages[page] = elements;
        }
        done(elements);
    };
    WebRequestUtility::UserMouldElementList(question, {this, take},
                                            [=](const Json&) { refused(); });
}

// Copies the pointers, not the elements, so what callers change shows in the kept pages too. Only
// garments from GetClothes are among them, as studios and suits aren't kept there.
UICharacterModel::Elements UICharacterModel::KnownClothes() const {
    Elements clothes;
    for (const auto& [name, shelf] : clothelementCatch)
        for (const auto& [page, elements] : shelf.pages)
            clothes.insert(clothes.end(), elements.begin(), elements.end());
    return clothes;
}

static void SetOwned(ElementListData& element) {
    element.haved = true;
    element.elementdata->haved = 1;
}

// Wherever it was bought: here, in the shop, from a rack.
void UICharacterModel::OnBought(const std::vector<std::string>& goods) {
    // Goods on a page that hasn't been loaded match nothing here; that page brings its own haved
    // when it comes.
    for (const auto& element : KnownClothes())
        if (std::ranges::count(goods, std::string(element->goods_id)))
            SetOwned(*element);
    ForgetKinds();
    Watcher::Dispatch(OffersChanged); // prices change even if the look isn't saved
}

// Prices change when VIP time begins, and things may come as presents.
void UICharacterModel::AskOffers() {
    ForgetKinds();
    if (!CurType())
        return; // closed: the editor asks for all of it when it opens
    // Only loaded garments that are for sale are asked about.
    std::vector<std::string> ids;
    for (const auto& element : KnownClothes())
        if (ElementCell::IsForSale(*element))
            ids.push_back(element->goods_id);
    auto came = [this](const List<Shared<GoodBase>>& told) {
        // Gathered anew when the answer comes, since pages may have been added or dropped after
        // the ids were collected.
        const Elements clothes = KnownClothes();
        ShopProxy::RenewOffers(clothes, told);
        // For an element that is owned by now, SetOwned carries the bool over to the number in
        // elementdata.
        for (const auto& element : clothes)
            if (element->haved)
                SetOwned(*element);
        Watcher::Dispatch(OffersChanged);
    };
    ShopProxy::AskAgain(prices_, ids, {this, came});
}

// Suits aren't kept, so each call goes to the server. SaveDingzhiComplete relies on this to show a
// suit just saved or deleted.
void UICharacterModel::GetSuits(const Callback<Elements>& done, const Callback<>& refused) {
    auto take = [=] {
        Elements elements;
        for (const auto& suit : ElementModule::Instance()->CustomWearList) {
            auto element = Create<ElementListData>();
            element->type = ECustomStyple::Cloth;
            element->typeid_ = Suits;
            element->isCustom = true;
            element->element_icon = suit->mould_icon;
            element->element_name = suit->mould_name;
            element->moulddata = suit;
            elements.push_back(element);
        }
        done(elements);
    };
    WebRequestUtility::UserMouldSuitCustom({this, take}, [=](const Json&) { refused(); });
}

void UICharacterModel::GetStudios(const Kind& data, int page, const Callback<Elements>& done,
                                  const Callback<>& refused) {
    WebRequestUtility::ElementQuestion question;
    question.page = page;
    question.type_id = "4";
    question.type_sub_id = ToText(data->typeid_);
    question.pageSize = pagesize;
    // Reads the same PageElementData as GetClothes but keeps neither pages nor a total, so it is
    // an empty page from the server that ends this list.
    auto take = [=] { done(ClothesOf(*data, *ElementModule::Instance()->PageElementData)); };
    WebRequestUtility::UserMouldElementList(question, {this, take},
                                            [=](const Json&) { refused(); });
}

void UICharacterModel::GetMotions(const Kind& data, int page, const Callback<Elements>& done,
                                  const Callback<>& refused) {
    // The server sends all motions in one answer. Pages are cut from the kept list, so only the
    // first request for a kind has to wait.
    if (const auto* known = elementCatch[data->type].Get(data->typeName))
        return done(PageOf(*known, page));
    auto take = [=, this](const Shared<VantaClient::m_action_list>& served) {
        Elements elements;
        for (const auto& action : served->action_list) {
            auto element = Make(*data);
            element->element_id = action->action_id;
            element->element_name = action->action_name;
            element->element_icon = action->action_icon;
            element->prefab_name = action->action_file;
            element->extradata = action->action_trans;
            elements.push_back(element);
        }
        // Kept without the gender test that GetFaces makes, because this request carries no
        // gender.
        elementCatch[data->type][data->typeName] = elements;
        done(PageOf(elements, page));
    };
    WebRequestUtility::ActionList(ToText(data->typeid_), {this, take},
                                  [=](const Json&) { refused(); });
}
