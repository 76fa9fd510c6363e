/*
 * Writes an invitation as JSON text for the event and reads it back, with the sender's id carried
 * beside the described fields.
 */
#include "hub/team/PlayMatePopInvite.h"

#include "chat/messages/JsonChatDataList.h"

DESCRIBE(PlayMatePopInvite, Record,
         FIELDS(TeamId, RoomId, RoomType, SceneId, SceneName, SceneIcon, userNickName, num, numMax))

// With who really sent it, whatever the text says.
std::string PlayMatePopInvite::TextIn(const JsonChatDataList& message) {
    auto json = Json::Parse(message.extend);
    if (!json || !json->IsObject())
        return "";
    // Replaces a userId that the text already had; without a master it becomes empty.
    json->Set("userId", message.master ? message.master->user_id : Text());
    return json->Write();
}

Shared<PlayMatePopInvite> PlayMatePopInvite::Read(const std::string& text) {
    auto json = Json::Parse(text);
    auto invite = json ? engine::FromJson<PlayMatePopInvite>(*json) : nullptr;
    // Team 0 means no team, so a missing TeamId is refused too.
    if (!invite || invite->TeamId == 0)
        return nullptr;
    // Not among the FIELDS above, so FromJson leaves it out.
    invite->userId = (*json)["userId"].AsText();
    return invite;
}
