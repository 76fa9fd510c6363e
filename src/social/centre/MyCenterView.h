// MyCenterView: the user's own page, and the ways from there to whatever else is theirs.
#pragma once

#include "net/http/UntilThere.h"
#include "social/homepage/frame/PersonPage.h"

class MasterData;
class VoiceCardPlayer;

class MyCenterView final : public PersonPage {
    DESCRIBED(MyCenterView)

    void OnShow(); // each time it opens

    // -- What its buttons do ------------------------------------------------------------------------------------
    void Share();
    void OpenSettings();
    void EditProfile();
    void EditHead();
    void ChangeStage();
    void DressUp();
    void GoHome();
    void ShowFollows();
    void ShowFans();
    void OpenShop();
    void GetCoins();
    void Make();
    void FindFriends();
    void ShowCard();

protected:
    void Created() override;

private:
    void ShowAvatar();
    void AskWho();
    void OnUser(const Shared<JsonUserInfoData>& user);
    void Show(const Shared<JsonUserInfoData>& user);
    void OnFollowed(const std::string&, const int&) { AskWho(); }
    void OnFan(const std::string&) { AskWho(); }
    void OnProfile(const bool& isOwn, const Shared<MasterData>&);
    void OnInterests(const std::string& tags);
    void TakeAccount(JsonUserInfoData& user) const;

    Ref<VoiceCardPlayer> Voice;
    Ref<Node> Unfinished; // there is more to say about oneself
    std::string look_;    // what the avatar on the stage wears
    UntilThere who_{this};
};
