// ShareManager: invites people to a person, a room or a post by a link, and opens what such a link names.
//
//   ShareManager::GetInstance()->ShareRoom(room->room_id); // the user chooses in which app
#pragma once

#include "core/Singleton.h"

class AttributionObjectScript;

class ShareManager final : public SingletonClass<ShareManager> {
    DESCRIBED(ShareManager)

    void Init();

    // -- Inviting -----------------------------------------------------------------------------------------------
    // What the link opens, with its ids; with none of them it only says who invites. `text` stands above it.
    void Share(const std::string& value, const std::string& sub1, const std::string& sub2,
               const std::string& text);
    void ShareUser(const std::string& userId); // "": the link leads to nobody's page
    void ShareRoom(const std::string& roomId);
    void SharePost(const std::string& postId, const std::string& userId); // `userId`: its author

    // -- Being invited ------------------------------------------------------------------------------------------
    void OnDeepLinkRecieved(const Json& deepLinkArgs, bool isDefferd); // the last one counts
    void OnDeepLinkRecieved(const std::string& argsJson);
    // The hub is open: goes where the link leads. Links that come later only say who invited the user.
    void CheckDeepLinkArgs();

private:
    void CheckAndDoInviteReward();
    void CheckAndDoUser();
    void CheckAndDoRoom();
    void CheckAndDoPost();
    void OpenHomePageOf(const std::string& userId);
    void OnHasShared();

    Ref<AttributionObjectScript> afos;
    std::string text = "Hi! Let's play together:";
    Json deepLinkArgs;
    bool isDefferd = false;
    bool isChecked = false;
};
