/*
 * Keeps a user's scene in three places: its description in the maker's `kept["scenes"]`, its
 * document in `World::documents`, and its room in `World::rooms` when it is public, else in
 * `World::closed`. Adding and changing write the description first and then run `ShowInRoom`,
 * which brings the room in line with it. A review is a change to `UnderReview` with a note in
 * `reviews`; `EndReviews` has to be called from time to time, as nothing here turns the due ones
 * public by itself.
 */
#include "localserver/UserScenes.h"

#include "localserver/Accounts.h"
#include "localserver/World.h"

using Rooms = List<Shared<Room>>;

static Shared<Room> Take(Rooms& from, const std::string& sceneId) {
    auto found = std::ranges::find_if(from, [&](const auto& r) { return r->room_id == sceneId; });
    if (found == from.end())
        return nullptr;
    auto room = *found;
    from.erase(found);
    return room;
}

// Its guests, likes and comments stay with it, whatever becomes of it.
static void ShowInRoom(const Account& maker, const Json& about) {
    World& world = World::Get();
    const std::string id = about["scene_id"].AsText();
    // Taken out of whichever list holds it, because the status may have changed; the last lines
    // put it back into the list that fits.
    auto room = Take(world.rooms, id);
    if (!room)
        room = Take(world.closed, id);
    if (!room) {
        constexpr int byUser = 1;
        room = Create<Room>();
        room->room_id = room->scene_id = id;
        room->user_id = maker.Id();
        room->room_category = byUser;
        room->room_type = int(MSceneType::UGCScene);
        // Read only when the room is made, so `Add` has to store the document before it calls
        // `ShowInRoom`.
        const Json& document = UserScenes::Document(id);
        room->scene_hp = document["scene_hp"].AsText();
        room->scene_hp_type = int(document["scene_hp_type"].AsInt());
    }
    room->room_name = about["scene_name"].AsText();
    room->room_desc = about["scene_desc"].AsText();
    room->room_icon = about["scene_icon"].AsText();
    bool isPublic = UserScenes::StatusOf(about) == UserScenes::Public;
    (isPublic ? world.rooms : world.closed).push_back(room);
}

// The others stay as they are; `changed` null takes it away.
static void Replace(Account& maker, const std::string& sceneId, const Json& changed) {
    Json scenes = Json::Array();
    for (const Json& scene : maker.kept["scenes"].Items())
        if (scene["scene_id"].AsText() != sceneId)
            scenes.Append(scene);
        else if (!changed.IsNull())
            scenes.Append(changed);
    maker.kept.Set("scenes", scenes);
}

std::string UserScenes::Add(Account& maker, Json about, Json document) {
    const std::string id = World::Get().NewId();
    about.Set("scene_id", id).Set("scene_status", ToText(int(Draft)));
    // In front of the others, since `Of` gives them in the order in which they are kept.
    Json scenes = Json::Array({about});
    for (const Json& scene : maker.kept["scenes"].Items())
        scenes.Append(scene);
    maker.kept.Set("scenes", scenes);
    SetDocument(id, document.Set("scene_id", id));
    ShowInRoom(maker, about);
    return id;
}

std::vector<Json> UserScenes::Of(const Account& maker) {
    auto scenes = maker.kept["scenes"].Items();
    return {scenes.begin(), scenes.end()};
}

Json UserScenes::Find(const Account& maker, const std::string& sceneId) {
    for (const Json& scene : maker.kept["scenes"].Items())
        if (scene["scene_id"].AsText() == sceneId)
            return scene;
    return {};
}

// Makers find their own scene among open and closed rooms alike. For others only open rooms count,
// and one that merely borrows the scene is passed over.
Shared<Room> UserScenes::RoomFor(const Account& user, const std::string& sceneId) {
    return Find(user, sceneId).IsNull() ? World::RoomOfScene(sceneId) : World::FindRoom(sceneId);
}

void UserScenes::Change(Account& maker, const Json& about) {
    Replace(maker, about["scene_id"].AsText(), about);
    ShowInRoom(maker, about);
}

struct LookedAt {
    int until;
    std::string makerId, sceneId;
};
static std::vector<LookedAt> reviews;

void UserScenes::Review(Account& maker, Json about) {
    constexpr int seconds = 2;
    Change(maker, about.Set("scene_status", ToText(int(UnderReview))));
    reviews.push_back({Now() + seconds, maker.Id(), about["scene_id"].AsText()});
}

void UserScenes::EndReviews() {
    // A note stays until its two seconds are over and then goes in either case. A scene with
    // status "1" becomes "3"; one with another status, say "0" after an edit, is left as it is.
    std::erase_if(reviews, [](const LookedAt& review) {
        if (Now() < review.until)
            return false;
        auto maker = Accounts::ById(review.makerId);
        Json about = maker ? Find(*maker, review.sceneId) : Json();
        if (StatusOf(about) == UnderReview) // otherwise it was changed or deleted since
            Change(*maker, about.Set("scene_status", ToText(int(Public))));
        return true;
    });
}

void UserScenes::Delete(Account& maker, const std::string& sceneId) {
    Replace(maker, sceneId, {});
    // Its status isn't looked up, so the room is taken from both lists; the one without it stays
    // unchanged.
    Take(World::Get().rooms, sceneId);
    Take(World::Get().closed, sceneId);
    World::Get().documents.erase(sceneId);
}

UserScenes::Status UserScenes::StatusOf(const Json& about) {
    return Status(about["scene_status"].AsInt());
}

const Json& UserScenes::Document(const std::string& sceneId) {
    // Static, because the function returns a reference, which must outlive the call.
    static const Json none;
    const Json* found = World::Get().documents.Get(sceneId);
    return found ? *found : none;
}

void UserScenes::SetDocument(const std::string& sceneId, const Json& document) {
    World::Get().documents[sceneId] = document;
}
