// World: all that the server remembers. Every client reads and changes the same one, and with --keep
// it is there again after a restart. A feature that remembers something gets a record and a list here:
//
//   for (const auto& room : World::Get().rooms) ...
#pragma once

#include "proto/records/MSceneType.h"

class Account;
class Post;
class Room;

class World final : public Record {
    DESCRIBED(World)

    List<Shared<Account>> people;
    List<Shared<Room>> rooms;
    List<Shared<Room>> closed;        // which only their owners find and enter, see UserScenes
    Map<std::string, Json> documents; // of the scenes that users build, by their ids
    List<Shared<Post>> posts;
    Map<std::string, Json> screens;          // what plays on them, by their rooms and guids
    Map<std::string, Json> music;            // of the music boxes, by their scenes
    Map<std::string, Json> messages, photos; // of the boards and walls, by their scenes
    Map<std::string, Json> sung;             // in karaoke rooms
    Map<std::string, Json> gameComments;     // on music games, by their ids; as those of a post
    Map<std::string, Json> chats;            // by the ids of the two, see Chats
    Json bottles = Json::Array();            // in the sea
    List<Text> farmers;                      // ids of guests with a bed on the public farm
    Map<std::string, int> votes;             // for works that people chose between, by their ids
    Map<std::string, int> sold;              // of goods, by their ids
    Map<std::string, Json> garments; // that people painted, by their ids; see answers/Clothes.cpp
    Map<std::string, Json> models;   // that people built, by their ids; see answers/Models.cpp
    Map<std::string, Json> orders;   // for real money, by their ids; see answers/Orders.cpp
    int newest_id = 1000;            // of whatever was made here last

    int newest_message = 0;

    static World& Get();
    std::string NewId() { return ToText(++newest_id); }
    std::string NewMessageId() { return "m" + ToText(++newest_message); } // also of notices

    // Each none when there is no such one.
    static Shared<Room> FindRoom(const std::string& roomId);     // also one that is closed
    static Shared<Room> RoomOfScene(const std::string& sceneId); // not those that borrow it
    static Shared<Post> FindPost(const std::string& postId);

    // From world.yaml, and from what an earlier run kept in this folder; "" keeps nothing.
    static void Begin(const std::string& folder);
    static const std::string& Folder(); // "" when nothing is kept
    static void SaveSoon();
    static void SaveTo(const std::string& folder); // from now on
    static void Save();                            // if somebody asked for it
};

// A room that people can find, whether or not somebody is in it. Who is: see Rooms.
class Room final : public Record {
    DESCRIBED(Room)

    Text room_id, scene_id, room_name, room_icon, room_desc;
    Text user_id; // the owner
    int room_type = int(MSceneType::NOR), room_topic_id = 0;
    Text scene_hp; // the bundle with its scene, "" when clients build it
    int scene_hp_type = 0;
    int is_home = 0;
    int is_shut = 0; // a home that nobody but its owner enters
    int people_num_limit = 50, vip_limit = 0;
    int tl_need = 0;        // the stamina that it takes
    int room_recommend = 1; // 2 for what everybody should see
    int room_category = 0;  // 1 made by a user, 2 for voices, 3 for games
    int visit_num = 0;
    List<Text> collectors, likers; // ids, as below
    Json comments = Json::Array(); // as those of a post

    // Who rules it and who is kept quiet or out.
    List<Text> manager, forbid;
    int forbid_all = 0;
    Map<std::string, int> black; // until when, in Unix seconds

    bool Is(MSceneType type) const { return room_type == int(type); }
    bool BorrowsScene() const; // a party or a meeting of two, in the scene of somebody else
    const Room& Place() const; // that scene's room, or itself: likes name the scene
    bool IsRuledBy(const std::string& userId) const;
    bool KeepsOut(const std::string& userId) const;
    bool IsClosedTo(const std::string& userId) const;
    bool IsFoundBy(const std::string& userId) const; // in lists
};

// A post of the feed. The newest one stands first.
class Post final : public Record {
    DESCRIBED(Post)

    enum Kind { Photo = 1, Film, Show };

    Text post_id, user_id, content;
    int type = Photo;
    Text album_url;      // the photo or film itself
    Text album_url_show; // the picture in lists; "" for the same
    Text room_id;        // where it was taken; "" when nobody says
    Text album_id;       // what was posted; "" for those that were always there
    Text show_id;        // of avatars, that it shows
    Text album_wav;      // the sound of that
    Text img_extra;      // more pictures, with commas between them
    List<Text> goods;    // to be seen on it
    int rank = 0;        // its place in a ranking of looks or films
    int source = 0;      // the page that it was made on
    int isPublic = 1;    // 0: only its author sees it
    int create_time = 0;
    List<Text> likers, collectors; // ids
    Json comments = Json::Array(); // in the API's form, but for who wrote them

    bool IsFor(const std::string& userId) const { return isPublic || user_id == userId; }
};

int Now();                                 // Unix seconds
void TellTime(std::uint32_t milliseconds); // since the start; from then on Now() goes by it
