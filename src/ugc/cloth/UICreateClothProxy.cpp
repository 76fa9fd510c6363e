/*
 * Turns each question about user-made clothes and shows into a request to the API, and its reply
 * into typed data for the caller's callback. Most methods build a form and hand Ask a reader for
 * the reply along with what to do on refusal. Paged lists with a total go through ReadPage, which
 * settles a total even where the server tells none. Finishing a garment takes two separate calls,
 * one for the picture and one for the piece itself. No answers are kept here; callers store what
 * they need.
 */
#include "ugc/cloth/UICreateClothProxy.h"

#include "net/http/UntilThere.h"
#include "proto/records/RecommendVideoData.h"
#include "ugc/cloth/ClothReplies.h"
#include "ugc/create/ElementReplies.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"

DESCRIBE(UICreateClothProxy, brask::uikit::BaseProxy)

using SharedCall::Ask, SharedCall::Form, SharedCall::Ignore, SharedCall::Read;

Ref<UICreateClothProxy> UICreateClothProxy::Get() {
    return brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::UICreateClothProxy)
        .As<UICreateClothProxy>();
}

// What is left is the maximum less those used, never below 0: 5 allowed and 7 used gives 0. The
// lambda is wrapped in a Callback of the response type to pick the other overload. A refusal is
// ignored, so callback then never runs and the caller must not wait for it.
void UICreateClothProxy::UGCTime(const Callback<int>& callback) {
    UGCTime(Callback<Shared<ElementUGCTimeResponse>>([callback](const auto& times) {
                callback(std::max(times->ugc_times_max - times->ugc_times_now, 0));
            }),
            &Ignore);
}

void UICreateClothProxy::UGCTime(const Callback<Shared<ElementUGCTimeResponse>>& callback,
                                 const Callback<Json>& refused) {
    Ask(PROTOCOLS::elementUgcTimes, {}, Read("", callback), refused);
}

void UICreateClothProxy::UGCEnter(const std::string& elementId, const std::string& bagId,
                                  const Callback<Shared<UGCEnterResponse>>& callback,
                                  const Callback<Json>& refused) {
    Ask(PROTOCOLS::elementUgcEnter, {{"element_id", elementId}, {"bag_id", bagId}},
        Read("", callback), refused);
}

void UICreateClothProxy::UserElementUgcTypes(
    const Callback<Shared<ElementUgcTypesResponse>>& callback) {
    // A refusal is dropped here too: the caller hears only of success.
    Ask(PROTOCOLS::elementUgcTypes, {}, Read("", callback), &Ignore);
}

// Where no total is told, a short page is the last one.
template <class R>
static SharedCall::Reading ReadPage(const std::string& place, int pageSize,
                                    const Callback<List<Shared<R>>, int>& callback) {
    // The total stands beside the list, so it is read first and kept for when the rows are handed
    // on. With a pageSize of 50, a told total of 120 is passed as it is. With none told, 30 rows
    // give 0, meaning nothing follows, while 50 rows give the greatest int, as more may follow.
    return SharedCall::Reading([=](const Json& reply) {
        const int told = SharedCall::Find(reply, place)["total"].AsInt();
        const Callback<List<Shared<R>>> hand = [=](const List<Shared<R>>& rows) {
            const bool isLast = int(rows.size()) < pageSize;
            callback(rows, told > 0 ? told : isLast ? 0 : std::numeric_limits<int>::max());
        };
        // The reader is made and used within one statement, so the joined path behind c_str()
        // lives until the reply has been read. Splitting the line could leave a dangling pointer.
        return Read((place + ".list").c_str(), hand)(reply);
    });
}

void UICreateClothProxy::GetShowRecommend(
    const Callback<List<Shared<RecommendVideoData>>, int>& callback, int page, int pageSize,
    const Callback<Json>& failed) {
    Ask(PROTOCOLS::showrecommend, {{"page", page}, {"pageSize", pageSize}},
        ReadPage("show_list", pageSize, callback), failed, Asking::Quiet);
}

void UICreateClothProxy::GetUserShow(const Callback<List<Shared<VideoShowData>>>& completeCb) {
    Callback<Shared<UserShowResponse>> hand = [=](const auto& reply) {
        completeCb(reply->show_list);
    };
    Ask(PROTOCOLS::user_userShow, {}, Read("", hand), &Ignore);
}

void UICreateClothProxy::GetAlbumlist(int type, const Callback<Shared<AlbumListData>>& completeCb,
                                      int page, int pageSize, const Callback<Json>& failed) {
    Ask(PROTOCOLS::albumalbumList, {{"type", type}, {"page", page}, {"pageSize", pageSize}},
        Read("album", completeCb), failed);
}

// -- What clothes are made of ----------------------------------------------------------------------------------

void UICreateClothProxy::GetElementUGCList(const Clothes& completeCb, const Callback<Json>& failed,
                                           int type, int subType, int thirdType, int page,
                                           int pageSize) {
    Form form{{"page", page}, {"pageSize", pageSize}};
    // Ids of 0 or less are left out, which widens the search: type 3 with both others 0 sends only
    // element_type_id besides the paging. The first pair is spelled out because the element type
    // of the list is deduced from it.
    for (auto [name, id] : {std::pair("element_type_id", type),
                            {"element_sub_type_id", subType},
                            {"element_third_type_id", thirdType}})
        if (id > 0)
            form[name] = ToText(id);
    Ask(PROTOCOLS::elementUgcList, form, ReadPage("element_list", pageSize, completeCb), failed,
        SharedCall::BusyIf(page == 1)); // later ones stop nobody who taps something else
}

void UICreateClothProxy::UserMouldElementTypes(UntilThere& types, const Types& completeCb) {
    types.Ask(PROTOCOLS::mouldElementTypes, {}, Read("element_types", completeCb));
}

// The third type and the search text are sent only when they are filled in; page, type, subtype
// and page size always go along.
static Form FormOf(const UICreateClothProxy::Wanted& wanted) {
    Form form{{"page", wanted.page},
              {"type_id", wanted.type_id},
              {"type_sub_id", wanted.type_sub_id},
              {"pageSize", wanted.pageSize}};
    if (!wanted.type_third_id.empty())
        form["type_third_id"] = wanted.type_third_id;
    if (!wanted.search_content.empty())
        form["search_content"] = wanted.search_content;
    return form;
}
void UICreateClothProxy::UserMouldElementList(const Wanted& wanted, const Pieces& completeCb) {
    Ask(PROTOCOLS::mouldElementList, FormOf(wanted), Read("element", completeCb), &Ignore);
}
void UICreateClothProxy::GetElementUgcList(const Wanted& wanted, const Pieces& completeCb) {
    Ask(PROTOCOLS::elementUgcList, FormOf(wanted), Read("element", completeCb), &Ignore);
}

// -- Finishing one ---------------------------------------------------------------------------------------------

void UICreateClothProxy::UploadScene(const std::string& name, const std::string& imageData,
                                     const Callback<std::string, std::string>& completeCb,
                                     const Callback<Json>& refused) {
    // A reply without an address counts as refused, so completeCb can rely on a non-empty one.
    // That makes two ways into refused: the upload itself failing, and an answer that lacks the
    // address. The name is passed back unchanged beside it.
    auto done = [=](const Json& reply) {
        const std::string address = reply["upload_info"]["image"].AsText();
        address.empty() ? refused(reply) : completeCb(name, address);
    };
    WebManager::GetInstance()->UploadFileImage(PROTOCOLS::uploadScene, name, imageData, done,
                                               refused, "image");
}

void UICreateClothProxy::ElementUgcUpload(const Piece& piece, const Callback<>& completeCb,
                                          const Callback<Json>& refused) {
    // These fields go with every piece, whether kept or sold. The type_id and type_sub_id of the
    // Piece are not sent; they serve the caller only.
    Form form{{"bag_id", piece.bag_id},
              {"element_id", piece.element_id},
              {"element_icon", piece.element_icon},
              {"mapping_json", piece.mapping_json},
              {"mapping_source", piece.mapping_source},
              {"is_sell", piece.is_sell}};
    // Price, number, style and tags are added for a sale alone. A garment that is kept, with
    // is_sell at 0, therefore never sends defaults such as a style_id of -1.
    if (piece.is_sell == 1)
        for (const Form::Field& field :
             std::initializer_list<Form::Field>{{"element_jb", piece.element_jb},
                                                {"element_zs", piece.element_zs},
                                                {"sell_num", piece.sell_num},
                                                {"style_id", piece.style_id},
                                                {"tag_id", piece.tag_id}})
            form[field.name] = field.value;
    // The content of the reply is dropped; completeCb learns only that the upload was accepted.
    Ask(PROTOCOLS::elementUgcUpload, form, Callback<Json>([=](const Json&) { completeCb(); }),
        refused);
}
