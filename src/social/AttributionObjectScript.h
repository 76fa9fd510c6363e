// AttributionObjectScript: the bridge to the service that makes invitations, and knows which one brought somebody here.
// It stands on the root of all pages, and tells ShareManager.
#pragma once

#include "engine/scene/Tween.h"

class AttributionObjectScript final : public Behaviour {
    DESCRIBED(AttributionObjectScript)

    std::string devKey, appID;      // the account there; unset, they are the settings'
    bool isDebug = false;           // whether it logs what it does
    bool getConversionData = false; // whether it tells where people come from

    void Init();

    // Kind and ids say what opens for whoever follows the link; each of them may be empty.
    void generateAttributionLink(const Callback<std::string>& generated, const Callback<>& failed,
                                 const std::string& inviter, const std::string& kind,
                                 const std::string& firstId, const std::string& secondId);

    // -- What the service answers -------------------------------------------------------------------------------
    void onInviteLinkGenerated(const std::string& link);
    void onInviteLinkGeneratedFailure(const std::string& error);
    void onDeepLinking(const std::string& json); // {"status", "deep_link", "is_deferred"}
    void onAppOpenAttribution(const std::string& json);
    void onAppOpenAttributionFailure(const std::string& error);
    void onConversionDataSuccess(const std::string& json);
    void onConversionDataFail(const std::string& error);
    void onStoreLinkGenerated(const std::string& link);

private:
    struct Wish {
        Callback<std::string> generated;
        Callback<> failed;
        std::string address;
        engine::Tween patience;
    };
    void GiveUp(const std::string& address);
    void AskForFirst();
    Wish TakeFirst();

    List<Wish> wishes_; // one after the other, since an answer doesn't say whose it is
    engine::Tween lost_;
};
