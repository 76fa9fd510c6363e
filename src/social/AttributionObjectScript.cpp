/*
 * Carries invitations between the app and the service on the device. Wishes for links wait in a
 * queue, and only the front one is asked for, because an answer doesn't say which wish it belongs
 * to. An answer, an error or a long silence removes the front wish, asks for the next and then
 * calls the waiting caller back. Links that opened the app take another path: their JSON is read
 * and passed to ShareManager. Init has to run first, since it starts the service.
 */
#include "social/AttributionObjectScript.h"

#include "config/AppSettings.h"
#include "engine/device/Device.h"
#include "platform/TolvaSupportAndroid.h"
#include "social/ShareManager.h"

// Lists the fields and the answer methods by name. Init, generateAttributionLink and the queue's
// helpers aren't among them.
DESCRIBE(AttributionObjectScript, Behaviour, FIELDS(devKey, appID, isDebug, getConversionData),
         METHODS(onInviteLinkGenerated, onInviteLinkGeneratedFailure, onDeepLinking,
                 onAppOpenAttribution, onAppOpenAttributionFailure, onConversionDataSuccess,
                 onConversionDataFail, onStoreLinkGenerated))

using engine::Device;

void AttributionObjectScript::Init() {
    // Pointers, so that a setting lands in the member itself. A value that is already there wins
    // over the settings.
    for (auto [key, setting] :
         {std::pair{&devKey, "attribution_key"}, {&appID, "attribution_application"}})
        if (key->empty())
            *key = AppSettings::Get(setting);
    // The arguments go by position, so their order must match what startAttribution takes. The
    // node's name is read here once; a later renaming isn't passed on.
    tolvasdk::TolvaSupportAndroid::getInstance()->Call("startAttribution", ThisNode().Name(),
                                                       devKey, appID, isDebug, getConversionData,
                                                       AppSettings::Get("invitation_template"));
    Log::Info("the bridge to invitations is ready");
}

// The address that a link's receiver opens. Ids need no escapes.
static std::string RedirectAddress(const std::string& inviter, const std::string& kind,
                                   const std::string& firstId, const std::string& secondId) {
    std::string address = AppSettings::Get("invitation_address");
    // Without an inviter the bare address goes out, and kind and ids are left out too.
    if (inviter.empty())
        return address;
    address += '?';
    for (auto [key, value] : {std::pair{"deep_link_value", &kind},
                              {"deep_link_sub1", &firstId},
                              {"deep_link_sub2", &secondId}})
        if (!value->empty())
            address += key + ("=" + *value) + "&";
    // The inviter comes last, so that each part before it may end in "&". Inviter 7, kind room and
    // first id 42 with no second id give "?deep_link_value=room&deep_link_sub1=42&inviter=7".
    return address + "inviter=" + inviter;
}

// The address identifies a wish. Asking again for the same address keeps its place in the queue,
// replaces the callbacks without calling the former ones, and starts the waiting afresh.
void AttributionObjectScript::generateAttributionLink(
    const Callback<std::string>& generated, const Callback<>& failed, const std::string& inviter,
    const std::string& kind, const std::string& firstId, const std::string& secondId) {
    constexpr float patience = 20;
    const std::string address = RedirectAddress(inviter, kind, firstId, secondId);
    auto wish = std::ranges::find(wishes_, address, &Wish::address);
    const bool isNew = wish == wishes_.end();
    if (isNew)
        wish = wishes_.insert(wish, {{}, {}, address, {}});
    wish->generated = generated;
    wish->failed = failed;
    // The former timer must go, or it would give up the renewed wish too early.
    wish->patience.Kill();
    // Patience counts from the request, not from the wish's turn. If the front wish gets no
    // answer, one added at 10 gives up at 30, before the front is cleared at 60.
    wish->patience = engine::CallLater(this, patience, {this, [=, this] { GiveUp(address); }});
    // A size of one means that nothing was being asked. This stays last, since the call can fail
    // at once and remove the wish, leaving the iterator invalid.
    if (isNew && wishes_.size() == 1)
        AskForFirst();
}

// The user is told. The wish keeps its place in the queue, so that its link isn't taken for the next one's.
void AttributionObjectScript::GiveUp(const std::string& address) {
    // Always found, because TakeFirst stops a wish's timer when it removes the wish.
    auto wish = std::ranges::find(wishes_, address, &Wish::address);
    wish->generated = {};
    // Taken out before the erase destroys the wish, and called last, when the queue is in order
    // again and the callback may ask anew.
    const Callback<> failed = std::exchange(wish->failed, {});
    if (wish != wishes_.begin())
        wishes_.erase(wish);
    failed();
}

void AttributionObjectScript::AskForFirst() {
    constexpr float longest = 60; // after that no answer comes
    // Set before the call, because a call that fails at once ends in TakeFirst, which stops this
    // timer and may start one for the next wish.
    lost_ = engine::CallLater(
        this, longest, {this, [this] { onInviteLinkGeneratedFailure("there is no answer"); }});
    const std::string address = wishes_.front().address;
    Log::Info("generate redirect-url:" + address);
    if (auto asked = Device::Call("generateInviteLink", "User_invite", address, address); !asked)
        onInviteLinkGeneratedFailure(asked.error());
}

// Removes the front wish and asks for the next before returning, so the next question is under way
// when the caller's callback runs. An empty queue gives an empty Wish, whose callbacks are called
// untested; an empty Callback therefore has to bear a call.
AttributionObjectScript::Wish AttributionObjectScript::TakeFirst() {
    if (wishes_.empty())
        return {};
    lost_.Kill();
    Wish first = wishes_.front();
    first.patience.Kill();
    wishes_.erase(wishes_.begin());
    if (!wishes_.empty())
        AskForFirst();
    return first;
}

// -- What the service answers --------------------------------------------------------------------------------------

void AttributionObjectScript::onInviteLinkGenerated(const std::string& link) {
    Log::Info("invite link " + link);
    Device::SetClipboard(link);
    // After GiveUp the front wish has no callbacks left, so a late link only clears its place.
    TakeFirst().generated(link);
}

void AttributionObjectScript::onInviteLinkGeneratedFailure(const std::string& error) {
    Log::Warning("no invite link: " + error);
    TakeFirst().failed();
}

void AttributionObjectScript::onDeepLinking(const std::string& json) {
    // Unreadable text becomes an empty Json, so the status check below also deals with that case.
    const Json told = Json::Parse(json).value_or(Json());
    const std::string status = told["status"].AsText();
    Log::Info("deep link: " + status);
    if (status != "Found")
        return Log::Info(status == "NotFound" ? "Deep link not found" : "Deep link error");
    const bool isDeferred = told["is_deferred"].AsBool();
    Log::Info(isDeferred ? "This is a deferred deep link" : "This is a direct deep link");
    ShareManager::GetInstance()->OnDeepLinkRecieved(told["deep_link"], isDeferred);
    for (const auto& [key, value] : told["deep_link"].Members())
        Log::Info(Format("{0}={1}", key, value.AsText()));
}

// Here the whole JSON is the link's data, without a "deep_link" member or a status, and it is
// passed on as deferred.
void AttributionObjectScript::onAppOpenAttribution(const std::string& json) {
    Log::Info("opened by " + json);
    if (auto told = Json::Parse(json))
        ShareManager::GetInstance()->OnDeepLinkRecieved(*told, true);
    else
        Log::Warning(told.error());
}

void AttributionObjectScript::onAppOpenAttributionFailure(const std::string& error) {
    Log::Warning("nothing is known of the link that opened the app: " + error);
}
// Only logged; nothing else in the class uses it.
void AttributionObjectScript::onConversionDataSuccess(const std::string& json) {
    Log::Info("came here by " + json);
}
void AttributionObjectScript::onConversionDataFail(const std::string& error) {
    Log::Warning("where people come from isn't known: " + error);
}
void AttributionObjectScript::onStoreLinkGenerated(const std::string& link) {
    Log::Info("link to the store " + link);
}
