// UserScenes: the scenes that users take over, build and publish. Each has its document, and a room that only its maker
// finds and enters until it is public.
#pragma once

#include <functional>
#include <set>
#include <vector>

class Account;
class Room;

namespace UserScenes {

enum Status { Draft, UnderReview, Private, Public };

// Of a description such as {"scene_name", "scene_icon"}: a draft; its id.
std::string Add(Account& maker, Json about, Json document);
std::vector<Json> Of(const Account& maker);                  // the newest first
Json Find(const Account& maker, const std::string& sceneId); // null: not theirs
void Change(Account& maker, const Json& about);              // the one with this "scene_id"
void Delete(Account& maker, const std::string& sceneId);
void Review(Account& maker, Json about); // the same as Change, and public some seconds later
void EndReviews();

// Of any scene; none when it is closed, and not the user's own.
Shared<Room> RoomFor(const Account& user, const std::string& sceneId);

Status StatusOf(const Json& about);
const Json& Document(const std::string& sceneId); // null: users didn't build it
void SetDocument(const std::string& sceneId, const Json& document);

} // namespace UserScenes

// The pieces that came with the areas of somebody's home; see answers/Homes.cpp.
std::set<std::string> PiecesOfHome(const Account& owner);
