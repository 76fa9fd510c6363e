/*
 * Sends the avatar questions to the API and puts the replies into ElementModule before the
 * caller's callback runs. Plain lists go through Keep, which stores a piece of the reply and then
 * reports. Saving, changing, choosing and re-reading the worn look go through InTurn, which lines
 * them up in the order they were asked for. Inside a turn AskWorn first catches up with the server
 * where needed, SendLook saves, and the `end` wrapper around the last callbacks lets the next turn
 * begin.
 */
#include "avatar/record/WebRequestUtility.h"

#include "avatar/record/ElementModule.h"
#include "engine/files/Preferences.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "ui/dialogs/SayWhy.h"

namespace VantaClient {

using SharedCall::Ask, SharedCall::Form, SharedCall::Read;

// Asks for the instance at each call, so a callback that runs late gets the one of that moment.
// The static is there because a reference is returned.
static const Ref<ElementModule>& Module() {
    static Ref<ElementModule> module;
    return module = ElementModule::Instance();
}

// Puts a list or record of the reply where it is kept.
template <class T>
static SharedCall::Reading Keep(const char* place, T ElementModule::* kept,
                                const Callback<>& done) {
    // The module is looked up when the reply comes, not when the question is asked. The value is
    // stored before `done`, which may therefore read it from there.
    return Read(place, Callback<T>([=](const T& value) {
                    (*Module()).*kept = value;
                    done();
                }));
}

// Both deletions share this: `completeCb` runs on success alone, and a refusal is told to the user
// here, so callers have no error callback to pass.
static void Delete(const char* path, const std::string& mould_id, const Callback<>& completeCb) {
    auto refused = [](const Json& reply) { SayFailed(reply, "移出失败"); };
    Ask(path, {{"mould_id", mould_id}}, [=](const Json&) { completeCb(); }, refused);
}

// -- The user's looks ------------------------------------------------------------------------------------

// Saves and choices go one after the other, so that a slow one doesn't undo the next. They end when somebody else signs
// in.
using End =
    std::function<Callback<Json>(const Callback<Json>& then)>; // then it is the next one's turn
// Takes its arguments by value, since the routine runs on after InTurn has returned. It waits for
// the turn before it, starts the change, and stays running until a callback made by `end` has been
// called. That is how the turn behind it knows when to start.
static Routine TakeTurn(Routine before, Ref<ElementModule> owner,
                        std::function<void(const End& end)> change) {
    if (before.IsRunning())
        co_await engine::Until([before] { return !before.IsRunning(); });
    // The owner may have gone during the wait. The change is then dropped, and neither of its
    // callbacks runs.
    if (!owner)
        co_return;
    // Shared, because the reply's callback and this routine both hold it, and either may outlive
    // the other.
    auto isOver = std::make_shared<bool>();
    // Each way a change can finish has to pass through `end` once. A path that left it out would
    // keep this routine waiting, and with it the later saves and choices.
    change([isOver](const Callback<Json>& then) {
        return Callback<Json>([=](const Json& reply) {
            *isOver = true;
            then ? then(reply) : SharedCall::SayRefused(reply); // nobody else tells the user
        });
    });
    co_await engine::Until([isOver] { return *isOver; });
}
static void InTurn(const std::function<void(const End& end)>& change) {
    // The end of the queue. With A, B and C asked for in a row, B waits for A and C waits for B,
    // so remembering the newest is enough.
    static Routine last;
    last = WebManager::GetInstance()->StartRoutine(TakeTurn(last, Module(), change));
}

// Another phone of the user may have changed it.
static void AskWorn(const Callback<>& then, const Callback<Json>& errorcb) {
    // Brings ElementModule up to date with the look the server says is worn, then goes on with
    // `then`. A reply without a readable look, or with an empty wear text, leaves the known look
    // in place and still goes on.
    auto take = [=](const Json& reply) {
        const Json& worn = reply["mould_current"];
        const std::string id = worn["mould_id"].AsText();
        auto look = engine::FromJson<UserMouldCustomData>(worn["mould_data"]);
        // Either difference counts: the same wear text under another id is a new look too. When
        // both match, nothing is put on again.
        const bool isNew =
            look && !look->mould_wear.empty() &&
            (look->mould_wear != Module()->CustomData->mould_wear || id != Module()->CurMouldId);
        if (isNew)
            ElementModule::WearNow(id, look);
        then();
    };
    Ask(PROTOCOLS::mouldUserCurrent, {}, take, errorcb);
}

// Sends one look and settles what the reply changes here. It must run inside a turn, as it is what
// calls `end`.
static void SendLook(const WebRequestUtility::Mould& mould, const Callback<>& completeCb,
                     const Callback<Json>& errorcb, const End& end) {
    // Source "2" is a suit: it is saved, but what the user wears stays as it is.
    bool isWorn = mould.source != "2";
    Form form{{"mould_id", mould.mould_id},
              {"mould_name", mould.mould_name},
              {"mould_gender", mould.mould_gender},
              {"mould_icon", mould.mould_icon},
              {"mould_face", mould.mould_face},
              {"mould_body", mould.mould_body},
              {"mould_wear", mould.mould_wear},
              {"element_ids", mould.element_ids},
              {"source", mould.source}};
    auto saved = [=](const Json& reply) {
        auto look = engine::FromJson<UserMouldCustomData>(reply["mould_data"]);
        // Without a look in the reply nothing is worn or stored, and `completeCb` doesn't run.
        if (!look)
            return SharedCall::LogMissing("mould_data");
        if (isWorn) {
            // The wear text that was sent takes the place of the one in the reply, so the module
            // holds just what the user saved.
            look->mould_wear = mould.mould_wear;
            // The id comes from the reply, since a new look was sent with "" and has none of its
            // own yet.
            ElementModule::WearNow(reply["mould_id"].AsText(), look);
            engine::Preferences::Default().SetText("Mould_Id", Module()->CurMouldId);
        } else {
            // Only the clothes of a suit are made known; the worn look and the stored id aren't
            // touched.
            Module()->AddClothes(look->element_data);
        }
        completeCb();
        return true;
    };
    // Success and failure are both wrapped, so the turn ends whichever comes.
    Ask(PROTOCOLS::mouldSave, form, end(SharedCall::Reading(saved).Or(errorcb)), end(errorcb));
}

void WebRequestUtility::UserMouldSave(const Mould& mould, const Callback<>& completeCb,
                                      const Error& errorcb) {
    // The look is copied as it is now and sent unchanged when its turn comes. Use UserMouldChange
    // when it must build on what is worn by then.
    InTurn([=](const End& end) { SendLook(mould, completeCb, errorcb, end); });
}

void WebRequestUtility::UserMouldChange(const std::function<Mould()>& change,
                                        const Callback<>& completeCb, const Error& errorcb) {
    // One turn spans both requests. The success of the first isn't wrapped in `end`, because
    // SendLook ends the turn later; its failure is, as nothing follows it. `change` is called
    // between the two, when the module is up to date.
    InTurn([=](const End& end) {
        AskWorn([=] { SendLook(change(), completeCb, errorcb, end); }, end(errorcb));
    });
}

// Fetches the look before it is worn: the next save is made of what this client knows of it.
void WebRequestUtility::UserMouldUse(const std::string& mould_id, int gender,
                                     const Callback<>& completeCb, const Error& errorcb) {
    // Three steps in one turn: get the look, tell the server, put it on. A failure in either
    // request ends the turn with the old look still worn.
    InTurn([=](const End& end) {
        auto use = [=](const Shared<UserMouldCustomData>& look) {
            auto used = [=](const Json&) {
                // A copy, because a look from SystemMouldDict is the stored one itself, and
                // setting the gender on it would change it there for good.
                auto worn = engine::Clone(look);
                // The card's gender wins over the one in the look, unless the card has none.
                if (gender != Gender::Both)
                    worn->mould_gender = gender;
                ElementModule::WearNow(mould_id, worn);
                if (auto player = PlayerController::GetInstance()) // gone on meanwhile, say
                    player->PlayerRoload();
                completeCb();
            };
            Ask(PROTOCOLS::mouldUse, {{"mould_id", mould_id}}, end(used), end(errorcb));
        };
        // Whoever went on to the avatar editor meanwhile would save the look from before over this one.
        UserMouldData(mould_id, Callback<Shared<UserMouldCustomData>>(use), end(errorcb),
                      Asking::Busy);
    });
}
void WebRequestUtility::UserMouldDelete(const std::string& mould_id, const Callback<>& completeCb) {
    Delete(PROTOCOLS::mouldDelete, mould_id, completeCb);
}
void WebRequestUtility::UserMouldSuitCustomDelete(const std::string& mould_id,
                                                  const Callback<>& completeCb) {
    Delete(PROTOCOLS::mouldSuitCustomDelete, mould_id, completeCb);
}

void WebRequestUtility::UserMouldData(const std::string& mould_id,
                                      const Callback<Shared<UserMouldCustomData>>& completeCb,
                                      const Error& errorcb, Asking how) {
    // The clothes are made known before the caller gets the look, so it can be built from them
    // right away.
    auto take = [=](const Shared<UserMouldCustomData>& look) {
        Module()->AddClothes(look->element_data);
        completeCb(look);
    };
    // A look found here is handed over before this method returns, without a request. Callers must
    // be ready for `completeCb` to run that early.
    if (const auto* own = Module()->SystemMouldDict.Get(mould_id))
        return take((*own)->mould_data);
    Ask(PROTOCOLS::mouldData, {{"mould_id", mould_id}},
        Read("mould_data", Callback<Shared<UserMouldCustomData>>(take)), errorcb, how);
}

void WebRequestUtility::UserMouldCurrentData(const Callback<std::string>& completeCb,
                                             const Error& errorcb) {
    InTurn([=](const End& end) {
        // Reads the wear text from the module after AskWorn has compared it with the server's.
        // When the reply held no usable look, the caller gets the one known before. The empty
        // reply passed to `done` is ignored.
        auto done = end([=](const Json&) { completeCb(Module()->CustomData->mould_wear); });
        AskWorn([=] { done({}); }, end(errorcb));
    });
}

void WebRequestUtility::UserMouldUser(const Callback<>& completeCb, const Error& errorcb) {
    Ask(PROTOCOLS::mouldUser, {},
        Keep("mould_list", &ElementModule::CustomMouldImageList, completeCb), errorcb);
}
void WebRequestUtility::UserMouldSuitCustom(const Callback<>& completeCb, const Error& errorcb) {
    Ask(PROTOCOLS::mouldSuitCustom, {},
        Keep("suit_list", &ElementModule::CustomWearList, completeCb), errorcb);
}

void WebRequestUtility::UploadMould(const std::string& name, const std::string& imageData,
                                    const Callback<std::string, std::string>& completeCb,
                                    const Error& errorcb) {
    // The name handed back is the caller's own, and the address is taken from the reply.
    WebManager::GetInstance()->UploadFileImage(
        PROTOCOLS::uploadMould, name, imageData,
        [=](const Json& reply) { completeCb(name, reply["upload_info"]["image"].AsText()); },
        errorcb, "image");
}

// -- The catalogue ---------------------------------------------------------------------------------------

void WebRequestUtility::UserMouldElementList(const ElementQuestion& question,
                                             const Callback<>& completeCb, const Error& errorcb) {
    Form form{{"page", question.page},
              {"type_id", question.type_id},
              {"type_sub_id", question.type_sub_id},
              {"pageSize", question.pageSize}};
    // The fields from here on are sent only when they narrow the search, while the type and
    // sub-type go along even when empty.
    if (!question.type_third_id.empty())
        form["type_third_id"] = question.type_third_id;
    if (!question.search_content.empty())
        form["search_content"] = question.search_content;
    if (question.gender != Gender::Both)
        form["gender"] = ToText(question.gender);
    if (question.isCreate)
        form["source"] = "1";
    // Runs after Keep has stored the page, so PageElementData is already the new one when its
    // clothes are added.
    Callback<> done = [=] {
        Module()->AddClothes(Module()->PageElementData->element_list);
        completeCb();
    };
    Ask(PROTOCOLS::mouldElementList, form, Keep("element", &ElementModule::PageElementData, done),
        errorcb, Asking::Quiet);
}

// Gender::Both is expressed by leaving the field out. OfGender(Gender::Both, form) returns the
// form as it was.
static Form OfGender(int gender, Form form = {}) {
    if (gender != Gender::Both)
        form["gender"] = ToText(gender);
    return form;
}

void WebRequestUtility::UserMouldElementTypes(const Callback<>& completeCb, int gender,
                                              const Error& errorcb) {
    Ask(PROTOCOLS::mouldElementTypes, OfGender(gender),
        Keep("element_types", &ElementModule::ElementTypeList, completeCb), errorcb);
}

void WebRequestUtility::UserMouldSystem(int gender, const Callback<>& completeCb,
                                        const Error& errorcb) {
    using Looks = List<Shared<UserMouldImageData>>;
    // Unlike the questions that use OfGender, this one sends the gender even when it is Both. The
    // list is filed under the gender asked for, so lists of several genders can be kept side by
    // side.
    Ask(PROTOCOLS::mouldSystem, {{"gender", gender}},
        Read("mould_list", Callback<Looks>([=](const Looks& looks) {
                 Module()->SystemMouldImageList[gender] = looks;
                 completeCb();
             })),
        errorcb);
}

void WebRequestUtility::UserMouldFace(const std::string& face_type_id, const Callback<>& completeCb,
                                      int gender, const Error& errorcb) {
    Ask(PROTOCOLS::mouldFace, OfGender(gender, {{"face_type_id", face_type_id}}),
        Keep("face_list", &ElementModule::CurFaceList, completeCb), errorcb);
}

void WebRequestUtility::MouldElementClick(const std::string& element_id) {
    // Nobody waits for this: success and refusal are both ignored, and the user isn't told.
    Ask(PROTOCOLS::mouldElementClick, {{"element_id", element_id}}, &SharedCall::Ignore,
        &SharedCall::Ignore, Asking::Quiet);
}

void WebRequestUtility::ActionList(const std::string& action_type_id,
                                   const Callback<Shared<m_action_list>>& completeCb,
                                   const Error& errorcb) {
    // The record goes straight to the caller; ElementModule keeps nothing of it.
    Ask(PROTOCOLS::actionlist, {{"action_type_id", action_type_id}}, Read("", completeCb), errorcb);
}

} // namespace VantaClient
