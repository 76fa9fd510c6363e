// What others share with a room, as some servers tell of it: all at once, each time.
#include "config/account/MainAccountData.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "room/RoomCommads.h"
#include "room/SharedKeys.h"
#include "tests/OwnData.h"
#include "tests/World.h"

// Checks how a push that repeats all a person shares is broken up for those who listen to single
// keys. Listeners append what they hear to this text, and each push hands back what it has added.
static std::string story;

struct UserPushTest : protected OwnData, World {
    // Goes through the real command with serialized data. The exchange empties the story, so a
    // result never contains words of an earlier push.
    static std::string Push(std::initializer_list<std::pair<const char*, const char*>> values) {
        Protos::UserInfoExt ext;
        for (auto [key, value] : values)
            ext.Values[key] = value;
        Protos::SetUserPush push;
        push.UserId = "1002";
        push.UserInfo.Make().Ext = ext.Serialize();
        auto command = Create<SetUserPushCommad>();
        command->Execute(push.Serialize());
        return std::exchange(story, "");
    }
};

TEST_F(UserPushTest, EverythingNewIsApplied) {
    MainAccountData::Instance() = Create<MainAccountData>();
    for (const char* key : {"RoomFishing", "HoldComponentSync"})
        SharedKeys::HearText(key, [](const std::string& text, const SharedBy& by) {
            story += by.userId + " " + text + ". ";
        });
    auto user = Create<Protos::RoomUserInfo>();
    user->UserInfo.Make().UserId = "1002";
    AiController::GetInstance()->CreateRoomUser(user, false);

    EXPECT_EQ(Push({{"RoomFishing", "casts"}, {"HoldComponentSync", "holds a cup"}}),
              "1002 casts. 1002 holds a cup. ");
    EXPECT_EQ(Push({{"RoomFishing", "casts"}, {"HoldComponentSync", "holds a book"}}),
              "1002 holds a book. ")
        << "the rod isn't cast again";
    // Nothing in this push differs from before, so it can't be a mere repetition alongside some
    // news: the value counts as said again.
    EXPECT_EQ(Push({{"RoomFishing", "casts"}}), "1002 casts. ") << "once more";
}
