// ShareManager: shares posts, rooms and people with other apps.
#pragma once

#include "core/Singleton.h"

class ShareManager final : public SingletonClass<ShareManager> {
    DESCRIBED(ShareManager)

    void Init();
    void OnDeepLinkRecieved(const std::string& argsJson); // the app was opened by a link
    void CheckDeepLinkArgs(); // the hub is open: goes where that leads, once
    void ShareUser(const std::string& userId); // a link to them; "": to the user
    void ShareRoom(const std::string& roomId);
    void SharePost(const std::string& postId, const std::string& userId); // and its author

private:
    void CountShare(); // for the tasks
};
