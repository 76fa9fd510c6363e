/*
 * Holds the one `World` with all its records, reads it from `world.json` at the beginning and
 * writes it back when something has changed. `Begin` sets the folder and fills the world; after
 * that `SaveSoon` only marks it, and the next `Save` writes once for however many marks there
 * were. Without a folder everything stays in memory. The rest finds rooms and posts, decides who
 * may enter a room, and gives the time by which bans end.
 */
#include "localserver/World.h"

#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Beginning.h"

#include <chrono>

DESCRIBE(World, Record,
         FIELDS(garments, models, votes, farmers, people, rooms, closed, documents, posts, screens,
                music, messages, photos, sung, gameComments, chats, bottles, sold, orders,
                newest_id, newest_message))
DESCRIBE(Room, Record,
         FIELDS(room_id, scene_id, room_name, room_icon, room_desc, user_id, room_type,
                room_topic_id, scene_hp, scene_hp_type, is_home, is_shut, people_num_limit,
                vip_limit, tl_need, room_recommend, room_category, visit_num, collectors, likers,
                comments, manager, forbid, forbid_all, black))
DESCRIBE(Post, Record,
         FIELDS(post_id, user_id, content, type, album_url, album_url_show, room_id, album_id,
                show_id, album_wav, img_extra, goods, rank, source, isPublic, create_time, likers,
                collectors, comments))

using engine::Files;

static std::string folder;
static bool isToSave = false;

static std::string File() { return folder + "/world.json"; }

World& World::Get() {
    static auto world = Create<World>();
    return *world;
}

// The folder comes first, since `File()` is built from it. A file that can't be read as a world
// throws, so it isn't replaced by a fresh one. `FillWorld` runs after loading, too, and so must
// cope with a world that already has its records.
void World::Begin(const std::string& keptIn) {
    folder = keptIn;
    if (!folder.empty() && Files::IsFile(File())) {
        auto kept = Json::Parse(Files::Read(File()).value());
        if (!kept || !engine::FromJson(Get(), *kept))
            throw Error(File() + ": " + (kept ? "not a world" : kept.error()));
    }
    FillWorld(Get());
}

const std::string& World::Folder() { return folder; }

void World::SaveSoon() { isToSave = !folder.empty(); }

void World::SaveTo(const std::string& keptIn) {
    folder = keptIn;
    // Marked by hand, as `Save` would otherwise return without writing when nothing has changed.
    isToSave = true;
    Save();
}

void World::Save() {
    if (!std::exchange(isToSave, false))
        return;
    std::string text = engine::ToJson(Get()).Write(Json::Style::Pretty);
    if (auto written = Files::Write(File(), text); !written)
        throw Error(written.error());
}

// `id` names the member to compare, such as `&Room::room_id`, so one search serves rooms and
// posts. Gives the first match, or null.
template <class R>
static Shared<R> Find(const List<Shared<R>>& records, Text R::* id, const std::string& wanted) {
    auto found = std::ranges::find_if(records, [&](const auto& r) { return (*r).*id == wanted; });
    return found == records.end() ? nullptr : *found;
}

Shared<Room> World::FindRoom(const std::string& id) {
    auto open = Find(Get().rooms, &Room::room_id, id);
    return open ? open : Find(Get().closed, &Room::room_id, id);
}
// Looks only among open rooms, and for the scene's own: a party "p9" held in scene "s1" has that
// `scene_id` as well, but doesn't count.
Shared<Room> World::RoomOfScene(const std::string& sceneId) {
    const auto& rooms = Get().rooms;
    auto found = std::ranges::find_if(rooms, [&](const auto& room) {
        return room->scene_id == sceneId && !room->BorrowsScene();
    });
    return found == rooms.end() ? nullptr : *found;
}
Shared<Post> World::FindPost(const std::string& id) {
    return Find(Get().posts, &Post::post_id, id);
}

bool Room::BorrowsScene() const {
    return (Is(MSceneType::PARTY) || Is(MSceneType::SoulMatch)) && scene_id != room_id;
}

// The room whose scene this one uses. It falls back to itself when that room is closed or gone, so
// there is always a room to refer to.
const Room& Room::Place() const {
    const Room* place = BorrowsScene() ? World::RoomOfScene(scene_id).Get() : this;
    return place ? *place : *this;
}

bool Room::IsRuledBy(const std::string& userId) const {
    return user_id == userId || manager.Contains(userId);
}

bool Room::KeepsOut(const std::string& userId) const {
    auto found = black.find(userId);
    // `black` holds the second at which a ban ends: with 1000 they may come in again at 1000, not
    // at 999.
    return IsClosedTo(userId) || (found != black.end() && found->second > Now());
}

// The owner is never shut out, whether the room is marked as shut or is in the `closed` list.
bool Room::IsClosedTo(const std::string& userId) const {
    return user_id != userId &&
           (is_shut == 1 || Find(World::Get().closed, &Room::room_id, room_id));
}

// Two who met by chance are among themselves.
bool Room::IsFoundBy(const std::string& userId) const {
    return !Is(MSceneType::SoulMatch) && !IsClosedTo(userId);
}

using std::chrono::system_clock;
static const auto started = system_clock::now();
// Once a time is told, the system's clock no longer counts: `Now` is the start plus the last value
// told and stands still until the next. 90000 means 90 seconds after the start.
static std::optional<std::chrono::milliseconds> told;

void TellTime(std::uint32_t milliseconds) { told = std::chrono::milliseconds(milliseconds); }

int Now() {
    const auto now = told ? started + *told : system_clock::now();
    return int(std::chrono::duration_cast<std::chrono::seconds>(now.time_since_epoch()).count());
}
